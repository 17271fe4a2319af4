/*
 * Translates pointer events from screen to world positions through the camera and passes them to
 * the listeners of the matching event. Presses and drags then also run the optional Action.
 */
#include "game/devtools/editor/WorldClickArea.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"

namespace game::LocationEditor {

ENGINE_CLASS(WorldClickArea);

void WorldClickArea::Tell(engine::Event<engine::Vector2>& listeners,
                          const engine::PointerEvent& event) {
  listeners(camera->ScreenToWorld(event.position));
}

void WorldClickArea::OnPointerDown(const engine::PointerEvent& event) {
  Tell(PointerDown, event);
  TryInvokeAction();
}

void WorldClickArea::OnDrag(const engine::PointerEvent& event) {
  Tell(Drag, event);
  TryInvokeAction();
}

// A release only tells its listeners and doesn't run Action, so one click runs it once.
void WorldClickArea::OnPointerUp(const engine::PointerEvent& event) { Tell(PointerUp, event); }

void WorldClickArea::TryInvokeAction() const {
  if (Action) Action();
}

void WorldClickArea::Describe(engine::Description<WorldClickArea>& d) {
  d.Needed("camera", &WorldClickArea::camera);
}

}  // namespace game::LocationEditor
