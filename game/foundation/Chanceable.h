#pragma once

#include <vector>

#include "game/foundation/Chance.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

// Something that happens with a chance, in per cent.
template <class T>
struct Chanceable {
  T element{};
  float chance = 100;

  // The multiplier makes it more or less likely than authored.
  bool Roll(float multiplier = 1) const { return Chance(chance * multiplier); }
  // Comes out the same for the same seed.
  bool Roll(engine::SeededRandom& random, float multiplier = 1) const {
    return Chance(chance * multiplier, random);
  }

  static void Describe(engine::Description<Chanceable>& d) {
    d.Field("element", &Chanceable::element).Field("chance", &Chanceable::chance);
  }
};

// Those that happen this time, each by its own chance, in their order.
template <class T>
std::vector<T> Roll(const std::vector<Chanceable<T>>& chanceables) {
  std::vector<T> happened;
  for (const auto& each : chanceables) {
    if (each.Roll()) happened.push_back(each.element);
  }
  return happened;
}

}  // namespace game
