// The base classes of shops. An NPC offers a Shop, and a ShopUI shows it:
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

// One product that a shop offers. A shop may destroy a product as soon as it is sold out, so refer
// to products by engine::Ref.
class IShopProduct : public engine::Tracked {
 public:
  virtual ~IShopProduct() = default;

  virtual const IItemTranslatable& ItemTranslatable() const = 0;
  virtual const IItemInspectable& ItemInspectable() const = 0;
  // The price of one piece. It can also be money: its asset is then the item that stands for the
  // currency.
  virtual const ItemAssetInfo& ItemBasePrice() const = 0;
};

class IShop {
 public:
  virtual ~IShop() = default;
  // Exchanges the product for its price, or changes nothing. Returns false and warns the player if
  // the price can't be paid or the bag is full.
  virtual bool TryBuyProduct(Player& buyer, IShopProduct& product) = 0;
};

class Shop : public engine::Asset, public IShop {
 public:
  Shop() = default;
  // The copy doesn't get the listeners of ChangedEvent.
  Shop(const Shop& other) : Asset(other) {}
  Shop& operator=(const Shop&) = delete;

  // Returns the shop object for one NPC. Some kinds of shops share their stock with the copy,
  // others give the copy a stock of its own.
  virtual std::shared_ptr<Shop> GetCopy() const = 0;

  // The localization key of the window's title.
  virtual const std::string& Name() const = 0;
  // In the order in which the window shows them.
  virtual std::vector<IShopProduct*> GetProducts() = 0;

  // Raised when the list of products has changed.
  engine::Event<> ChangedEvent;
  void CallChanged() { ChangedEvent(); }

  static void Describe(engine::Description<Shop>&) {}
};

// Base of shops that sell only one class of products.
template <class TProduct>
class ShopOf : public Shop {
 public:
  bool TryBuyProduct(Player& buyer, IShopProduct& product) override {
    auto* own = dynamic_cast<TProduct*>(&product);
    return own && TryBuyProductT(buyer, *own);
  }
  virtual bool TryBuyProductT(Player& buyer, TProduct& product) = 0;
};

// A product that is one existing item. The shop sells that item itself, not a copy, so only once.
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

// Puts the goods into the buyer's bag, and takes the price from the bag or the wallet. Returns
// false, changes nothing and warns the player if the price can't be paid or the bag is full.
bool TryTrade(Player& buyer, const std::shared_ptr<Item>& goods, const ItemAssetInfo& price);
// Sells a product of a shop in the same way, and removes it from the list of products.
bool TrySell(ShopProducts& products, ShopProduct& product, Player& buyer);

}  // namespace game
