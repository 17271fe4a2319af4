// Random decisions. The functions that take a SeededRandom give the same results for the same seed.
#pragma once

#include "engine/device/Random.h"

namespace game {

// Returns true with this probability, in percent. Always true for 100.
inline bool Chance(float percent) { return percent >= engine::SharedRandom().Range(0.0f, 100.0f); }
inline bool Chance(float percent, engine::SeededRandom& random) {
  return percent >= random.NextDouble() * 100;
}

// Returns -1 or 1, with equal chances.
inline int PlusMinus() { return engine::SharedRandom().Range(0, 2) == 0 ? -1 : 1; }

// Returns a number from min up to, but without, max.
inline float Next(engine::SeededRandom& random, float min, float max) {
  return static_cast<float>(min + (static_cast<double>(max) - min) * random.NextDouble());
}

}  // namespace game
