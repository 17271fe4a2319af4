#pragma once

namespace game {

// What a stat starts from, and the range that its value keeps to.
struct StatDefaultValues {
  float baseValue = 0;
  float minValue = lowest;
  float maxValue = highest;

  static constexpr float highest = 3.402823466e+38f;
  static constexpr float lowest = -highest;
};

}  // namespace game
