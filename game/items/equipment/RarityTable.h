#pragma once

#include <array>

#include "game/foundation/Rarity.h"

namespace game {

// The value for Common to Mythical. Whatever is no such rarity counts as Common.
constexpr int OfRarity(const std::array<int, 7>& values, Rarity rarity) {
  int index = static_cast<int>(rarity) - static_cast<int>(Rarity::Common);
  return values[index < 0 || index > 6 ? 0 : static_cast<std::size_t>(index)];
}

}  // namespace game
