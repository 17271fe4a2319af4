#include "game/quests/QuestActions.h"

#include <algorithm>

#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/ItemAssetInfo.h"
#include "game/items/ItemInstance.h"
#include "game/items/containers/PlayerItems.h"

namespace game {
namespace {

// Whether the bag has room for all gifts together. Gifts that stack with each other need only one
// slot, even if the bag has none of them yet.
bool HasRoomFor(const QuestActions& actions, ItemContainer& bag) {
  ItemContainer::Items gifts;
  for (const auto& action : actions) {
    if (const ItemAssetInfo* gift = action->Gift()) gifts.push_back(gift->GetItemInstance());
  }
  gifts = FlattenItems(gifts);
  auto needsSlot = [&bag](const auto& item) {
    return !dynamic_cast<IAutoConsumable*>(item.get()) && !bag.FindItemToStackWith(*item);
  };
  auto needed = static_cast<std::size_t>(std::ranges::count_if(gifts, needsSlot));
  return bag.FindEmptySlots(needed).size() == needed;
}

}  // namespace

bool CallActions(const QuestActions& actions, Player& player) {
  if (!HasRoomFor(actions, PlayerItems::Of(player).Inventory())) {
    GlobalEvents::CallWarning(Localize("InventoryIsFull"));
    return false;
  }
  return std::ranges::all_of(actions, [&](const auto& action) { return action->Invoke(player); });
}

std::vector<const ItemAsset*> Gifts(const QuestActions& actions) {
  std::vector<const ItemAsset*> gifts;
  for (const auto& action : actions) {
    if (const ItemAssetInfo* gift = action->Gift()) gifts.push_back(gift->Asset());
  }
  return gifts;
}

}  // namespace game
