/*
 * Turns the items lying in a workbench into one offer. Show asks the derived class through YieldOf
 * for each item's yield, puts it on that slot's overlay, and passes the sum from GetTotals to
 * ShowTotals. Awake must have run first, because it fills the overlays that Show walks through.
 */
#include "game/trade/benches/YieldBench.h"

#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/Localization.h"
#include "game/items/ItemAsset.h"
#include "game/items/screens/ItemSlots.h"
#include "game/presentation/widgets/buttons/PriceOverlay.h"

namespace game {

void YieldBench::Awake() {
  Workbench::Awake();
  for (const auto& holder : View().itemHolders) {
    priceOverlays.push_back(holder->Object().GetInChildren<PriceOverlay>(true));
  }
}

YieldBench::Totals YieldBench::GetTotals() const {
  std::vector<ItemAssetInfo> yields;
  for (const auto& item : Items()) {
    // Leave out items that yield nothing, so that totals are empty exactly when there is nothing
    // to offer.
    const ItemAssetInfo yield = YieldOf(*item);
    if (!yield.IsDefault()) yields.push_back(yield);
  }
  return FlattenItemAssetsInfo(yields);
}

void YieldBench::Show() {
  for (std::size_t i = 0; i < priceOverlays.size(); ++i) {
    const auto& item = View().itemHolders[i]->Item();
    // An empty slot counts as an empty yield, so one check covers it and refused items.
    const ItemAssetInfo yield = item ? YieldOf(*item) : ItemAssetInfo();
    if (!yield.IsDefault()) priceOverlays[i]->Translate(yield.Asset()->Icon(), yield.Amount());
  }
  const Totals totals = GetTotals();
  if (totals.empty()) return;
  View().nameText->SetText(Localize("GoneForGood"));
  View().nameText->SetColor({0.85f, 0.79f, 0.7f});
  ShowTotals(totals);
  View().workButton->SetInteractable(true);
}

}  // namespace game
