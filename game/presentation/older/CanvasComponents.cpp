/*
 * Small components that each make one change to their object: move it behind its siblings in
 * order, put its canvas in world mode, or make its image transparent.
 */
#include "game/presentation/older/CanvasComponents.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(SetAsLastSiblingOnEnable);
ENGINE_CLASS(SetCanvasWorldCamera);
ENGINE_CLASS(HideImageVisuals);

void SetAsLastSiblingOnEnable::OnEnable() { Object().SetAsLastSibling(); }

void SetCanvasWorldCamera::Start() {
  Object().Get<engine::Canvas>()->SetMode(engine::CanvasMode::World);
}

void HideImageVisuals::Wake() { Object().Get<engine::Image>()->SetColor({0, 0, 0, 0}); }

}  // namespace game
