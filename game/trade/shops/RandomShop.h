#pragma once

#include <cstdint>
#include <optional>

#include "game/foundation/Chanceable.h"
#include "game/foundation/collections/SerializablePair.h"
#include "game/items/containers/SavedItemList.h"
#include "game/trade/shops/Shop.h"

namespace game {

class ItemBaseGroup;

// Has other goods every so often, of the level and for the class of whoever comes by first. There
// is one stock for all characters, and it is kept until then, also when the game isn't running.
class RandomShop : public ShopOf<ShopProduct> {
 public:
  // Sells from the same stock.
  std::shared_ptr<Shop> GetCopy() const override { return std::make_shared<RandomShop>(*this); }
  const std::string& Name() const override { return name; }
  std::vector<IShopProduct*> GetProducts() override;
  bool TryBuyProductT(Player& buyer, ShopProduct& product) override;
  // What it would ask for it, in its currency.
  int GetProductPrice(const Item& item) const;

  static void Describe(engine::Description<RandomShop>& d);

 private:
  // A kind of goods that changes as the player grows.
  struct LevelItemGroup {
    float Chance = 1;
    // From which level on, the lowest first.
    SerializablePairs<int, engine::Ref<ItemBaseGroup>> levelAssets;

    const ItemBaseGroup* SelectGroup(int lvl) const;
    static void Describe(engine::Description<LevelItemGroup>& d);
  };

  struct Stock {
    std::optional<SavedItemList> file;  // none before the run's first visit
    ShopProducts products;
    std::int64_t lastUpdated = 0;
  };

  void OpenFile();
  void Restock();
  void AddProducts(const SavedItemList::Items& items);
  SavedItemList::Items GetRandomItems(int length, const Player& player) const;
  // Null when the dice fall on nothing that this player could use.
  std::shared_ptr<Item> GetRandomItem(const Player& player) const;

  std::string id;  // under which the stock is saved
  std::string name;
  int productsAmount = 0;
  game::CurrencyType currencyType{};
  int markupPer = 0;  // on what the items are worth
  // In units of CurrentTime.
  int updateFrequency = 60;
  std::vector<Chanceable<engine::Ref<ItemBaseGroup>>> possibleDrops;
  std::vector<LevelItemGroup> levelItemGroups;
  std::shared_ptr<Stock> stock = std::make_shared<Stock>();
};

}  // namespace game
