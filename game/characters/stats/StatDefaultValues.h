#pragma once

namespace game {

// The base value of a stat, and the range in which its final value is kept.
struct StatDefaultValues {
  float baseValue = 0;
  float minValue = lowest;
  float maxValue = highest;

  static constexpr float highest = 3.402823466e+38f;
  static constexpr float lowest = -highest;
};

}  // namespace game
