/*
 * Fills a shop with random goods that the player can use, and replaces them once updateFrequency
 * has passed. GetProducts drives this: its first call reads the time of the last restocking, then
 * either rolls new goods or loads the saved ones. A purchase fails until that has happened. The
 * file, the goods and the time live in stock, so a change made through one copy of the shop
 * reaches the others.
 */
#include "game/trade/shops/RandomShop.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "game/characters/actors/Player.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Dates.h"
#include "game/foundation/Numbers.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemInstance.h"
#include "game/loot/ItemPools.h"

namespace game {

ENGINE_CLASS(RandomShop);

namespace {

std::shared_ptr<Item> PickFor(const Player& player, const ItemBaseGroup* pool) {
  if (!pool) return nullptr;
  const auto usable = ClassMethods::Filter(player.Class(), pool->ItemBases());
  if (usable.empty()) return nullptr;
  const int picked = engine::SharedRandom().Range(0, static_cast<int>(usable.size()));
  auto item = usable[static_cast<std::size_t>(picked)]->GetItemInstance();
  if (auto* growing = dynamic_cast<ILevelable*>(item.get())) growing->SetLvl(player.Lvl());
  return item;
}

}  // namespace

void RandomShop::LevelItemGroup::Describe(engine::Description<LevelItemGroup>& d) {
  d.Field("Chance", &LevelItemGroup::Chance).Needed("levelAssets", &LevelItemGroup::levelAssets);
}

void RandomShop::Describe(engine::Description<RandomShop>& d) {
  d.Base<Shop>()
      .Needed("id", &RandomShop::id)
      .Needed("name", &RandomShop::name)
      .Needed("productsAmount", &RandomShop::productsAmount)
      .Field("currencyType", &RandomShop::currencyType)
      .Field("markupPer", &RandomShop::markupPer)
      .Field("updateFrequency", &RandomShop::updateFrequency)
      .Field("possibleDrops", &RandomShop::possibleDrops)
      .Field("levelItemGroups", &RandomShop::levelItemGroups);
}

// Searches from the highest key down. With keys 1, 10 and 20, level 15 skips 20 and gets the group
// of 10. A level below the lowest key gets the first group.
const ItemBaseGroup* RandomShop::LevelItemGroup::SelectGroup(int lvl) const {
  for (auto pair = levelAssets.rbegin(); pair != levelAssets.rend(); ++pair) {
    if (pair->key <= lvl) return pair->value.Get();
  }
  return levelAssets.empty() ? nullptr : levelAssets.front().value.Get();
}

std::vector<IShopProduct*> RandomShop::GetProducts() {
  const bool isFirst = !stock->file;
  if (isFirst) stock->lastUpdated = SaveSystem::LoadTime(id + "LastUpdated");
  if (HavePassed(updateFrequency, stock->lastUpdated)) {
    Restock();
  } else if (isFirst) {
    OpenFile();
    AddProducts(stock->file->Load());
  }
  std::vector<IShopProduct*> all;
  for (const auto& each : stock->products) all.push_back(each.get());
  return all;
}

void RandomShop::OpenFile() {
  // The file is part of the Stock, so capturing a shared_ptr would make the Stock own itself and
  // never be freed. Capturing this would be wrong too, because the Stock can outlive the shop
  // object that opened the file.
  stock->file.emplace(id, [own = stock.get()] {
    SavedItemList::Items items;
    for (const auto& each : own->products) items.push_back(each->Item());
    return items;
  });
}

void RandomShop::Restock() {
  stock->lastUpdated = CurrentTime();
  SaveSystem::SaveTime(stock->lastUpdated, id + "LastUpdated");
  stock->products.clear();
  OpenFile();
  AddProducts(GetRandomItems(productsAmount, *Player::Current()));
  stock->file->SetDirty();
}

int RandomShop::GetProductPrice(const Item& item) const {
  // A markupPer of 25 turns a price of 80 into 100.
  return ToInt((1 + static_cast<float>(markupPer) / 100) *
               static_cast<float>(item.GetPrice(currencyType)));
}

// Null items are skipped, so the shop can have fewer goods than productsAmount. Loaded goods get
// their prices from the current markup.
void RandomShop::AddProducts(const SavedItemList::Items& items) {
  for (const auto& item : items) {
    // An item without a price in this shop's currency would be free, so leave it out.
    if (!item || GetProductPrice(*item) <= 0) continue;
    stock->products.push_back(
        std::make_unique<ShopProduct>(item, currencyType, GetProductPrice(*item)));
  }
}

SavedItemList::Items RandomShop::GetRandomItems(int length, const Player& player) const {
  SavedItemList::Items items;
  for (int i = 0; i < length; ++i) items.push_back(GetRandomItem(player));
  return items;
}

// Chances are weights and needn't add up to 1. With two level groups of chance 1 and one drop of
// chance 2, the total is 4. A roll of 2.5 passes both groups, leaving 0.5, and picks the drop.
std::shared_ptr<Item> RandomShop::GetRandomItem(const Player& player) const {
  float total = 0;
  for (const auto& each : levelItemGroups) total += each.Chance;
  for (const auto& each : possibleDrops) total += each.chance;
  float roll = engine::SharedRandom().Range(0.0f, total);
  for (const auto& each : levelItemGroups) {
    if (roll <= each.Chance) return PickFor(player, each.SelectGroup(player.Lvl()));
    roll -= each.Chance;
  }
  for (const auto& each : possibleDrops) {
    if (roll <= each.chance) return PickFor(player, each.element.Get());
    roll -= each.chance;
  }
  return nullptr;
}

bool RandomShop::TryBuyProductT(Player& buyer, ShopProduct& product) {
  if (!stock->file) return false;
  // Comes before the trade, because the bag may be saved during it. The stock must then be due for
  // saving as well, or the sold item could remain in its file.
  stock->file->SetDirty();
  if (!TrySell(stock->products, product, buyer)) return false;
  CallChanged();
  return true;
}

}  // namespace game
