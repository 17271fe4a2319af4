// Let the opacity of a picture follow a curve, over and over.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/picture/animation/AnimationCurve.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Image;
class SpriteRenderer;
}  // namespace engine

namespace game {

class OpacityAnimator : public engine::Component {
 public:
  static void Describe(engine::Description<OpacityAnimator>& d);

 protected:
  void OnEnable() override;
  void Update() override;

  virtual float DeltaTime() const = 0;
  virtual void SetOpacity(float opacity) = 0;

 private:
  engine::AnimationCurve curve;  // over a cycle, from 0 to 1
  float duration = 1;            // seconds a cycle
  bool restartOnEnable = false;
  float timer = 0;  // in cycles
};

// In real time.
class OpacityAnimatorImage : public OpacityAnimator {
 public:
  static void Describe(engine::Description<OpacityAnimatorImage>& d);

 protected:
  float DeltaTime() const override;
  void SetOpacity(float opacity) override;

 private:
  engine::Ref<engine::Image> image;
};

// In game time.
class OpacityAnimatorSpriteRenderer : public OpacityAnimator {
 public:
  static void Describe(engine::Description<OpacityAnimatorSpriteRenderer>& d);

 protected:
  float DeltaTime() const override;
  void SetOpacity(float opacity) override;

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
};

// By the clock: all images with the same seed, duration and clock blink together, whenever each
// was enabled.
class SyncedOpacityAnimatorImage : public engine::Component {
 public:
  static void Describe(engine::Description<SyncedOpacityAnimatorImage>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  engine::Ref<engine::Image> image;
  engine::AnimationCurve curve;
  float duration = 4;
  int seed = 0;
  TimeScale timeScale = TimeScale::Normal;
  double initialTime = 0;
};

}  // namespace game
