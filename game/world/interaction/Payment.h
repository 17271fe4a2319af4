#pragma once

#include <vector>

#include "game/items/ItemAssetInfo.h"

namespace game {

class Player;

// Whether all of it is in the player's bag; says what is missing.
bool CanPay(Player& player, const std::vector<ItemAssetInfo>& prices);
// Takes all of it out of the player's bag, or says what is missing and takes nothing.
bool TryPay(Player& player, const std::vector<ItemAssetInfo>& prices);

}  // namespace game
