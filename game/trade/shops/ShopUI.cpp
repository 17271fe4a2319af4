/*
 * Shows the products of a shop as a list of slots and opens the purchase window for the one that
 * is clicked. Open connects the window to the shop, the player's bag and the wallet. Their events
 * only set a flag, and LateUpdate then rebuilds the slots and the panel of owned items. OnClosed
 * undoes the connections.
 */
#include "game/trade/shops/ShopUI.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemAsset.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/money/CurrencyItem.h"
#include "game/items/screens/CurrencyItemPanel.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/trade/shops/BuyItemWindow.h"
#include "game/trade/shops/Shop.h"

namespace game {

ENGINE_CLASS(ShopSlotUI);
ENGINE_CLASS(ShopUI);

namespace {

constexpr engine::Color affordable{0.96f, 0.82f, 0.48f};
constexpr engine::Color tooDear{1, 0.49f, 0.42f};
constexpr float dimmed = 0.45f;

}  // namespace

void ShopSlotUI::Describe(engine::Description<ShopSlotUI>& d) {
  d.Needed("itemTranslation", &ShopSlotUI::itemTranslation)
      .Needed("group", &ShopSlotUI::group)
      .Needed("priceImage", &ShopSlotUI::priceImage)
      .Needed("priceText", &ShopSlotUI::priceText)
      .Method("OnClick", &ShopSlotUI::OnClick);
}

void ShopSlotUI::SetProduct(IShopProduct& product, std::function<void()> onClick) {
  shopProduct = &product;
  onClickAction = std::move(onClick);
  UpdateUI();
}

// Needs a product, so it mustn't be called after Resset. Whether the player can pay is checked
// only here, which is why the window has to redraw when the bag or the wallet changes.
void ShopSlotUI::UpdateUI() {
  const ItemAssetInfo& price = shopProduct->ItemBasePrice();
  const bool canPay = PlayerItems::Of(*Player::Current()).Inventory().HasItem(price);
  itemTranslation->SetTranslation(&shopProduct->ItemTranslatable());
  priceImage->SetSprite(price.Asset()->Icon());
  priceText->SetText(NumberToStringWithSpaces(price.Amount()));
  priceText->SetColor(canPay ? affordable : tooDear);
  group->SetAlpha(canPay ? 1 : dimmed);
}

void ShopSlotUI::Resset() {
  shopProduct = nullptr;
  onClickAction = nullptr;
  itemTranslation->Clear();
}

void ShopSlotUI::OnClick() {
  if (onClickAction) onClickAction();
}

void ShopUI::Describe(engine::Description<ShopUI>& d) {
  d.Base<Window>()
      .Needed("nameText", &ShopUI::nameText)
      .Needed("contentTransform", &ShopUI::contentTransform)
      .Needed("buyItemWindow", &ShopUI::buyItemWindow)
      .Needed("ownedPanel", &ShopUI::ownedPanel)
      .Needed("slotTemplate", &ShopUI::slotTemplate);
}

void ShopUI::Open(Shop& newShop) {
  shop = &newShop;
  shop->ChangedEvent.Add(this, &ShopUI::SetDirty);
  bag = &PlayerItems::Of(*Player::Current()).Inventory();
  bag->ChangedEvent.Add(this, &ShopUI::SetDirty);
  // Money is kept in the wallet, which reports changes through an event of its own.
  bag->Wallet().CurrencyChangedEvent.Add(this, &ShopUI::OnPaid);
  nameText->SetText(Localize(shop->Name()));
  UpdateUI();
  // Undoes any shift of the list that is left from the last time the window was open.
  contentTransform->SetAnchoredPosition({0, 0});
  Window::Open();
}

void ShopUI::LateUpdate() {
  // The flag can still be set after the window was closed, when there is no shop to draw.
  if (dirty && shop) UpdateUI();
}

void ShopUI::UpdateUI() {
  // Cleared first, so that a change reported during the redraw leads to another one instead of
  // getting lost.
  dirty = false;
  slotUIs.Show(shop->GetProducts(), [this](ShopSlotUI& slot, IShopProduct* product) {
    // The slot keeps this action until it gets another product or is reset, and the product may be
    // destroyed before that. The Ref is then null and the click does nothing, where a plain
    // pointer would dangle.
    slot.SetProduct(*product, [this, product = engine::Ref(product)] {
      if (product) OpenBuyWindow(*product);
    });
  });
  ShowOwned();
}

void ShopUI::ShowOwned() {
  std::vector<engine::Ref<const ItemAsset>> wanted;
  for (const IShopProduct* product : shop->GetProducts()) {
    const engine::Ref<const ItemAsset> price = product->ItemBasePrice().Asset();
    const bool isMoney = dynamic_cast<const CurrencyItemBase*>(price.Get()) != nullptr;
    // Compares the assets, not the amounts. If two products cost 3 and 5 of the same item, that
    // item is listed once.
    if (!isMoney && !Contains(wanted, price)) wanted.push_back(price);
  }
  ownedPanel->Translate(wanted, *bag);
}

ShopSlotUI* ShopUI::CreateSlot() { return &slotTemplate.Create(&contentTransform->Object()); }

void ShopUI::OpenBuyWindow(IShopProduct& product) {
  buyItemWindow->Open(*Player::Current(), product, *shop);
}

void ShopUI::OnClosed() {
  // Has to happen before the references are cleared below. Every listener that Open adds needs its
  // counterpart here. The shop or the bag may be gone by now, hence the checks.
  if (shop) shop->ChangedEvent.Remove(this, &ShopUI::SetDirty);
  if (bag) {
    bag->ChangedEvent.Remove(this, &ShopUI::SetDirty);
    bag->Wallet().CurrencyChangedEvent.Remove(this, &ShopUI::OnPaid);
  }
  shop = nullptr;
  bag = nullptr;
  // Lets go of the products and click actions, so that no slot refers to the closed shop.
  for (ShopSlotUI* slot : slotUIs) slot->Resset();
}

}  // namespace game
