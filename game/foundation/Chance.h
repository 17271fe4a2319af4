// Rolls of the dice. Those with a generator of their own come out the same for the same seed.
#pragma once

#include "engine/device/Random.h"

namespace game {

// Whether something with this chance in per cent happens now. 100 always does.
inline bool Chance(float percent) { return percent >= engine::SharedRandom().Range(0.0f, 100.0f); }
inline bool Chance(float percent, engine::SeededRandom& random) {
  return percent >= random.NextDouble() * 100;
}

// -1 or 1.
inline int PlusMinus() { return engine::SharedRandom().Range(0, 2) == 0 ? -1 : 1; }

// From min to below max.
inline float Next(engine::SeededRandom& random, float min, float max) {
  return static_cast<float>(min + (static_cast<double>(max) - min) * random.NextDouble());
}

}  // namespace game
