/*
 * Drops gold and crystals at once and then throws the items one by one in a fan, with a pause of
 * how.every seconds after each.
 */
#include "game/world/chests/ThrowOut.h"

#include "engine/time/Routines.h"
#include "game/foundation/Directions.h"
#include "game/items/ItemAsset.h"
#include "game/loot/DropManager.h"

namespace game {

engine::Routine ThrowOut(std::vector<engine::Ref<ItemAsset>> items, Throw how) {
  constexpr engine::Vector2 left{-0.75f, 0.75f}, right{0.75f, 0.75f};
  const auto directions = GetVectorsBetween(static_cast<int>(items.size()), left, right);
  DropManager::DropGold(how.currencyDropPower, how.lvl, how.from);
  DropManager::DropCrystals(how.currencyDropPower, how.lvl, how.from);
  for (std::size_t i = 0; i < items.size(); ++i) {
    // GetVectorsBetween was asked for one direction per item, so both lists share the index.
    DropManager::DropItem(*items[i], how.lvl, how.from, directions[i] * how.flyPower);
    co_yield engine::Seconds{how.every};
  }
}

}  // namespace game
