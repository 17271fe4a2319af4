#pragma once

#include <span>

namespace engine {
template <class T>
class Description;
class SeededRandom;
}  // namespace engine

namespace game {

// Whole numbers from Min to below Max, and how often they are drawn compared with other ranges.
struct IntRange {
  int Min = 0;
  int Max = 0;
  float Weight = 0;

  static void Describe(engine::Description<IntRange>& d);
};

// Draws a number from one of several ranges, which is chosen by weight. There must be one.
class RandomRange {
 public:
  static int Range(std::span<const IntRange> ranges);
  static int Range(engine::SeededRandom& random, std::span<const IntRange> ranges);
};

}  // namespace game
