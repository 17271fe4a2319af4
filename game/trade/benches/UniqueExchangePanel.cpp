/*
 * Exchanges items for whatever an exchanger offers for them. The exchanger decides both what the
 * panel takes and what each item yields, so SetExchanger updates the UI, and disabling the panel
 * drops the exchanger again. It must therefore be set anew after each time the panel was disabled.
 */
#include "game/trade/benches/UniqueExchangePanel.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/items/Item.h"
#include "game/items/ItemAsset.h"
#include "game/items/screens/PriceLine.h"
#include "game/presentation/widgets/buttons/PriceOverlay.h"
#include "game/trade/benches/IUniqueExchanger.h"

namespace game {

ENGINE_CLASS(UniqueExchangePanel);

void UniqueExchangePanel::Describe(engine::Description<UniqueExchangePanel>& d) {
  d.Base<Workbench>().Field("priceColor", &UniqueExchangePanel::priceColor);
}

void UniqueExchangePanel::Awake() {
  YieldBench::Awake();
  for (const auto& overlay : priceOverlays) overlay->SetTextColor(priceColor);
}

void UniqueExchangePanel::SetExchanger(IUniqueExchanger& exchanger) {
  uniqueExchanger = &exchanger;
  UpdateUI();
}

bool UniqueExchangePanel::Takes(const Item& item, std::string& whyFalse) const {
  // The order decides which reason the player sees: a locked item is reported as locked even if it
  // is excluded too. Without an exchanger, the yield is empty and the last refusal applies.
  if (item.Locked()) {
    whyFalse = Localize("ItemIsLocked");
  } else if (uniqueExchanger && uniqueExchanger->IsExcluded(item)) {
    whyFalse = Localize("NoQuestUniques");
  } else if (YieldOf(item).IsDefault()) {
    whyFalse = Localize("OnlyUniques");
  } else {
    return true;
  }
  return false;
}

ItemAssetInfo UniqueExchangePanel::YieldOf(const Item& item) const {
  ItemAssetInfo price;
  const bool isTaken = uniqueExchanger && uniqueExchanger->CanBeExchanged(item, price);
  // An empty result means that the item can't be exchanged, and Takes relies on this. A price
  // written during a failed query is dropped.
  return isTaken ? price : ItemAssetInfo();
}

void UniqueExchangePanel::ShowTotals(const Totals& totals) {
  for (const auto& [asset, amount] : totals) {
    // Puts the separator between entries and not before the first.
    if (asset != totals.front().first) View().priceLine->AddText(separator);
    View().priceLine->AddImage(asset->Icon());
    View().priceLine->AddText(std::to_string(amount), priceColor);
  }
}

Workbench::Result UniqueExchangePanel::TryWork() {
  if (GetTotals().empty()) return Result::Refused;
  uniqueExchanger->TryExchange(*Player::Current(), Items());
  return Result::Succeeded;
}

void UniqueExchangePanel::OnDisable() {
  // The base class runs first, while the exchanger is still set.
  YieldBench::OnDisable();
  uniqueExchanger = nullptr;
}

}  // namespace game
