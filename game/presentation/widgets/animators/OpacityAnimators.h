// Components that change an element's opacity along a curve, again and again.
#pragma once

#include "engine/graphics/animation/AnimationCurve.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Image;
}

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
  engine::AnimationCurve curve;  // the opacity over one cycle, whose time goes from 0 to 1
  float duration = 1;            // seconds per cycle
  bool restartOnEnable = false;
  float timer = 0;  // time within the current cycle, from 0 to 1
};

// Changes the opacity of an image in real time, so also while the game is paused.
class OpacityAnimatorImage : public OpacityAnimator {
 public:
  static void Describe(engine::Description<OpacityAnimatorImage>& d);

 protected:
  float DeltaTime() const override;
  void SetOpacity(float opacity) override;

 private:
  engine::Ref<engine::Image> image;
};

}  // namespace game
