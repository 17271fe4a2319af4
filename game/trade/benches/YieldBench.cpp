#include "game/trade/benches/YieldBench.h"

#include <algorithm>

#include "engine/canvas/Button.h"
#include "engine/content/Describe.h"
#include "game/items/ItemAsset.h"
#include "game/items/screens/ItemSlots.h"
#include "game/presentation/interface/buttons/PriceOverlay.h"

namespace game {

ENGINE_CLASS(YieldBench);

void YieldBench::Describe(engine::Description<YieldBench>& d) {
  d.Base<Workbench>().Needed("priceOverlays", &YieldBench::priceOverlays);
}

YieldBench::Totals YieldBench::GetTotals() const {
  std::vector<ItemAssetInfo> yields;
  for (const auto& item : Items()) {
    const ItemAssetInfo yield = YieldOf(*item);
    if (!yield.IsDefault()) yields.push_back(yield);
  }
  return FlattenItemAssetsInfo(yields);
}

void YieldBench::Show() {
  for (std::size_t i = 0; i < priceOverlays.size(); ++i) {
    const auto& item = View().itemHolders[i]->Item();
    const ItemAssetInfo yield = item ? YieldOf(*item) : ItemAssetInfo();
    if (!yield.IsDefault()) priceOverlays[i]->Translate(yield.Asset()->Icon(), yield.Amount());
  }
  const Totals totals = GetTotals();
  if (totals.empty()) return;
  ShowTotals(totals);
  View().workButton->SetInteractable(true);
}

}  // namespace game
