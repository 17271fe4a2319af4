// Rarities as numbers from 1 (Common) to 6 (Mythical), from the time before the rarity Royal was
// added. Older filters still save such numbers.
#pragma once

#include <string>

#include "game/foundation/Rarity.h"

namespace game {

// Returns Common for numbers that aren't from 1 to 6.
Rarity GetRarityByIndex(int oldRarity);
// Returns the translated name in the rarity's colour, or "None" for numbers that aren't from 1 to
// 6.
std::string GetOldRarityName(int oldRarity);
// Describes a range of rarities, such as "Selected: from Rare to Mythical". If both ends are equal,
// the text names only one rarity.
std::string DescribeOldRarities(int from, int to);

}  // namespace game
