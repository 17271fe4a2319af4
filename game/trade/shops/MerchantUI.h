#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/trade/shops/SoldItemContainer.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace game {

class FilterWindow;
class Hopper;
class ItemSelectorWindow;

// The window of a merchant. The merchant pays half of an item's price, and sells the item back for
// the same amount. Items without a price can't be sold.
class MerchantUI : public engine::Component {
 public:
  // Sells all items in the hopper. If gems or cards are inserted in one of the items, asks the
  // player first, because they are sold along with it.
  void Sell();
  // Lets the player choose items to sell by their kinds. Leaves out gear that is better than what
  // the hero wears.
  void MoveFilterItems();
  void OpenBuyBackWindow();

  // GetSellingPrice returns what the merchant pays for the whole stack. GetBuyBackPrice returns
  // what the player pays to get the stack back. Both are half of the stack's price. If that price
  // is odd, the merchant pays one gold more than the player has to pay back.
  static int GetSellingPrice(const Item& item);
  static int GetBuyBackPrice(const Item& item);

  static void Describe(engine::Description<MerchantUI>& d);

 protected:
  void Awake() override;
  void LateUpdate() override;

 private:
  void SellAll();
  void SetDirty() { dirty = true; }
  void UpdatePrices();
  void UpdateBuybackButton();
  void BuyBack(const std::shared_ptr<Item>& item);
  int GetGeneralPrice() const;

  engine::Ref<Hopper> hopper;
  engine::Ref<FilterWindow> filterWindow;
  engine::Ref<ItemSelectorWindow> itemSelectorWindow;
  engine::Ref<engine::Button> sellButton;
  engine::Ref<engine::Button> buybackButton;
  engine::Ref<engine::Label> generalPriceText;
  SoldItemContainer soldItemContainer{120};
  bool dirty = true;
};

}  // namespace game
