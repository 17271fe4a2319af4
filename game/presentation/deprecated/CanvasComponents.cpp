/*
 * Holds three independent components that each change one setting of their own object in a
 * lifecycle method and keep no state.
 */
#include "game/presentation/deprecated/CanvasComponents.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(SetAsLastSiblingOnEnable);
ENGINE_CLASS(SetCanvasWorldCamera);
ENGINE_CLASS(HideImageVisuals);

// Siblings added later can still come after this element, until it is enabled again.
void SetAsLastSiblingOnEnable::OnEnable() { Object().SetAsLastSibling(); }

void SetCanvasWorldCamera::Start() {
  RequireComponent<engine::Canvas>(*this).SetMode(engine::CanvasMode::World);
}

void HideImageVisuals::Awake() { RequireComponent<engine::Image>(*this).SetColor({0, 0, 0, 0}); }

}  // namespace game
