#pragma once

#include <array>

#include "game/foundation/Rarity.h"

namespace game {

// Picks the value for a rarity from a table that begins with Common. Rarities outside of the table
// count as Common.
constexpr int OfRarity(const std::array<int, 7>& values, Rarity rarity) {
  int index = static_cast<int>(rarity) - static_cast<int>(Rarity::Common);
  return values[index < 0 || index > 6 ? 0 : static_cast<std::size_t>(index)];
}

}  // namespace game
