#pragma once

#include <optional>

#include "game/trade/shops/FixedShop.h"

namespace game {

class IntReference;
class ItemBaseGroup;

// Unique gear for something rarer than gold. What there is stays until it is bought or the seller
// is gone, and is never saved.
class RandomTraderShop : public ShopOf<ShopProduct> {
 public:
  RandomTraderShop() = default;
  RandomTraderShop(const RandomTraderShop& other);

  std::shared_ptr<Shop> GetCopy() const override {
    return std::make_shared<RandomTraderShop>(*this);
  }
  const std::string& Name() const override { return name; }
  // What is always there comes first, as far as the player's class can use it.
  std::vector<IShopProduct*> GetProducts() override;
  bool TryBuyProductT(Player& buyer, ShopProduct& product) override;

  static void Describe(engine::Description<RandomTraderShop>& d);

 private:
  ShopProducts& Products();
  std::shared_ptr<Item> Make(const ItemAsset& asset) const;
  void RollProducts();

  std::string name = "UniqueItemsShop";
  int productAmount = 0;
  engine::Ref<ItemAsset> priceItemAsset;
  // Of which level all goods are, such as the player's; each of its own when there is none.
  engine::Ref<IntReference> lvlReference;
  std::vector<FixedShopProduct> specialProducts;
  engine::Ref<ItemBaseGroup> uniqueItemAssets;
  std::optional<ShopProducts> products;  // none before somebody asks
};

}  // namespace game
