/*
 * Takes the player from a shop product to a purchase. BuyItemWindow shows the product and its unit
 * price; its Buy either buys one piece at once or, for a stackable product of a FixedShop, opens
 * ItemAmountWindow with a callback to BuySeveral. The amount window doesn't know the shop: it
 * shows the total for the slider's value and passes the chosen amount to the callback. Open
 * supplies the product and the buyer, so it has to run before Buy.
 */
#include "game/trade/shops/BuyItemWindow.h"

#include <algorithm>
#include <limits>

#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/sound/AudioClip.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/items/ItemAsset.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/trade/shops/FixedShop.h"

namespace game {

ENGINE_CLASS(ItemAmountWindow);
ENGINE_CLASS(BuyItemWindow);

void ItemAmountWindow::Describe(engine::Description<ItemAmountWindow>& d) {
  d.Base<Window>()
      .Needed("itemTranslation", &ItemAmountWindow::itemTranslation)
      .Needed("itemNameLabel", &ItemAmountWindow::itemNameLabel)
      .Needed("desiredAmountLabel", &ItemAmountWindow::desiredAmountLabel)
      .Needed("priceImage", &ItemAmountWindow::priceImage)
      .Needed("priceLabel", &ItemAmountWindow::priceLabel)
      .Needed("slider", &ItemAmountWindow::slider)
      .Method("Buy", &ItemAmountWindow::Buy);
}

void ItemAmountWindow::Awake() {
  slider->SetWholeNumbers(true);
  slider->SetRange(1, 100);
  slider->Changed.Add(this, &ItemAmountWindow::OnSlid);
}

void ItemAmountWindow::Open(IShopProduct& product, Player& newBuyer, AmountAction onSelected) {
  buyer = &newBuyer;
  shopProduct = &product;
  onAmountSelected = std::move(onSelected);
  Window::Open();
  itemTranslation->SetTranslation(&product.ItemTranslatable());
  itemNameLabel->SetText(product.ItemInspectable().GetInspectableData(buyer.Get()).NameText);
  // The slider still has the value chosen for the previous product, so start again at 1. UpdateUI
  // then draws the labels for it.
  slider->SetValueSilently(1);
  UpdateUI();
}

int ItemAmountWindow::Amount() const { return ToInt(slider->Value()); }

void ItemAmountWindow::UpdateUI() {
  // The slider can report a change while no product is set, before the first Open or after
  // OnClosed.
  if (!shopProduct) return;
  const ItemAssetInfo& price = shopProduct->ItemBasePrice();
  desiredAmountLabel->SetText(Localize("Amount") + ": " + std::to_string(Amount()));
  priceImage->SetSprite(price.Asset()->Icon());
  // Multiply in 64 bits, because the total can exceed int: 100 pieces at 30,000,000 cost
  // 3,000,000,000. The label shows this full total, while HasItem takes an int and is asked for
  // 2,147,483,647 at most.
  const std::int64_t total = std::int64_t{price.Amount()} * Amount();
  constexpr engine::Color affordable{1, 0.914f, 0.659f}, tooDear{1, 0.49f, 0.42f};
  const auto needed = std::min<std::int64_t>(total, std::numeric_limits<int>::max());
  const bool canPay = buyer && PlayerItems::Of(*buyer).Inventory().HasItem(
                                   *price.Asset(), static_cast<int>(needed));
  priceLabel->SetText(NumberToStringWithSpaces(total));
  priceLabel->SetColor(canPay ? affordable : tooDear);
}

void ItemAmountWindow::Buy() {
  // Call a copy: if the action closes this window, OnClosed clears onAmountSelected, which would
  // destroy the function while it runs.
  if (const AmountAction action = onAmountSelected) action(Amount());
  Close();
}

void ItemAmountWindow::OnClosed() {
  shopProduct = nullptr;
  onAmountSelected = nullptr;
}

void BuyItemWindow::Describe(engine::Description<BuyItemWindow>& d) {
  d.Base<Window>()
      .Needed("itemWindow", &BuyItemWindow::itemWindow)
      .Field("itemAmountWindow", &BuyItemWindow::itemAmountWindow)
      .Needed("PriceText", &BuyItemWindow::PriceText)
      .Needed("BuyButton", &BuyItemWindow::BuyButton)
      .Needed("buttonIconImage", &BuyItemWindow::buttonIconImage)
      .Field("buySound", &BuyItemWindow::buySound)
      .Method("Buy", &BuyItemWindow::Buy);
}

void BuyItemWindow::Open(Player& newBuyer, IShopProduct& newProduct, IShop& newShop) {
  buyer = &newBuyer;
  product = &newProduct;
  shop = &newShop;
  // Buy disables the button, so each opening has to enable it again.
  BuyButton->SetInteractable(true);
  Window::Open();
  UpdateUI();
}

void BuyItemWindow::UpdateUI() {
  itemWindow->SetTranslation(product->ItemInspectable(), buyer.Get());
  const ItemAssetInfo& price = product->ItemBasePrice();
  buttonIconImage->SetSprite(price.Asset()->Icon());
  PriceText->SetText(NumberToStringWithSpaces(price.Amount()));
}

void BuyItemWindow::Buy() {
  // The product is gone if the shop has changed its stock while this window was open.
  if (!product || !shop || !buyer) return Close();
  auto* stacked = dynamic_cast<FixedShopProduct*>(product.Get());
  if (stacked && stacked->ItemBase().Stackable() && dynamic_cast<FixedShop*>(shop.Get())) {
    // Nothing is bought yet. This window stays open until BuySeveral succeeds.
    return itemAmountWindow->Open(*product, *buyer, [this](int amount) { BuySeveral(amount); });
  }
  if (shop->TryBuyProduct(*buyer, *product)) AudioManager::Play(buySound);
  // Also runs after a refused purchase: the window closes either way, but without the sound if
  // nothing was bought.
  BuyButton->SetInteractable(false);
  Close();
}

// Runs as the callback of the amount window. The shop and the product are tested again because
// they may have gone while the player chose an amount; a cast of null gives null. If the purchase
// fails, this window stays open, while the amount window closes itself in its own Buy.
void BuyItemWindow::BuySeveral(int amount) {
  auto* fixedShop = dynamic_cast<FixedShop*>(shop.Get());
  auto* own = dynamic_cast<FixedShopProduct*>(product.Get());
  if (!fixedShop || !own || !fixedShop->TryBuyProduct(*buyer, *own, amount)) return;
  AudioManager::Play(buySound);
  Close();
}

}  // namespace game
