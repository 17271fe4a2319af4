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

// Sets how much of the world a camera shows. On a screen that is narrower than baseProportion, the
// camera shows more at the top and bottom, so that nothing is cut off at the sides. The larger the
// view, the larger this class scales the camera's object. So the children of that object, such as
// the background, always fill the view.
class CameraAdjuster {
 public:
  void Initialize(engine::Camera& ownCamera);
  // Sets the distance from the middle of the view to its upper edge, in world units, for screens
  // that are at least as wide as baseProportion. Narrower screens show more at the top and bottom.
  void Adjust(float cameraSize);
  // Applies the last size again if the proportions of the screen have changed.
  void FollowScreen();

  float baseProportion = 1.77f;  // width divided by height

 private:
  engine::Ref<engine::Camera> camera;
  float baseCameraSize = 0;
  float size = 0;
  float aspect = 0;
};

// The camera of the game scene. It stops rendering while a window covers the whole screen.
class GameCamera : public engine::Component {
 public:
  void ChangeCameraSize(float size) { adjuster.Adjust(size); }
  // The camera renders only while no caller has disabled it. Calling DisableRendering twice with
  // the same caller has the same effect as calling it once.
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

// Stops the rendering of the world while this panel covers the whole screen. If the panel has a
// canvas group, the world is still rendered until the group is fully opaque.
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

// Sets how much of the world the game camera shows: `size` is the distance from the middle of the
// view to its upper edge. callType chooses when this happens (see Caller).
class CameraResizer : public Caller {
 public:
  float size = 90;

  static void Describe(engine::Description<CameraResizer>& d);

 protected:
  void CallInternal() override;
};

}  // namespace game
