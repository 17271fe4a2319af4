/*
 * Sells the items in the hopper for gold and lets the player buy them back. The hopper admits
 * items through CanBeSold and reports changes, after which LateUpdate recalculates the prices,
 * once a frame at most. Sell asks for confirmation if anything is inserted in the items; SellAll
 * then destroys them, keeps them in soldItemContainer and pays the player. The buyback window
 * lists that container, and BuyBack moves an item from it to the bag.
 */
#include "game/trade/shops/MerchantUI.h"

#include <algorithm>
#include <limits>
#include <utility>

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/foundation/CurrencyType.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/FilterWindow.h"
#include "game/items/screens/GearComparison.h"
#include "game/items/screens/ItemSelector.h"
#include "game/presentation/sound/AudioManager.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/trade/recipes/Ingredients.h"
#include "game/trade/shops/Hopper.h"

namespace game {

ENGINE_CLASS(MerchantUI);

namespace {

// Call this only while there is a current player.
PlayerItems& Own() { return PlayerItems::Of(*Player::Current()); }

std::string InGold(int price) {
  return GetIconCode(CurrencyType::Gold) + " " + NumberToStringK(static_cast<float>(price));
}

// The hopper uses this as its filter, so it has to warn the player itself. The lock is tested
// first: a locked item without a price is reported as locked.
bool CanBeSold(const Item& item) {
  const char* whyNot = item.Locked()                            ? "ItemIsLocked"
                       : item.GetPrice(CurrencyType::Gold) <= 0 ? "CannotBeSold"
                                                                : nullptr;
  if (whyNot) GlobalEvents::CallWarning(Localize(whyNot));
  return !whyNot;
}

// Lists the gems, runes and cards that are inserted in the items. Each name appears once, in the
// color of its rarity.
std::string NamesOfAllIn(const Hopper::Items& items) {
  constexpr std::size_t maxNames = 8;  // more names wouldn't fit on the screen
  std::vector<std::string> names;
  for (const auto& item : items) {
    for (const auto& part : GetAllIn(*item)) {
      // The color is part of the text that is compared, so a name that occurs in two colors is
      // listed twice.
      std::string name = ColorString(part->LocalizedName(), part->Rarity()->Color());
      if (std::ranges::find(names, name) == names.end()) names.push_back(std::move(name));
    }
  }
  std::string all;
  for (std::size_t i = 0; i < std::min(maxNames, names.size()); ++i) {
    all += (i == 0 ? "" : ", ") + names[i];
  }
  // With 8 names the list is complete and nothing is added; with 9, the first 8 are followed by
  // the ellipsis.
  return names.size() > maxNames ? all + " …" : all;
}

}  // namespace

void MerchantUI::Describe(engine::Description<MerchantUI>& d) {
  d.Needed("hopper", &MerchantUI::hopper)
      .Needed("filterWindow", &MerchantUI::filterWindow)
      .Needed("itemSelectorWindow", &MerchantUI::itemSelectorWindow)
      .Needed("sellButton", &MerchantUI::sellButton)
      .Needed("buybackButton", &MerchantUI::buybackButton)
      .Needed("generalPriceText", &MerchantUI::generalPriceText)
      .Method("Sell", &MerchantUI::Sell)
      .Method("MoveFilterItems", &MerchantUI::MoveFilterItems)
      .Method("OpenBuyBackWindow", &MerchantUI::OpenBuyBackWindow);
}

// Half of the gold price, rounded up: 7 gives 3 + 1 = 4, and 1 gives 0 + 1 = 1. An item with a
// price above 0 therefore brings at least 1 gold.
int MerchantUI::GetSellingPrice(const Item& item) {
  const int price = item.GetPrice(CurrencyType::Gold);
  return price / 2 + price % 2;
}

int MerchantUI::GetBuyBackPrice(const Item& item) { return item.GetPrice(CurrencyType::Gold) / 2; }

void MerchantUI::Awake() {
  hopper->Initialize(CanBeSold, [](const Item& item) {
    return NumberToStringK(static_cast<float>(GetSellingPrice(item)));
  });
  hopper->ItemsChanged.Add(this, &MerchantUI::SetDirty);
  soldItemContainer.ChangedEvent.Add(this, &MerchantUI::UpdateBuybackButton);
  // No change has been reported yet, so set the first state of the button here.
  UpdateBuybackButton();
}

void MerchantUI::LateUpdate() {
  if (std::exchange(dirty, false)) UpdatePrices();
}

// Adds up the rounded prices of the single items, to match the captions on the tiles: two items
// with a price of 7 bring 4 + 4 = 8. The sum is 64 bits wide and is limited to the range of int at
// the end.
int MerchantUI::GetGeneralPrice() const {
  std::int64_t total = 0;
  for (const auto& item : hopper->GetItems()) total += GetSellingPrice(*item);
  return static_cast<int>(std::min<std::int64_t>(total, std::numeric_limits<int>::max()));
}

void MerchantUI::UpdatePrices() {
  const int total = GetGeneralPrice();
  generalPriceText->SetText(InGold(total));
  sellButton->SetInteractable(total > 0);
}

void MerchantUI::UpdateBuybackButton() {
  buybackButton->SetInteractable(soldItemContainer.Count() > 0);
}

void MerchantUI::Sell() {
  const std::string alsoSold = NamesOfAllIn(hopper->GetItems());
  // Nothing is inserted in the items, so there is nothing to warn about.
  if (alsoSold.empty()) return SellAll();
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("SellWithAllInIt"), alsoSold + halfLine + Localize("SellWithAllInItDescription"),
      Localize("Sell"), engine::Action(this, &MerchantUI::SellAll));
}

void MerchantUI::SellAll() {
  // Copy the list and add up the price first: destroying an item removes it from the hopper.
  const Hopper::Items sold = hopper->GetItems();
  const int total = GetGeneralPrice();
  // The hopper is read anew after the confirmation, and may have been emptied in the meantime.
  if (total <= 0) return;
  // The copied list keeps each item alive after the hopper has let go of it, so it can still be
  // put into soldItemContainer.
  for (const auto& item : sold) {
    item->Destroy();
    soldItemContainer.AddItem(item);
  }
  Own().Wallet().AddCurrency(CurrencyType::Gold, total);
  if (const auto& audio = AudioManager::Instance()) AudioManager::PlayOneShot(audio->GetPaid);
}

void MerchantUI::MoveFilterItems() {
  Items sellable = Own().Inventory().GetItems();
  // This changes only the local list, not the bag. Items without a price, and those that
  // GearComparison wants to keep for this player, aren't offered.
  std::erase_if(sellable, [](const auto& item) {
    return item->GetPrice(CurrencyType::Gold) <= 0 ||
           GearComparison::Stays(*Player::Current(), *item);
  });
  filterWindow->Open(sellable, [this](const Items& chosen) {
    if (chosen.empty()) GearComparison::TellWhatStays(*Player::Current());
    // The chosen items still pass through CanBeSold, so a locked one is refused here with a
    // warning. An empty choice adds nothing.
    hopper->AddItems(chosen);
    filterWindow->Close();
  });
}

void MerchantUI::OpenBuyBackWindow() {
  // The caption and BuyBack both use GetBuyBackPrice, so the player pays the price that is shown.
  itemSelectorWindow->Open(
      soldItemContainer, [this](const std::shared_ptr<Item>& item) { BuyBack(item); },
      [](const Item& item) { return Localize("BuyBack") + " " + InGold(GetBuyBackPrice(item)); });
}

void MerchantUI::BuyBack(const std::shared_ptr<Item>& item) {
  const int price = GetBuyBackPrice(*item);
  // The item may have been bought back already, for example by an earlier tap.
  if (!soldItemContainer.HasItem(item)) return;
  if (!Own().Wallet().HasCurrency(CurrencyType::Gold, price)) {
    return GlobalEvents::CallWarning(Localize("NoMoney"));
  }
  // Add the item before taking the gold: if the bag refuses it, the player pays nothing and the
  // item can still be bought back later.
  if (!Own().Inventory().TryAddItem(item)) return;
  Own().Wallet().TryRemoveCurrency(CurrencyType::Gold, price);
  soldItemContainer.RemoveItem(item);
}

}  // namespace game
