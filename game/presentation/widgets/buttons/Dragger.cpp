/*
 * Moves an element with the pointer. The offset taken on pointer down keeps the grabbed point
 * under the pointer: pressed at 120 on an element at 100, a drag to 150 puts it at 130.
 */
#include "game/presentation/widgets/buttons/Dragger.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(Dragger);

void Dragger::OnPointerDown(const engine::PointerEvent& event) {
  offset = event.position - Object().Position();
}

void Dragger::OnDrag(const engine::PointerEvent& event) {
  Object().SetPosition(event.position - offset);
}

}  // namespace game
