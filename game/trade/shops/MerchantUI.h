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

// A merchant takes whatever has a price for half of it, and gives it back for as much.
class MerchantUI : public engine::Component {
 public:
  // Asks first when something was put into the gear: it goes with it.
  void Sell();
  // Lets the player choose by kinds what to sell. Gear better than what is worn isn't among it.
  void MoveFilterItems();
  void OpenBuyBackWindow();

  // Of a whole stack. For odd prices they differ by one gold.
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
