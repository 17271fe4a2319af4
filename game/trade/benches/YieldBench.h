#pragma once

#include "game/items/ItemAssetInfo.h"
#include "game/items/screens/Workbench.h"

namespace game {

class PriceOverlay;

// A bench that takes several things at once, and gives something else for all of them. Below each
// thing stands what it gives.
class YieldBench : public Workbench {
 protected:
  using Totals = std::vector<std::pair<const ItemAsset*, int>>;
  // Stands between two totals: a comma, and an invisible underscore that keeps a gap after it.
  static constexpr const char* separator = ",<alpha=#00>_<alpha=#FF>";

  // Empty for what isn't taken.
  virtual ItemAssetInfo YieldOf(const Item& item) const = 0;
  // Called only if there is at least one total.
  virtual void ShowTotals(const Totals& totals) = 0;

  void Awake() override;
  void Show() override;
  Totals GetTotals() const;

  // That of each holder, which lies on its picture.
  std::vector<engine::Ref<PriceOverlay>> priceOverlays;
};

}  // namespace game
