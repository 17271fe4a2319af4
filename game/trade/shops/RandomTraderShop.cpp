/*
 * Sells random unique gear for amounts of priceItemAsset, next to fixed special products. The
 * first access through Products rolls the whole list, for the class of the current player. After
 * that, purchases only take products out of it. An emptied list still counts as rolled, so a
 * seller who is sold out stays so.
 */
#include "game/trade/shops/RandomTraderShop.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/actors/Player.h"
#include "game/foundation/NumberReferences.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemInstance.h"
#include "game/loot/DropManager.h"
#include "game/loot/ItemPools.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(RandomTraderShop);

namespace {

// The amount of priceItemAsset before the random factor is applied. Any rarity other than Epic and
// Legendary gets the highest price.
int BasePrice(Rarity rarity) {
  switch (rarity) {
    case Rarity::Epic:
      return 45;
    case Rarity::Legendary:
      return 450;
    default:
      return 700;
  }
}

// Raises the item to the lowest level of the current location, but not above the player's own
// level.
void Raise(Item& item) {
  auto* growing = dynamic_cast<ILevelable*>(&item);
  const auto* places = LocationManager::Instance();
  const Location* here = places ? places->CurrentLocation() : nullptr;
  // Without a current location the limit is 0, so an item of level 0 or higher keeps its level.
  const int lowest = here ? here->Asset().Lvls().min : 0;
  if (growing && growing->Lvl() < lowest) {
    growing->SetLvl(std::min(lowest, Player::Current()->Lvl()));
  }
}

}  // namespace

// Leaves out products, so that each copy rolls its own. They are held by unique_ptr and couldn't
// be copied anyway. A new configuration field has to be added to this list, or copies will lose
// it.
RandomTraderShop::RandomTraderShop(const RandomTraderShop& other)
    : ShopOf(other),
      name(other.name),
      productAmount(other.productAmount),
      priceItemAsset(other.priceItemAsset),
      lvlReference(other.lvlReference),
      specialProducts(other.specialProducts),
      uniqueItemAssets(other.uniqueItemAssets) {}

void RandomTraderShop::Describe(engine::Description<RandomTraderShop>& d) {
  d.Base<Shop>()
      .Field("name", &RandomTraderShop::name)
      .Needed("productAmount", &RandomTraderShop::productAmount)
      .Needed("priceItemAsset", &RandomTraderShop::priceItemAsset)
      .Field("lvlReference", &RandomTraderShop::lvlReference)
      .Field("specialProducts", &RandomTraderShop::specialProducts)
      .Needed("uniqueItemAssets", &RandomTraderShop::uniqueItemAssets);
}

ShopProducts& RandomTraderShop::Products() {
  if (!products) RollProducts();
  return *products;
}

std::vector<IShopProduct*> RandomTraderShop::GetProducts() {
  std::vector<IShopProduct*> all;
  for (const auto& each : Products()) all.push_back(each.get());
  return all;
}

std::shared_ptr<Item> RandomTraderShop::Make(const ItemAsset& asset) const {
  return lvlReference ? DropManager::Make(asset, *lvlReference) : asset.GetItemInstance();
}

void RandomTraderShop::RollProducts() {
  products.emplace();
  for (const FixedShopProduct& each : specialProducts) {
    // Special products for other classes are dropped without a replacement. The rest don't count
    // towards productAmount and keep their configured prices.
    if (!ClassMethods::ClassPrediction(each.ItemBase())) continue;
    products->push_back(std::make_unique<ShopProduct>(Make(each.ItemBase()), each.ItemBasePrice()));
  }
  std::vector<Weightable<engine::Ref<ItemAsset>>> candidates;
  for (const auto& each :
       ClassMethods::Filter(Player::Current()->Class(), uniqueItemAssets->ItemBases())) {
    // Epic items weigh twice as much as others. Among one Epic and two Legendary candidates, the
    // Epic one is drawn half of the time.
    candidates.push_back({*each->Rarity() == Rarity::Epic ? 2.0f : 1.0f, each});
  }
  for (int i = 0; i < productAmount && !candidates.empty(); ++i) {
    const ItemAsset& chosen = *ChooseElement(candidates);
    const float factor = engine::SharedRandom().Range(1.0f, 1.75f);
    // A Legendary item with a factor of 1.5 costs 675. The factor is rolled per product, so equal
    // items can differ in price.
    const int price = ToInt(factor * static_cast<float>(BasePrice(*chosen.Rarity())));
    auto item = Make(chosen);
    // Has to follow Make, which may set the level from lvlReference.
    Raise(*item);
    products->push_back(
        std::make_unique<ShopProduct>(std::move(item), ItemAssetInfo(priceItemAsset, price)));
  }
}

bool RandomTraderShop::TryBuyProductT(Player& buyer, ShopProduct& product) {
  if (!TrySell(Products(), product, buyer)) return false;
  CallChanged();
  return true;
}

}  // namespace game
