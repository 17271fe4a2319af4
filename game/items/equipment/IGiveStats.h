#pragma once

#include <vector>

#include "game/characters/stats/StatModifier.h"

namespace game {

// A component of an item that gives stats to the wearer.
class IGiveStats {
 public:
  virtual ~IGiveStats() = default;
  virtual std::vector<StatModifier> GetStatModifiers() const = 0;
};

}  // namespace game
