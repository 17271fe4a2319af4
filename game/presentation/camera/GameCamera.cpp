#include "game/presentation/camera/GameCamera.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Camera.h"
#include "engine/object/Log.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"

namespace game {

ENGINE_CLASS(GameCamera);
ENGINE_CLASS(ScreenOverlayPanel);
ENGINE_CLASS(CameraResizer);

void CameraAdjuster::Initialize(engine::Camera& ownCamera) {
  camera = &ownCamera;
  baseCameraSize = ownCamera.halfHeight;
}

void CameraAdjuster::Adjust(float cameraSize) {
  // The narrowest screen (width divided by height) that still shows the whole width of the view.
  // Narrower screens cut off the sides, because otherwise everything would become too small.
  constexpr float narrowest = 0.4f;
  size = cameraSize;
  aspect = camera->Aspect();
  float growth = baseProportion / std::clamp(aspect, narrowest, baseProportion);
  float scale = growth * cameraSize / baseCameraSize;
  camera->halfHeight = growth * cameraSize;
  camera->Object().SetLocalScale({scale, scale});
}

void CameraAdjuster::FollowScreen() {
  if (camera->Aspect() != aspect) Adjust(size);
}

void GameCamera::Awake() {
  auto& camera = RequireComponent<engine::Camera>(*this);
  adjuster.Initialize(camera);
  adjuster.Adjust(camera.halfHeight);
}

void GameCamera::DisableRendering(const void* caller) {
  if (callers.insert(caller).second) UpdateRendering();
}

void GameCamera::EnableRendering(const void* caller) {
  if (callers.erase(caller) > 0) UpdateRendering();
}

void GameCamera::UpdateRendering() {
  RequireComponent<engine::Camera>(*this).SetEnabled(callers.empty());
}

void ScreenOverlayPanel::LateUpdate() {
  if (canvasGroup) Cover(canvasGroup->Alpha() == 1);
}

void ScreenOverlayPanel::Cover(bool all) {
  if (std::exchange(covers, all) == all) return;
  auto* camera = Object().Scene().FindFirst<GameCamera>();
  if (!camera) return;
  if (covers) {
    camera->DisableRendering(this);
  } else {
    camera->EnableRendering(this);
  }
}

void CameraResizer::CallInternal() {
  // Look for the GameCamera in the scene instead of using Camera::Main, which is null while a panel
  // covers the whole screen. A scene without any camera is being unloaded, which is no error.
  if (auto* found = Object().Scene().FindFirst<GameCamera>()) {
    found->ChangeCameraSize(size);
  } else if (engine::Camera::Main()) {
    engine::LogError("TryGetComponent GameCamera failed");
  }
}

void GameCamera::Describe(engine::Description<GameCamera>& d) {
  d.Property("baseProportion", &GameCamera::BaseProportion, &GameCamera::SetBaseProportion)
      .Method("ChangeCameraSize", &GameCamera::ChangeCameraSize);
}

void ScreenOverlayPanel::Describe(engine::Description<ScreenOverlayPanel>& d) {
  d.Field("canvasGroup", &ScreenOverlayPanel::canvasGroup);
}

void CameraResizer::Describe(engine::Description<CameraResizer>& d) {
  d.Base<Caller>().Field("size", &CameraResizer::size);
}

}  // namespace game
