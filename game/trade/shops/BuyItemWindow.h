// Windows in which the player buys a product of a shop.
#pragma once

#include <functional>

#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class AudioClip;
class Button;
class Image;
class Label;
class Slider;
}  // namespace engine

namespace game {

class IShop;
class IShopProduct;
class ItemTranslation;
class Player;
class ScalableItemWindow;

// Asks the player how many pieces to buy.
class ItemAmountWindow : public Window {
 public:
  using AmountAction = std::function<void(int)>;

  void Open(IShopProduct& product, Player& newBuyer, AmountAction onSelected);
  void Buy();

  static void Describe(engine::Description<ItemAmountWindow>& d);

 protected:
  void Awake() override;
  void OnClosed() override;

 private:
  int Amount() const;
  void OnSlid(double) { UpdateUI(); }
  void UpdateUI();

  engine::Ref<ItemTranslation> itemTranslation;
  engine::Ref<engine::Label> itemNameLabel;
  engine::Ref<engine::Label> desiredAmountLabel;
  engine::Ref<engine::Image> priceImage;
  engine::Ref<engine::Label> priceLabel;
  engine::Ref<engine::Slider> slider;
  engine::Ref<Player> buyer;
  engine::Ref<IShopProduct> shopProduct;
  AmountAction onAmountSelected;
};

// Describes a product and lets the player buy it.
class BuyItemWindow : public Window {
 public:
  void Open(Player& newBuyer, IShopProduct& newProduct, IShop& newShop);
  void Buy();

  static void Describe(engine::Description<BuyItemWindow>& d);

 private:
  void UpdateUI();
  // Buys a number of pieces of a FixedShopProduct.
  void BuySeveral(int amount);

  engine::Ref<ScalableItemWindow> itemWindow;
  // Asks for the number of pieces if a FixedShop sells a stackable product. Null if this window is
  // never used for such products.
  engine::Ref<ItemAmountWindow> itemAmountWindow;
  engine::Ref<engine::Label> PriceText;
  engine::Ref<engine::Button> BuyButton;
  engine::Ref<engine::Image> buttonIconImage;
  engine::Ref<engine::AudioClip> buySound;
  engine::Ref<Player> buyer;
  engine::Ref<IShop> shop;
  engine::Ref<IShopProduct> product;
};

}  // namespace game
