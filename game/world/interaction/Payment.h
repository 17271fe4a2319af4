#pragma once

#include <vector>

#include "game/items/ItemAssetInfo.h"

namespace game {

class Player;

// Whether the hero has all of these items. If not, shows the player what is missing.
bool CanPay(Player& player, const std::vector<ItemAssetInfo>& prices);
// Takes all of these items from the hero's inventory. If some are missing, takes nothing and shows
// the player what is missing.
bool TryPay(Player& player, const std::vector<ItemAssetInfo>& prices);

}  // namespace game
