#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/presentation/deprecated/FrameAnimation.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// The old class for frame animations. Its successor is FrameAnimatorV2, which has no `speed`. When
// this component is disabled, the running animation ends and its onEnd is called. Until the
// component is enabled again, calls that start an animation have no effect.
class FrameAnimator : public engine::Component {
 public:
  float speed = 1;

  void PlayAnimation(engine::Ref<FrameAnimation> animation, std::function<void()> onEnd = {});
  void PlayAnimation(const FrameAnimationGroup& animations);
  void PlayAnimationLooped(engine::Ref<FrameAnimation> animation);
  // Whenever an animation ends, the next one is chosen at random.
  void PlayRandomAnimationLooped(FrameAnimations animations);

  static void Describe(engine::Description<FrameAnimator>& d);

 protected:
  virtual void SetSprite(engine::Ref<engine::Sprite> sprite) = 0;

 private:
  engine::Routine Play(std::function<void()> onEnd);
  engine::Routine PlayLooped(FrameAnimations animations);

  engine::Ref<FrameAnimation> currentAnimation;
};

class FrameSpriteRendererAnimator : public FrameAnimator {
 public:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;

  static void Describe(engine::Description<FrameSpriteRendererAnimator>& d);

 protected:
  void SetSprite(engine::Ref<engine::Sprite> sprite) override;
};

// Plays its animations one after the other, in random order, once Play has been called.
class PlayRandomAmimationLooped : public engine::Component {
 public:
  engine::Ref<FrameAnimator> animator;
  FrameAnimations animations;

  void Play();

  static void Describe(engine::Description<PlayRandomAmimationLooped>& d);
};

}  // namespace game
