#pragma once

#include <span>

namespace engine {
template <class T>
class Description;
class SeededRandom;
}  // namespace engine

namespace game {

// Whole numbers from Min up to, but without, Max. The greater the Weight, the more often
// RandomRange chooses this range.
struct IntRange {
  int Min = 0;
  int Max = 0;
  float Weight = 0;

  static void Describe(engine::Description<IntRange>& d);
};

// Chooses one of several ranges by weight, and returns a random number from it. Throws an exception
// if there is no range.
class RandomRange {
 public:
  static int Range(std::span<const IntRange> ranges);
  static int Range(engine::SeededRandom& random, std::span<const IntRange> ranges);
};

}  // namespace game
