/*
 * Reads an opacity from a curve again and again and writes it to an image or a sprite.
 * OpacityAnimator adds up its own progress and leaves the choice of clock and target to its
 * subclasses through DeltaTime and SetOpacity. SyncedOpacityAnimatorImage keeps no progress and
 * derives its place on the curve from the clock.
 */
#include "game/presentation/interface/animators/OpacityAnimators.h"

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(OpacityAnimatorImage);
ENGINE_CLASS(OpacityAnimatorSpriteRenderer);
ENGINE_CLASS(SyncedOpacityAnimatorImage);

void OpacityAnimator::Describe(engine::Description<OpacityAnimator>& d) {
  d.Field("curve", &OpacityAnimator::curve)
      .Field("duration", &OpacityAnimator::duration)
      .Field("restartOnEnable", &OpacityAnimator::restartOnEnable);
}

// Without restartOnEnable, the cycle goes on from where it stopped when the object was disabled.
void OpacityAnimator::OnEnable() {
  if (restartOnEnable) timer = 0;
}

void OpacityAnimator::Update() {
  // Tested before the step is added, so the update that completes a cycle still shows the curve at
  // 1 or just beyond. With steps of 0.3 the timer runs 0.3, 0.6, 0.9, 1.2 and then 0.3 again; the
  // surplus of 0.2 is dropped.
  if (timer >= 1) timer = 0;
  timer += DeltaTime() / duration;
  SetOpacity(curve.At(timer));
}

void OpacityAnimatorImage::Describe(engine::Description<OpacityAnimatorImage>& d) {
  d.Base<OpacityAnimator>().Needed("image", &OpacityAnimatorImage::image);
}

float OpacityAnimatorImage::DeltaTime() const { return Time().RealDelta(); }
void OpacityAnimatorImage::SetOpacity(float opacity) { image->SetAlpha(opacity); }

void OpacityAnimatorSpriteRenderer::Describe(
    engine::Description<OpacityAnimatorSpriteRenderer>& d) {
  d.Base<OpacityAnimator>().Needed("spriteRenderer",
                                   &OpacityAnimatorSpriteRenderer::spriteRenderer);
}

float OpacityAnimatorSpriteRenderer::DeltaTime() const { return Time().Delta(); }
void OpacityAnimatorSpriteRenderer::SetOpacity(float opacity) { spriteRenderer->color.a = opacity; }

void SyncedOpacityAnimatorImage::Describe(engine::Description<SyncedOpacityAnimatorImage>& d) {
  d.Needed("image", &SyncedOpacityAnimatorImage::image)
      .Field("curve", &SyncedOpacityAnimatorImage::curve)
      .Field("duration", &SyncedOpacityAnimatorImage::duration)
      .Field("seed", &SyncedOpacityAnimatorImage::seed)
      .Field("timeScale", &SyncedOpacityAnimatorImage::timeScale);
}

void SyncedOpacityAnimatorImage::Start() { initialTime = engine::SeededRandom(seed).NextDouble(); }

void SyncedOpacityAnimatorImage::Update() {
  // With an offset of 0.6 and a duration of 4, 6 s give 2.1 cycles, so the curve is read at 0.1.
  double cycles = initialTime + GetTime(timeScale) / duration;
  image->SetAlpha(curve.At(static_cast<float>(std::fmod(cycles, 1))));
}

}  // namespace game
