#pragma once

#include "game/items/ItemAssetInfo.h"
#include "game/items/screens/Workbench.h"

namespace game {

class PriceOverlay;

// Base of workbenches that take several items at once and turn them into something else, such as
// resources. Below each item stands what it yields.
class YieldBench : public Workbench {
 protected:
  using Totals = std::vector<std::pair<const ItemAsset*, int>>;
  // The text between two totals: a comma, and an invisible underscore that keeps a gap after the
  // comma.
  static constexpr const char* separator = ",<alpha=#00>_<alpha=#FF>";

  // Returns an empty info for an item that the workbench doesn't take.
  virtual ItemAssetInfo YieldOf(const Item& item) const = 0;
  // Shows what all items together yield. Called only if they yield anything.
  virtual void ShowTotals(const Totals& totals) = 0;

  void Awake() override;
  void Show() override;
  Totals GetTotals() const;

  // Each of these shows below a slot what the item in that slot yields. In the same order as
  // View().itemHolders.
  std::vector<engine::Ref<PriceOverlay>> priceOverlays;
};

}  // namespace game
