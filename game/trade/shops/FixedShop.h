#pragma once

#include "game/trade/shops/Shop.h"

namespace game {

// A product that never sells out. Each sold item is a copy of the sample that the window shows.
class FixedShopProduct : public IShopProduct {
 public:
  const ItemAsset& ItemBase() const { return *itemBase; }
  const IItemTranslatable& ItemTranslatable() const override;
  const IItemInspectable& ItemInspectable() const override;
  const ItemAssetInfo& ItemBasePrice() const override { return itemBasePrice; }
  const ItemInstance& Sample() const;

  static void Describe(engine::Description<FixedShopProduct>& d);

 private:
  engine::Ref<ItemAsset> itemBase;
  ItemAssetInfo itemBasePrice;
  mutable std::shared_ptr<ItemInstance> cachedItem;
};

// A shop that always has the same goods at the same prices. For stackable goods the player can
// choose the amount.
class FixedShop : public ShopOf<FixedShopProduct> {
 public:
  std::shared_ptr<Shop> GetCopy() const override { return std::make_shared<FixedShop>(*this); }
  const std::string& Name() const override { return name; }
  // The products of inheritedShop come first.
  std::vector<IShopProduct*> GetProducts() override;

  using ShopOf::TryBuyProduct;
  bool TryBuyProduct(Player& buyer, FixedShopProduct& product, int desiredAmount);
  bool TryBuyProductT(Player& buyer, FixedShopProduct& product) override {
    return TryBuyProduct(buyer, product, 1);
  }

  static void Describe(engine::Description<FixedShop>& d);

 private:
  std::string name;
  bool inherited = false;
  engine::Ref<FixedShop> inheritedShop;
  std::vector<FixedShopProduct> products;
};

}  // namespace game
