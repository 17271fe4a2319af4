#pragma once

#include <set>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/presentation/hooks/Caller.h"

namespace engine {
class Camera;
class CanvasGroup;
}  // namespace engine

namespace game {

// Sets how much of the world the camera on its object shows. On a screen that is narrower than the
// game is made for it shows more upwards and downwards, so that nothing is lost at the sides; what
// hangs on the camera grows with the view.
class CameraAdjuster {
 public:
  void Initialize(engine::Camera& ownCamera);
  // From the middle of the view to its upper edge, in units, on a screen that is wide enough.
  void Adjust(float cameraSize);
  // The same size again, when the screen has changed its shape.
  void FollowScreen();

  float baseProportion = 1.77f;  // width by height

 private:
  engine::Ref<engine::Camera> camera;
  float baseCameraSize = 0;
  float size = 0;
  float aspect = 0;
};

// The camera of the game scene. Windows that cover it all switch its drawing off.
class GameCamera : public engine::Component {
 public:
  void ChangeCameraSize(float size) { adjuster.Adjust(size); }
  // It draws only while nobody has asked it not to; each caller counts once.
  void DisableRendering(const void* caller);
  void EnableRendering(const void* caller);

  static void Describe(engine::Description<GameCamera>& d);

 protected:
  void Awake() override;
  void Update() override { adjuster.FollowScreen(); }

 private:
  float BaseProportion() const { return adjuster.baseProportion; }
  void SetBaseProportion(float proportion) { adjuster.baseProportion = proportion; }
  void UpdateRendering();

  CameraAdjuster adjuster;
  std::set<const void*> callers;
};

// While it is shown, the world behind it isn't drawn: what it covers can rest. With a canvas group,
// only as long as nothing shines through.
class ScreenOverlayPanel : public engine::Component {
 public:
  static void Describe(engine::Description<ScreenOverlayPanel>& d);

 protected:
  void OnEnable() override { Cover(!canvasGroup); }
  void LateUpdate() override;
  void OnDisable() override { Cover(false); }

 private:
  void Cover(bool all);

  engine::Ref<engine::CanvasGroup> canvasGroup;
  bool covers = false;
};

// Changes the size of the main camera's view.
class CameraResizer : public Caller {
 public:
  float size = 90;

  static void Describe(engine::Description<CameraResizer>& d);

 protected:
  void CallInternal() override;
};

}  // namespace game
