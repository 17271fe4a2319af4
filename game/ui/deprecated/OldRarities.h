// Rarities as they were counted before there was a Royal one: 1 Common to 6 Mythical. Older filters
// keep such numbers.
#pragma once

#include <string>

#include "game/foundation/Rarity.h"

namespace game {

// Common for any other number.
Rarity GetRarityByIndex(int oldRarity);
// Translated and in its colour; "None" for any other number.
std::string GetOldRarityName(int oldRarity);
// "Selected: from Rare to Mythical", or only the one.
std::string DescribeOldRarities(int from, int to);

}  // namespace game
