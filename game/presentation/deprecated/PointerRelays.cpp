/*
 * Registers the pointer components and binds their events to the names that content files use,
 * which differ in spelling from the C++ members.
 */
#include "game/presentation/deprecated/PointerRelays.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(PointerDownAndUp);
ENGINE_CLASS(PointerUp);
ENGINE_CLASS(ButtonAnimator);

void PointerDownAndUp::Describe(engine::Description<PointerDownAndUp>& d) {
  d.Field("onPointerDown", &PointerDownAndUp::OnPointerDownEvent)
      .Field("onPointerUp", &PointerDownAndUp::OnPointerUpEvent);
}

void PointerUp::Describe(engine::Description<PointerUp>& d) { d.Field("event", &PointerUp::Event); }

}  // namespace game
