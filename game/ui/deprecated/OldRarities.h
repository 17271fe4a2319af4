// Rarities as numbers from 1 (Common) to 6 (Mythical), from the time before the rarity Royal was
// added. Older filters still save such numbers.
#pragma once

#include <string>

#include "game/foundation/Rarity.h"

namespace game {

// Returns Common for numbers that aren't from 1 to 6.
Rarity GetRarityByIndex(int oldRarity);
// The translated name in the rarity's colour. "None" for numbers that aren't from 1 to 6.
std::string GetOldRarityName(int oldRarity);
// Describes a range, such as "Selected: from Rare to Mythical". If both ends are equal, it names
// only one.
std::string DescribeOldRarities(int from, int to);

}  // namespace game
