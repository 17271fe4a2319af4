// Motions that depend only on the time and a seed. Objects with the same seed move in step, no
// matter when each of them was enabled.
#pragma once

#include "engine/graphics/animation/AnimationCurve.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Image;
}

namespace game {

// Turns its object.
class SynchronizedRotator : public engine::Component {
 public:
  float speed = 5;  // degrees a second
  int seed = 0;
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<SynchronizedRotator>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  float initialAngle = 0;
};

// Lets the opacity of an image follow a curve, over and over.
class SyncedOpacityAnimatorImage : public engine::Component {
 public:
  static void Describe(engine::Description<SyncedOpacityAnimatorImage>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Ref<engine::Image> image;
  engine::AnimationCurve curve;
  float duration = 4;  // seconds for the curve
  int seed = 0;
  TimeScale timeScale = TimeScale::Normal;
  double initialTime = 0;
};

}  // namespace game
