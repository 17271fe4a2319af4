/*
 * Trades unique gear for a currency. UniqueExchangePanel receives this object as its exchanger;
 * CanBeExchanged sets the price of a single item, and TryExchange applies the same check to a
 * whole list, so the price offered and the price paid agree.
 */
#include "game/people/services/UniqueExchanger.h"

#include <algorithm>
#include <iterator>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/Localization.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemAsset.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/EquipmentItem.h"
#include "game/trade/benches/UniqueExchangePanel.h"
#include "game/trade/recipes/Ingredients.h"
#include "game/ui/character/CharCanvasManager.h"

namespace game {

ENGINE_CLASS(UniqueExchanger);

namespace {

// Never returns less than 1, so TryExchange can take a sum of 0 to mean that no item was accepted.
int Payout(Rarity rarity) {
  switch (rarity) {
    case Rarity::Epic:
      return 5;
    case Rarity::Legendary:
    case Rarity::Mythical:
      return 50;
    default:
      return 1;
  }
}

}  // namespace

void UniqueExchanger::Describe(engine::Description<UniqueExchanger>& d) {
  d.Field("intecationName", &UniqueExchanger::intecationName)
      .Field("icon", &UniqueExchanger::icon)
      .Needed("currencyAsset", &UniqueExchanger::currencyAsset)
      .Field("excludedAssets", &UniqueExchanger::excludedAssets);
}

IInteractable::Data UniqueExchanger::InteractableData() const {
  return {Localize(intecationName), {1, 1, 1}, icon};
}

void UniqueExchanger::Interact(Player&) {
  CharCanvasManager::Instance()
      ->OpenPanel<UniqueExchangePanel>("UniqueExchangePanel")
      .SetExchanger(*this);
}

bool UniqueExchanger::IsExcluded(const Item& item) const {
  auto* instance = dynamic_cast<const ItemInstance*>(&item);
  // Compares assets, so one entry excludes all items made from it. An item that isn't an
  // ItemInstance is never excluded.
  return instance && Contains(excludedAssets, engine::Ref(&instance->ItemAsset()));
}

bool UniqueExchanger::CanBeExchanged(const Item& item, ItemAssetInfo& price) const {
  // Cleared first, so a refused item doesn't leave the caller with an old price.
  price = {};
  auto* gear = dynamic_cast<const EquipmentItem*>(&item);
  if (!gear || *gear->Subrarity() != Subrarity::Unique || IsExcluded(item)) return false;
  price = ItemAssetInfo(currencyAsset, Payout(*gear->Rarity()));
  return true;
}

void UniqueExchanger::TryExchange(Player& player, const std::vector<std::shared_ptr<Item>>& items) {
  int sum = 0;
  std::vector<std::shared_ptr<Item>> given;
  for (const auto& item : items) {
    ItemAssetInfo price;
    // Unsuitable items are skipped and stay untouched. An epic and a legendary item in one list
    // give 5 + 50 = 55.
    if (!CanBeExchanged(*item, price)) continue;
    sum += price.Amount();
    // Has to happen before Destroy, while the gear still holds its gems and cards.
    std::ranges::move(TakeOutAllOf(*item), std::back_inserter(given));
    item->Destroy();
  }
  if (sum == 0) return;
  // The whole payment is one item with the summed amount, not one for each piece of gear.
  given.push_back(ItemAssetInfo(currencyAsset, sum).GetItemInstance());
  PlayerItems::Of(player).Inventory().ForceAddItems(given);
}

}  // namespace game
