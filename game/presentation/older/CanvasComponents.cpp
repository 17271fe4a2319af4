#include "game/presentation/older/CanvasComponents.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Camera.h"
#include "game/presentation/camera/GameCamera.h"

namespace game {
namespace {

// The main camera of the scene, drawing or not.
GameCamera* FindCamera(const engine::SceneObject& object) {
  return object.Scene().FindFirst<GameCamera>();
}

}  // namespace

ENGINE_CLASS(ScreenOverlayPanel);
ENGINE_CLASS(SetAsLastSiblingOnEnable);
ENGINE_CLASS(SetCanvasWorldCamera);
ENGINE_CLASS(HideImageVisuals);

void ScreenOverlayPanel::OnEnable() {
  if (GameCamera* camera = FindCamera(Object())) camera->DisableRendering(this);
}

void ScreenOverlayPanel::OnDisable() {
  if (GameCamera* camera = FindCamera(Object())) camera->EnableRendering(this);
}

void SetAsLastSiblingOnEnable::OnEnable() { Object().SetAsLastSibling(); }

void SetCanvasWorldCamera::Start() {
  Object().Get<engine::Canvas>()->SetMode(engine::CanvasMode::World);
}

void HideImageVisuals::Wake() { Object().Get<engine::Image>()->SetColor({0, 0, 0, 0}); }

}  // namespace game
