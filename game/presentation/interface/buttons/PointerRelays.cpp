/*
 * Turns pointer events on an element into authored events, a held flag or a dragged position.
 * Dragger notes on pointer down how far the finger is from the element, and keeps that distance
 * while dragging.
 */
#include "game/presentation/interface/buttons/PointerRelays.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(PointerDownAndUp);
ENGINE_CLASS(PointerUp);
ENGINE_CLASS(ButtonAnimator);
ENGINE_CLASS(Dragger);

void PointerDownAndUp::Describe(engine::Description<PointerDownAndUp>& d) {
  d.Field("onPointerDown", &PointerDownAndUp::OnPointerDownEvent)
      .Field("onPointerUp", &PointerDownAndUp::OnPointerUpEvent);
}

void PointerUp::Describe(engine::Description<PointerUp>& d) { d.Field("event", &PointerUp::Event); }

void Dragger::OnPointerDown(const engine::PointerEvent& event) {
  // An element at 100 pressed at 130 gives 30. A drag to 150 then puts it at 120, so it doesn't
  // jump to the finger.
  offset = event.position - Object().Position();
}

void Dragger::OnDrag(const engine::PointerEvent& event) {
  Object().SetPosition(event.position - offset);
}

}  // namespace game
