/*
 * Computes the angle or opacity afresh from a clock reading and a seeded offset, instead of adding
 * up frame times. Start draws the offset once from the seed, and Update combines it with GetTime.
 * Nothing accumulates between updates, so a skipped update causes no lag.
 */
#include "game/presentation/deprecated/Synchronized.h"

#include <cmath>

#include "engine/canvas/Image.h"
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"
#include "game/foundation/Chance.h"

namespace game {

ENGINE_CLASS(SynchronizedRotator);
ENGINE_CLASS(SyncedOpacityAnimatorImage);

namespace {

// Returns the seconds since the start of the program, on the clock that `scale` selects.
double GetTime(TimeScale scale) {
  const engine::Clock& clock = engine::World::Current().clock;
  switch (scale) {
    case TimeScale::Physics:
      return clock.StepTime();
    case TimeScale::Unscaled:
      return clock.RealTime();
    default:
      return clock.Time();
  }
}

}  // namespace

void SynchronizedRotator::Start() {
  engine::SeededRandom random(seed);
  initialAngle = Next(random, 0, 360);
}

void SynchronizedRotator::Update() {
  // The remainder is taken in double, before the cast to float, so that the angle stays precise
  // when the clock reading is large. At 5 degrees per second, 100 s give 500, which leaves 140. A
  // negative speed gives a negative remainder.
  double turned = std::fmod(GetTime(timeScale) * speed, 360);
  Object().SetRotation(initialAngle + static_cast<float>(turned));
}

void SynchronizedRotator::Describe(engine::Description<SynchronizedRotator>& d) {
  d.Field("speed", &SynchronizedRotator::speed)
      .Field("seed", &SynchronizedRotator::seed)
      .Field("timeScale", &SynchronizedRotator::timeScale);
}

void SyncedOpacityAnimatorImage::Describe(engine::Description<SyncedOpacityAnimatorImage>& d) {
  d.Needed("image", &SyncedOpacityAnimatorImage::image)
      .Field("curve", &SyncedOpacityAnimatorImage::curve)
      .Field("duration", &SyncedOpacityAnimatorImage::duration)
      .Field("seed", &SyncedOpacityAnimatorImage::seed)
      .Field("timeScale", &SyncedOpacityAnimatorImage::timeScale);
}

void SyncedOpacityAnimatorImage::Start() { initialTime = engine::SeededRandom(seed).NextDouble(); }

void SyncedOpacityAnimatorImage::Update() {
  // The whole part of `cycles` counts finished runs, and the fraction is the place on the curve.
  // With an offset of 0.25 and a duration of 4, 10 s give 2.75, so the curve is read at 0.75.
  double cycles = initialTime + GetTime(timeScale) / duration;
  image->SetAlpha(curve.At(static_cast<float>(std::fmod(cycles, 1))));
}

}  // namespace game
