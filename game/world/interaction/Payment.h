#pragma once

#include <vector>

#include "game/items/ItemAssetInfo.h"

namespace game {

class Player;

// Takes all of it out of the player's bag, or says what is missing and takes nothing.
bool TryPay(Player& player, const std::vector<ItemAssetInfo>& prices);

}  // namespace game
