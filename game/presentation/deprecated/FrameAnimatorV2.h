#pragma once

#include <functional>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/presentation/deprecated/FrameAnimation.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

// Plays frame animations: once, in a loop, or in random order. A new animation replaces the running
// one, whose onEnd isn't called then. After an animation has ended, its last sprite stays visible.
class FrameAnimatorV2 : public engine::Component {
 public:
  void PlayAnimation(engine::Ref<FrameAnimation> animation, std::function<void()> onEnd = {},
                     bool loops = false);
  void PlayAnimationLooped(engine::Ref<FrameAnimation> animation) {
    PlayAnimation(animation, {}, true);
  }
  void PlayRandomAnimation(const FrameAnimations& animations);
  void PlayRandomAnimation(const FrameAnimationGroup& animations) {
    PlayRandomAnimation(animations.elements);
  }
  // Whenever an animation ends, the next one is chosen at random.
  void PlayRandomAnimationLooped(FrameAnimations animations);
  void PlayRandomAnimationLooped(const FrameAnimationGroup& animations) {
    PlayRandomAnimationLooped(animations.elements);
  }

  static void Describe(engine::Description<FrameAnimatorV2>& d);

 protected:
  void Update() override;
  virtual void SetSprite(engine::Ref<engine::Sprite> sprite) = 0;

 private:
  engine::Ref<FrameAnimation> currentAnimation;
  float timer = 0;
  std::function<void()> onEnd;
  bool loop = false;
};

class FrameSpriteRendererAnimatorV2 : public FrameAnimatorV2 {
 public:
  // By default the renderer on the same object.
  engine::Ref<engine::SpriteRenderer> spriteRenderer;

  static void Describe(engine::Description<FrameSpriteRendererAnimatorV2>& d);

 protected:
  void Awake() override;
  void SetSprite(engine::Ref<engine::Sprite> sprite) override;
};

// Starts its animation by itself in the first frame of its object.
class AutoFrameSpriteRendererAnimator : public FrameSpriteRendererAnimatorV2 {
 public:
  engine::Ref<FrameAnimation> animation;
  bool looping = true;

  using FrameAnimatorV2::PlayAnimation;
  void PlayAnimation() { PlayAnimation(animation, {}, looping); }

  static void Describe(engine::Description<AutoFrameSpriteRendererAnimator>& d);

 protected:
  void Start() override { PlayAnimation(); }
};

// Plays one animation once, then another in a loop.
class StartAndLoop : public engine::Component {
 public:
  engine::Ref<FrameAnimatorV2> animator;
  engine::Ref<FrameAnimation> startAnimation;
  engine::Ref<FrameAnimation> loopAnimation;

  void Play();

  static void Describe(engine::Description<StartAndLoop>& d);
};

// Repeats one animation, and from time to time plays another one in between. For example, a man who
// stands around scratches his head.
class RandomAnimationSetter : public engine::Component {
 public:
  engine::Ref<FrameAnimatorV2> animator;
  engine::Ref<FrameAnimation> baseAnimation;
  std::vector<Weightable<engine::Ref<FrameAnimation>>> randomAnimations;
  // Whenever an animation ends, a number of seconds is chosen at random between these two. If the
  // previous random animation began longer ago than that, another one follows. Otherwise
  // baseAnimation is repeated.
  float frequencyMin = 0;
  float frequencyMax = 0;

  static void Describe(engine::Description<RandomAnimationSetter>& d);

 protected:
  void Start() override { OnAnimationEnded(); }
  void Update() override;

 private:
  void OnAnimationEnded();

  float timer = 0;
};

}  // namespace game
