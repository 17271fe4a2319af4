// What somebody sells. People offer a Shop, and ShopUI shows it:
//
//   UserInterface::GetWindow<ShopUI>()->Open(*shop);
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/object/Event.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class Item;
class Player;

// One thing on offer. Gone, for whoever refers to it, as soon as it is sold out.
class IShopProduct : public engine::Tracked {
 public:
  virtual ~IShopProduct() = default;

  virtual const IItemTranslatable& ItemTranslatable() const = 0;
  virtual const IItemInspectable& ItemInspectable() const = 0;
  // Of one piece. Money is written as the item that stands for it.
  virtual const ItemAssetInfo& ItemBasePrice() const = 0;
};

class IShop {
 public:
  virtual ~IShop() = default;
  // Goods and payment change hands together, or not at all. Tells the buyer what is in the way.
  virtual bool TryBuyProduct(Player& buyer, IShopProduct& product) = 0;
};

class Shop : public engine::Asset, public IShop {
 public:
  Shop() = default;
  // Has its own goods and its own visitors.
  Shop(const Shop& other) : Asset(other) {}
  Shop& operator=(const Shop&) = delete;

  // For a seller with a stock of their own. It lives as long as somebody holds it.
  virtual std::shared_ptr<Shop> GetCopy() const = 0;

  // The key of the window's title.
  virtual const std::string& Name() const = 0;
  // In the order in which they are shown.
  virtual std::vector<IShopProduct*> GetProducts() = 0;

  // There are other products now.
  engine::Event<> ChangedEvent;
  void CallChanged() { ChangedEvent(); }

  static void Describe(engine::Description<Shop>&) {}
};

// Base of shops with one kind of products.
template <class TProduct>
class ShopOf : public Shop {
 public:
  bool TryBuyProduct(Player& buyer, IShopProduct& product) override {
    auto* own = dynamic_cast<TProduct*>(&product);
    return own && TryBuyProductT(buyer, *own);
  }
  virtual bool TryBuyProductT(Player& buyer, TProduct& product) = 0;
};

// A thing that is there once, and is sold as it is.
class ShopProduct : public IShopProduct {
 public:
  ShopProduct(std::shared_ptr<game::Item> ownItem, ItemAssetInfo price);
  ShopProduct(std::shared_ptr<game::Item> ownItem, CurrencyType currency, int price);

  const std::shared_ptr<game::Item>& Item() const { return item; }
  const IItemTranslatable& ItemTranslatable() const override;
  const IItemInspectable& ItemInspectable() const override;
  const ItemAssetInfo& ItemBasePrice() const override { return itemBasePrice; }

 private:
  std::shared_ptr<game::Item> item;
  ItemAssetInfo itemBasePrice;
};

using ShopProducts = std::vector<std::unique_ptr<ShopProduct>>;

// Puts the goods into the buyer's bag and takes the price out of it. False, with nothing changed
// and a word to the player, when there is too little of one or no room for the other.
bool TryTrade(Player& buyer, const std::shared_ptr<Item>& goods, const ItemAssetInfo& price);
// The same with a product that then leaves the shop.
bool TrySell(ShopProducts& products, ShopProduct& product, Player& buyer);

}  // namespace game
