#pragma once

#include <optional>

#include "game/trade/shops/FixedShop.h"

namespace game {

class IntReference;
class ItemBaseGroup;

// A shop that sells random unique gear. The player pays with a special item, not with money. The
// products are rolled once for each seller and don't change until they are bought. They are never
// saved.
class RandomTraderShop : public ShopOf<ShopProduct> {
 public:
  RandomTraderShop() = default;
  RandomTraderShop(const RandomTraderShop& other);

  std::shared_ptr<Shop> GetCopy() const override {
    return std::make_shared<RandomTraderShop>(*this);
  }
  const std::string& Name() const override { return name; }
  // The specialProducts that the player's class can use come first.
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
  // Refers to the level that all goods get, for example the player's level. If this is null, each
  // item keeps the level of its asset.
  engine::Ref<IntReference> lvlReference;
  std::vector<FixedShopProduct> specialProducts;
  engine::Ref<ItemBaseGroup> uniqueItemAssets;
  std::optional<ShopProducts> products;  // empty until the products are needed for the first time
};

}  // namespace game
