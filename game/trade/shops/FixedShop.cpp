/*
 * Sells copies of a fixed list of products, which can include those of an inherited shop. Each
 * product makes one sample item when it is first needed; the windows display it, and TryBuyProduct
 * clones it for the buyer. TryBuyProduct works out the goods and the price, and leaves the
 * exchange to TryTrade.
 */
#include "game/trade/shops/FixedShop.h"

#include <limits>

#include "engine/content/Describe.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

ENGINE_CLASS(FixedShop);

void FixedShopProduct::Describe(engine::Description<FixedShopProduct>& d) {
  d.Needed("itemBase", &FixedShopProduct::itemBase)
      .Field("itemBasePrice", &FixedShopProduct::itemBasePrice);
}

const ItemInstance& FixedShopProduct::Sample() const {
  if (!cachedItem) cachedItem = itemBase->GetItemInstance();
  return *cachedItem;
}

const IItemTranslatable& FixedShopProduct::ItemTranslatable() const { return Sample(); }
const IItemInspectable& FixedShopProduct::ItemInspectable() const { return Sample(); }

void FixedShop::Describe(engine::Description<FixedShop>& d) {
  d.Base<Shop>()
      .Needed("name", &FixedShop::name)
      .Field("inherited", &FixedShop::inherited)
      .Field("inheritedShop", &FixedShop::inheritedShop)
      .Field("products", &FixedShop::products);
}

// The pointers lead into the products vectors of this shop and the shops it inherits from, so they
// are valid only while those vectors don't change. An inherited shop may inherit in turn; the
// chain has to end, or this call would never return.
std::vector<IShopProduct*> FixedShop::GetProducts() {
  std::vector<IShopProduct*> all;
  if (inherited && inheritedShop) all = inheritedShop->GetProducts();
  for (FixedShopProduct& each : products) all.push_back(&each);
  return all;
}

bool FixedShop::TryBuyProduct(Player& buyer, FixedShopProduct& product, int desiredAmount) {
  // Products of an inherited shop count as this shop's own, because GetProducts includes them.
  if (desiredAmount < 1 || !Contains(GetProducts(), &product)) return false;
  // Goods that don't stack are sold singly, whatever amount was asked for.
  const int amount = product.ItemBase().Stackable() ? desiredAmount : 1;
  const ItemAssetInfo& each = product.ItemBasePrice();
  // For example, 3 pieces at 5 cost 15. The product is 64 bits wide so that it is still exact when
  // it is limited below.
  const std::int64_t total = std::int64_t{each.Amount()} * amount;
  // Limit the price to the range of int: nobody can own more than that.
  const ItemAssetInfo price(each.itemBase, static_cast<int>(std::min<std::int64_t>(
                                               total, std::numeric_limits<int>::max())));
  const auto goods = std::static_pointer_cast<ItemInstance>(product.Sample().Clone());
  goods->SetAmount(amount);
  return TryTrade(buyer, goods, price);
}

}  // namespace game
