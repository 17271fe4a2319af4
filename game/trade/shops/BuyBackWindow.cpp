/*
 * Shows sold items as tiles and returns them to the player's bag for gold. Selecting a tile opens
 * the item window, whose buy action calls BuyItemBack; a purchase takes the item off soldItems and
 * redraws the tiles. Open has to come first, because it sets the itemContainer that BuyItemBack
 * pays from and adds to.
 */
#include "game/trade/shops/BuyBackWindow.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/ItemWindows.h"
#include "game/trade/shops/MerchantUI.h"

namespace game {

ENGINE_CLASS(BuyBackWindow);

void BuyBackWindow::Describe(engine::Description<BuyBackWindow>& d) {
  d.Base<Window>()
      .Needed("translationsParent", &BuyBackWindow::translationsParent)
      .Needed("translationTemplate", &BuyBackWindow::translationTemplate)
      .Needed("itemWindow", &BuyBackWindow::itemWindow);
}

// Doesn't redraw: items added while the window is open appear at the next UpdateUI.
void BuyBackWindow::AddRange(const Items& items) {
  soldItems.insert(soldItems.end(), items.begin(), items.end());
}

void BuyBackWindow::Open() {
  itemContainer = &PlayerItems::Of(*Player::Current()).Inventory();
  UpdateUI();
  Window::Open();
}

void BuyBackWindow::UpdateUI() {
  translations.Show(soldItems, [](SelectableItemTranslation& tile, const auto& item) {
    tile.SetTranslation(item);
  });
}

SelectableItemTranslation* BuyBackWindow::CreateTile() {
  auto& tile = translationTemplate.Create(translationsParent.Get());
  tile.Initialize([this](SelectableItemTranslation& selected) { SelectItem(selected.Item()); });
  return &tile;
}

void BuyBackWindow::SelectItem(const std::shared_ptr<Item>& item) {
  itemWindow->OpenWindow(item, Player::Current(), {false, false, false});
  // The action holds its own shared pointer, so the item stays alive even after it has left
  // soldItems.
  itemWindow->OfferToBuy(Localize("Buy"), [this, item] {
    BuyItemBack(item);
    itemWindow->Close();
  });
}

void BuyBackWindow::BuyItemBack(const std::shared_ptr<Item>& item) {
  const int price = MerchantUI::GetBuyBackPrice(*item);
  // The order of the tests matters. TryAddItem changes the bag, so it runs last, when the item is
  // known to be still on offer and the gold is there. If the bag refuses the item, no gold is
  // taken.
  if (!Contains(soldItems, item) ||
      !itemContainer->Wallet().HasCurrency(CurrencyType::Gold, price) ||
      !itemContainer->TryAddItem(item)) {
    return;
  }
  itemContainer->Wallet().TryRemoveCurrency(CurrencyType::Gold, price);
  std::erase(soldItems, item);
  UpdateUI();
}

}  // namespace game
