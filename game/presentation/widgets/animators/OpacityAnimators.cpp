/*
 * Plays an opacity curve in a loop. Update advances a timer by the share of a cycle that has
 * passed and hands the curve's value to SetOpacity, while the derived class supplies the clock and
 * the target.
 */
#include "game/presentation/widgets/animators/OpacityAnimators.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(OpacityAnimatorImage);

void OpacityAnimator::Describe(engine::Description<OpacityAnimator>& d) {
  d.Field("curve", &OpacityAnimator::curve)
      .Field("duration", &OpacityAnimator::duration)
      .Field("restartOnEnable", &OpacityAnimator::restartOnEnable);
}

void OpacityAnimator::OnEnable() {
  if (restartOnEnable) timer = 0;
}

void OpacityAnimator::Update() {
  // The check comes before the step, so the last step of a cycle can go slightly past 1. The
  // excess is dropped: with a duration of 2 and frames of 0.5 seconds, the timer goes 0.25, 0.5,
  // 0.75, 1, 0.25.
  if (timer >= 1) timer = 0;
  timer += DeltaTime() / duration;
  SetOpacity(curve.At(timer));
}

void OpacityAnimatorImage::Describe(engine::Description<OpacityAnimatorImage>& d) {
  d.Base<OpacityAnimator>().Needed("image", &OpacityAnimatorImage::image);
}

float OpacityAnimatorImage::DeltaTime() const { return Time().RealDelta(); }
void OpacityAnimatorImage::SetOpacity(float opacity) { image->SetAlpha(opacity); }

}  // namespace game
