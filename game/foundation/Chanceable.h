#pragma once

#include <vector>

#include "game/foundation/Chance.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// An element of a list in the JSON, such as an item, and the chance in percent that it is used.
template <class T>
struct Chanceable {
  T element{};
  float chance = 100;

  // Decides at random whether the element is used. The multiplier changes the chance that is set in
  // the JSON.
  bool Roll(float multiplier = 1) const { return Chance(chance * multiplier); }
  // Gives the same result for the same seed.
  bool Roll(engine::SeededRandom& random, float multiplier = 1) const {
    return Chance(chance * multiplier, random);
  }

  static void Describe(engine::Description<Chanceable>& d) {
    d.Field("element", &Chanceable::element).Field("chance", &Chanceable::chance);
  }
};

// Decides for each element independently whether it is used, and returns the chosen ones in their
// order.
template <class T>
std::vector<T> Roll(const std::vector<Chanceable<T>>& chanceables) {
  std::vector<T> happened;
  for (const auto& each : chanceables) {
    if (each.Roll()) happened.push_back(each.element);
  }
  return happened;
}

}  // namespace game
