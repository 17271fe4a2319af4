#include "game/trade/shops/Shop.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/ItemFiles.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/money/CurrencyItem.h"

namespace game {

ENGINE_CLASS(Shop);

namespace {

// Prices can only be in gold or crystals: any other currency counts as crystals.
ItemAssetInfo MoneyPrice(CurrencyType currency, int price) {
  const ItemFiles& files = *ItemFiles::Instance();
  return {currency == CurrencyType::Gold ? files.GoldItemBase : files.CrystalItemBase, price};
}

}  // namespace

ShopProduct::ShopProduct(std::shared_ptr<game::Item> ownItem, ItemAssetInfo price)
    : item(std::move(ownItem)), itemBasePrice(std::move(price)) {}

ShopProduct::ShopProduct(std::shared_ptr<game::Item> ownItem, CurrencyType currency, int price)
    : ShopProduct(std::move(ownItem), MoneyPrice(currency, price)) {}

const IItemTranslatable& ShopProduct::ItemTranslatable() const { return *item; }
const IItemInspectable& ShopProduct::ItemInspectable() const { return *item; }

bool TryTrade(Player& buyer, const std::shared_ptr<Item>& goods, const ItemAssetInfo& price) {
  ItemContainer& bag = PlayerItems::Of(buyer).Inventory();
  if (!bag.HasItem(price)) {
    GlobalEvents::CallWarning(Localize("NoMoney"));
    return false;
  }
  return bag.TryAddItem(goods) && bag.TryRemoveItem(price);
}

bool TrySell(ShopProducts& products, ShopProduct& product, Player& buyer) {
  auto place =
      std::ranges::find_if(products, [&](const auto& each) { return each.get() == &product; });
  if (place == products.end()) return false;
  // The shop's stock and the player's bag may be saved during the trade. Remove the item from the
  // stock first, so that it is never saved in both.
  auto sold = std::move(*place);
  place = products.erase(place);
  if (TryTrade(buyer, sold->Item(), sold->ItemBasePrice())) return true;
  products.insert(place, std::move(sold));
  return false;
}

}  // namespace game
