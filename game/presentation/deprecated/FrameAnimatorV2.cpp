/*
 * Plays frame animations from Update, with one current animation and a timer as the state.
 * PlayAnimation sets this state and enables the component. Update advances the timer and shows the
 * matching sprite, and at the end it either starts over or clears the animation and calls onEnd.
 * If no animation follows, the next Update disables the component until PlayAnimation is called
 * again. StartAndLoop and RandomAnimationSetter build their sequences from onEnd callbacks that
 * start the next animation.
 */
#include "game/presentation/deprecated/FrameAnimatorV2.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(FrameSpriteRendererAnimatorV2);
ENGINE_CLASS(AutoFrameSpriteRendererAnimator);
ENGINE_CLASS(StartAndLoop);
ENGINE_CLASS(RandomAnimationSetter);

void FrameAnimatorV2::PlayAnimation(engine::Ref<FrameAnimation> animation,
                                    std::function<void()> whenEnded, bool loops) {
  currentAnimation = animation;
  // Shows the first sprite at once instead of in the next Update. For an animation without frames,
  // `at` throws.
  SetSprite(animation->frames.at(0));
  timer = 0;
  loop = loops;
  onEnd = std::move(whenEnded);
  SetEnabled(true);
}

void FrameAnimatorV2::PlayRandomAnimation(const FrameAnimations& animations) {
  PlayAnimation(GetRandomElement(animations));
}

void FrameAnimatorV2::PlayRandomAnimationLooped(FrameAnimations animations) {
  auto first = GetRandomElement(animations);
  // The callback replaces only currentAnimation. Update has already set the timer to 0, and onEnd
  // stays in place, so the same callback chooses again at the next end.
  PlayAnimation(first, [this, animations = std::move(animations)] {
    currentAnimation = GetRandomElement(animations);
  });
}

void FrameAnimatorV2::Update() {
  if (!currentAnimation) return SetEnabled(false);
  timer += Time().Delta();
  int frame = currentAnimation->FrameAt(timer);
  if (frame >= currentAnimation->Length()) {
    // Time beyond the end is dropped. With 4 frames at 10 fps, a timer of 0.43 gives index 4, and
    // a loop restarts at 0 rather than at 0.03.
    timer = 0;
    if (!loop) {
      // This has to come before the callback, or it would clear an animation that the callback has
      // just started.
      currentAnimation = nullptr;
      // Call a copy, because the callback may start the next animation and so replace onEnd.
      if (auto ended = onEnd) ended();
      // currentAnimation may be null by now, so the code below must not be reached.
      return;
    }
    frame = 0;
  }
  SetSprite(currentAnimation->frames[static_cast<std::size_t>(frame)]);
}

void FrameSpriteRendererAnimatorV2::Awake() {
  if (!spriteRenderer) spriteRenderer = Object().Get<engine::SpriteRenderer>();
}

void FrameSpriteRendererAnimatorV2::SetSprite(engine::Ref<engine::Sprite> sprite) {
  spriteRenderer->SetSprite(sprite);
}

void StartAndLoop::Play() {
  // The callback holds a Ref and tests it, because the animator may outlive this component.
  animator->PlayAnimation(startAnimation, [self = engine::Ref<StartAndLoop>(this)] {
    if (self) self->animator->PlayAnimationLooped(self->loopAnimation);
  });
}

void RandomAnimationSetter::Update() { timer += Time().Delta(); }

void RandomAnimationSetter::OnAnimationEnded() {
  engine::Ref<FrameAnimation> next = baseAnimation;
  // If 7 is drawn, a timer of 8 seconds leads to a random animation, and one of 6 seconds to
  // baseAnimation. When Start calls this the timer is 0, so baseAnimation comes first unless a
  // negative number is drawn.
  if (timer > engine::SharedRandom().Range(frequencyMin, frequencyMax)) {
    next = ChooseElement(randomAnimations);
    timer = 0;
  }
  animator->PlayAnimation(next, engine::Action(this, &RandomAnimationSetter::OnAnimationEnded));
}

void FrameAnimatorV2::Describe(engine::Description<FrameAnimatorV2>& d) {
  d.Method("PlayAnimationLooped", &FrameAnimatorV2::PlayAnimationLooped);
}

void FrameSpriteRendererAnimatorV2::Describe(
    engine::Description<FrameSpriteRendererAnimatorV2>& d) {
  d.Base<FrameAnimatorV2>().Field("spriteRenderer", &FrameSpriteRendererAnimatorV2::spriteRenderer);
}

void AutoFrameSpriteRendererAnimator::Describe(
    engine::Description<AutoFrameSpriteRendererAnimator>& d) {
  // The cast selects the PlayAnimation without parameters, because the name alone is ambiguous
  // between the overloads.
  d.Base<FrameSpriteRendererAnimatorV2>()
      .Field("animation", &AutoFrameSpriteRendererAnimator::animation)
      .Field("looping", &AutoFrameSpriteRendererAnimator::looping)
      .Method("PlayAnimation", static_cast<void (AutoFrameSpriteRendererAnimator::*)()>(
                                   &AutoFrameSpriteRendererAnimator::PlayAnimation));
}

void StartAndLoop::Describe(engine::Description<StartAndLoop>& d) {
  d.Needed("animator", &StartAndLoop::animator)
      .Field("startAnimation", &StartAndLoop::startAnimation)
      .Field("loopAnimation", &StartAndLoop::loopAnimation)
      .Method("Play", &StartAndLoop::Play);
}

void RandomAnimationSetter::Describe(engine::Description<RandomAnimationSetter>& d) {
  d.Needed("animator", &RandomAnimationSetter::animator)
      .Field("baseAnimation", &RandomAnimationSetter::baseAnimation)
      .Field("randomAnimations", &RandomAnimationSetter::randomAnimations)
      .Field("frequencyMin", &RandomAnimationSetter::frequencyMin)
      .Field("frequencyMax", &RandomAnimationSetter::frequencyMax);
}

}  // namespace game
