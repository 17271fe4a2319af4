/*
 * Plays lists of sprites in a routine. Animate picks the order of the animations and waits for
 * Play to step through each, and End then carries out EndAction. Derived classes only decide where
 * a sprite is drawn, through SetSprite.
 */
#include "game/presentation/animation/PrivateAnimator.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(AnimatorSpriteRenderer);

void PrivateAnimator::Rebind() {
  // Without this, the earlier routine would go on and both would set sprites in turn.
  StopAllRoutines();
  StartRoutine(Animate());
}

engine::Routine PrivateAnimator::Animate() {
  if (!StartAnimation.empty()) co_yield Play(&StartAnimation);
  // The body runs at least once, so one random animation is played even without Loop. Enabled is
  // tested because Play returns without waiting on a disabled component.
  do {
    co_yield Play(&GetRandomElement(Animations));
  } while (EndAction == AnimationEnd::Loop && Enabled());
  if (EndAction == AnimationEnd::Loop) co_return;
  if (!EndAnimation.empty()) co_yield Play(&EndAnimation);
  End();
}

engine::Routine PrivateAnimator::Play(const Frames* frames) {
  // Read once, which is why a new speed waits for the next animation.
  float frameDuration = FrameDurating();
  float timer = 0;
  // Show at least one sprite, even if the animation is shorter than a frame of the game. Otherwise
  // Play would return without waiting, and the loop in Animate would never end.
  for (bool shown = false; Enabled(); shown = true) {
    timer += Time().Delta();
    // At 10 FPS and speed 2, a sprite lasts 0.05 seconds, so a timer of 0.12 gives index 2. A slow
    // game frame can skip sprites.
    auto index = static_cast<std::size_t>(timer / frameDuration);
    if (index >= frames->size() && shown) break;
    // If the first step is already past the end, the last sprite is shown. The list must not be
    // empty.
    SetSprite(frames->at(std::min(index, frames->size() - 1)));
    co_yield engine::NextFrame{};
  }
}

void PrivateAnimator::End() {
  switch (EndAction) {
    case AnimationEnd::Stop:
      return SetSprite(nullptr);
    case AnimationEnd::Disable:
      return Object().SetActive(false);
    case AnimationEnd::Destroy:
      return Object().Destroy();
    // Freeze ends here and keeps the last sprite.
    default:
      return;
  }
}

void AnimatorSpriteRenderer::SetSprite(engine::Ref<engine::Sprite> sprite) {
  SpriteRenderer->SetSprite(sprite);
}

void PrivateAnimator::Describe(engine::Description<PrivateAnimator>& d) {
  d.Field("FPS", &PrivateAnimator::FPS)
      .Field("speed", &PrivateAnimator::speed)
      .Field("EndAction", &PrivateAnimator::EndAction)
      .Field("StartAnimation", &PrivateAnimator::StartAnimation)
      .Field("Animations", &PrivateAnimator::Animations)
      .Field("EndAnimation", &PrivateAnimator::EndAnimation)
      .Method("Rebind", &PrivateAnimator::Rebind)
      .Method("SetSpeed", &PrivateAnimator::SetSpeed);
}

void AnimatorSpriteRenderer::Describe(engine::Description<AnimatorSpriteRenderer>& d) {
  d.Base<PrivateAnimator>().Needed("SpriteRenderer", &AnimatorSpriteRenderer::SpriteRenderer);
}

}  // namespace game
