#pragma once

#include <cstdint>
#include <optional>

#include "game/foundation/Chanceable.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/items/containers/SavedItemList.h"
#include "game/trade/shops/Shop.h"

namespace game {

class ItemBaseGroup;

// A shop that replaces its goods at regular intervals. Time in which the game isn't running counts,
// too. The new goods fit the level and class of the hero who visits the shop next. All heroes share
// one stock, which is saved.
class RandomShop : public ShopOf<ShopProduct> {
 public:
  // The copy shares this shop's stock.
  std::shared_ptr<Shop> GetCopy() const override { return std::make_shared<RandomShop>(*this); }
  const std::string& Name() const override { return name; }
  std::vector<IShopProduct*> GetProducts() override;
  bool TryBuyProductT(Player& buyer, ShopProduct& product) override;
  // The item's price in this shop, in the shop's currency.
  int GetProductPrice(const Item& item) const;

  static void Describe(engine::Description<RandomShop>& d);

 private:
  // Several item groups for different levels. The player's level selects one of them.
  struct LevelItemGroup {
    float Chance = 1;
    // Each key is the lowest level at which its group is used. The lowest key comes first.
    SerializablePairs<int, engine::Ref<ItemBaseGroup>> levelAssets;

    const ItemBaseGroup* SelectGroup(int lvl) const;
    static void Describe(engine::Description<LevelItemGroup>& d);
  };

  struct Stock {
    // Empty until a player first visits the shop in this run of the game.
    std::optional<SavedItemList> file;
    ShopProducts products;
    std::int64_t lastUpdated = 0;
  };

  void OpenFile();
  void Restock();
  void AddProducts(const SavedItemList::Items& items);
  SavedItemList::Items GetRandomItems(int length, const Player& player) const;
  // Null when the randomly chosen group has nothing that this player can use.
  std::shared_ptr<Item> GetRandomItem(const Player& player) const;

  std::string id;  // the key under which the stock is saved
  std::string name;
  int productsAmount = 0;
  game::CurrencyType currencyType{};
  int markupPer = 0;  // in percent, added to the items' value
  // How long goods stay, in units of CurrentTime(), which are a little shorter than a second.
  int updateFrequency = 60;
  std::vector<Chanceable<engine::Ref<ItemBaseGroup>>> possibleDrops;
  std::vector<LevelItemGroup> levelItemGroups;
  std::shared_ptr<Stock> stock = std::make_shared<Stock>();
};

}  // namespace game
