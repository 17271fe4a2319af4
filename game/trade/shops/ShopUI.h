#pragma once

#include <functional>

#include "engine/content/Template.h"
#include "game/foundation/collections/AutoIncreasedList.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class CanvasGroup;
class Image;
class Label;
class RectTransform;
struct Color;
}  // namespace engine

namespace game {

class BuyItemWindow;
class CurrencyItemPanel;
class IShopProduct;
class ItemContainer;
class ItemTranslation;
class Shop;
enum class CurrencyType : int;

// One product with its price. Dimmed if the player can't pay for it.
class ShopSlotUI : public engine::Component {
 public:
  void SetProduct(IShopProduct& product, std::function<void()> onClick);
  void UpdateUI();
  void Resset();
  void OnClick();

  static void Describe(engine::Description<ShopSlotUI>& d);

 private:
  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<engine::CanvasGroup> group;
  engine::Ref<engine::Image> priceImage;
  engine::Ref<engine::Label> priceText;
  engine::Ref<IShopProduct> shopProduct;
  std::function<void()> onClickAction;
};

// The window of a shop: shows the products, and how much the player has of the items that serve as
// payment.
class ShopUI : public Window {
 public:
  void Open(Shop& newShop);
  void OpenBuyWindow(IShopProduct& product);

  static void Describe(engine::Description<ShopUI>& d);

 protected:
  void LateUpdate() override;
  void OnClosed() override;

 private:
  // Marks the window to be redrawn once with the next LateUpdate, however much changes until then.
  void SetDirty() { dirty = true; }
  void OnPaid(CurrencyType, int) { SetDirty(); }
  void UpdateUI();
  void ShowOwned();
  ShopSlotUI* CreateSlot();

  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::RectTransform> contentTransform;
  engine::Ref<BuyItemWindow> buyItemWindow;
  // Shows how much the player has of the items that serve as payment. Leaves out money.
  engine::Ref<CurrencyItemPanel> ownedPanel;
  engine::TemplateOf<ShopSlotUI> slotTemplate;
  AutoIncreasedList<ShopSlotUI*> slotUIs{[this] { return CreateSlot(); }};
  engine::Ref<Shop> shop;
  engine::Ref<ItemContainer> bag;  // the player's bag, from which products are paid
  bool dirty = false;
};

}  // namespace game
