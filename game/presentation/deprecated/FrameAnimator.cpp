/*
 * Plays frame animations as routines that show a sprite and then wait for the next frame of the
 * game. Starting an animation first stops the routines of this component, so that two animations
 * don't compete for the sprite. PlayLooped runs one Play after another, while
 * PlayRandomAmimationLooped gets its sequence by passing its own Play as the onEnd of each
 * animation. Subclasses decide in SetSprite where the sprite goes.
 */
#include "game/presentation/deprecated/FrameAnimator.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(FrameSpriteRendererAnimator);
ENGINE_CLASS(PlayRandomAmimationLooped);

void FrameAnimator::PlayAnimation(engine::Ref<FrameAnimation> animation,
                                  std::function<void()> onEnd) {
  if (!IsRunning()) return;
  StopAllRoutines();
  // The routine reads currentAnimation, so it has to be set before the routine starts.
  currentAnimation = animation;
  StartRoutine(Play(std::move(onEnd)));
}

void FrameAnimator::PlayAnimation(const FrameAnimationGroup& animations) {
  PlayAnimation(GetRandomElement(animations));
}

void FrameAnimator::PlayAnimationLooped(engine::Ref<FrameAnimation> animation) {
  // With a single entry the random choice has only one outcome, so the same animation repeats.
  PlayRandomAnimationLooped({animation});
}

void FrameAnimator::PlayRandomAnimationLooped(FrameAnimations animations) {
  if (!IsRunning()) return;
  StopAllRoutines();
  StartRoutine(PlayLooped(std::move(animations)));
}

engine::Routine FrameAnimator::Play(std::function<void()> onEnd) {
  // The speed is read once, so a change takes effect with the next animation and not in the middle
  // of this one.
  float ownSpeed = speed;
  float timer = 0;
  // Show at least one sprite, even if the animation is shorter than a frame of the game. Otherwise
  // an onEnd that starts the next animation would call itself endlessly.
  for (bool shown = false; Enabled(); shown = true) {
    timer += Time().Delta();
    int frame = currentAnimation->FrameAt(timer, ownSpeed);
    int last = currentAnimation->Length() - 1;
    // With 3 frames `last` is 2, and index 3 ends the loop. In the first pass `shown` is still
    // false, so the index is limited to 2 instead.
    if (frame > last && shown) break;
    SetSprite(currentAnimation->frames.at(static_cast<std::size_t>(std::min(frame, last))));
    co_yield engine::NextFrame{};
  }
  if (onEnd) onEnd();
}

engine::Routine FrameAnimator::PlayLooped(FrameAnimations animations) {
  while (Enabled()) {
    currentAnimation = GetRandomElement(animations);
    // Waits until that animation has ended. The empty onEnd leaves the choice of the next one to
    // this loop.
    co_yield Play({});
  }
}

void FrameSpriteRendererAnimator::SetSprite(engine::Ref<engine::Sprite> sprite) {
  spriteRenderer->SetSprite(sprite);
}

void PlayRandomAmimationLooped::Play() {
  // While the animator is disabled, PlayAnimation drops the callback. The chain then ends, and
  // Play has to be called again to resume it.
  animator->PlayAnimation(GetRandomElement(animations),
                          engine::Action(this, &PlayRandomAmimationLooped::Play));
}

void FrameAnimator::Describe(engine::Description<FrameAnimator>& d) {
  d.Field("speed", &FrameAnimator::speed)
      .Method("PlayAnimationLooped", &FrameAnimator::PlayAnimationLooped);
}

void FrameSpriteRendererAnimator::Describe(engine::Description<FrameSpriteRendererAnimator>& d) {
  d.Base<FrameAnimator>().Needed("spriteRenderer", &FrameSpriteRendererAnimator::spriteRenderer);
}

void PlayRandomAmimationLooped::Describe(engine::Description<PlayRandomAmimationLooped>& d) {
  d.Needed("animator", &PlayRandomAmimationLooped::animator)
      .Field("animations", &PlayRandomAmimationLooped::animations)
      .Method("Play", &PlayRandomAmimationLooped::Play);
}

}  // namespace game
