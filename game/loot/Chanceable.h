#pragma once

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

  bool Roll() const { return Chance(chance); }

  static void Describe(engine::Description<Chanceable>& d) {
    d.Field("element", &Chanceable::element).Field("chance", &Chanceable::chance);
  }
};

}  // namespace game
