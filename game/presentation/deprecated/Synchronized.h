// Animations that depend only on the time and a seed. Objects with the same seed move in the same
// way, no matter when they were enabled.
#pragma once

#include "engine/graphics/animation/AnimationCurve.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Image;
}

namespace game {

// Rotates its object. The seed decides the initial angle.
class SynchronizedRotator : public engine::Component {
 public:
  float speed = 5;  // degrees per second
  int seed = 0;
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<SynchronizedRotator>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  float initialAngle = 0;
};

// Changes the opacity of an image along a curve, again and again.
class SyncedOpacityAnimatorImage : public engine::Component {
 public:
  static void Describe(engine::Description<SyncedOpacityAnimatorImage>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Ref<engine::Image> image;
  engine::AnimationCurve curve;
  float duration = 4;  // seconds for the whole curve
  int seed = 0;
  TimeScale timeScale = TimeScale::Normal;
  double initialTime = 0;
};

}  // namespace game
