/*
 * Melts the items on the bench into the resources that IMeltable names for them. A default
 * ItemAssetInfo from YieldOf means "can't be melted", and both Takes and the filter rely on it.
 * Items arrive one by one or in bulk from the filter window through Fill. TryWork collects the
 * resources and whatever was inserted into the items, destroys the items, and only then fills the
 * bag.
 */
#include "game/trade/benches/MeltingUI.h"

#include <algorithm>
#include <iterator>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/screens/FilterWindow.h"
#include "game/items/screens/GearComparison.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/PriceLine.h"
#include "game/trade/recipes/Ingredients.h"

namespace game {

ENGINE_CLASS(MeltingUI);

void MeltingUI::Describe(engine::Description<MeltingUI>& d) {
  d.Base<Workbench>()
      .Needed("filterWindow", &MeltingUI::filterWindow)
      .Method("OpenFilterWindow", &MeltingUI::OpenFilterWindow);
}

bool MeltingUI::Takes(const Item& item, std::string& whyFalse) const {
  if (!item.Locked() && !YieldOf(item).IsDefault()) return true;
  // If an item is both locked and unmeltable, the lock is the reason given.
  whyFalse = Localize(item.Locked() ? "ItemIsLocked" : "CannotMelt");
  return false;
}

ItemAssetInfo MeltingUI::YieldOf(const Item& item) const {
  auto* meltable = dynamic_cast<const IMeltable*>(&item);
  return meltable ? meltable->GetMeltResource() : ItemAssetInfo();
}

void MeltingUI::ShowTotals(const Totals& totals) {
  for (const auto& [asset, amount] : totals) {
    // The last entry is recognized by its asset, so each asset may occur only once in the totals.
    // Amounts of 12 and 3 get one separator, after the 12.
    const bool isLast = asset == totals.back().first;
    View().priceLine->AddImage(asset->Icon());
    View().priceLine->AddText(std::to_string(amount) + (isLast ? "" : separator));
  }
}

Workbench::Result MeltingUI::TryWork() {
  std::vector<std::shared_ptr<Item>> left;
  for (const auto& [asset, amount] : GetTotals()) {
    auto resource = asset->GetItemInstance();
    resource->SetAmount(amount);
    left.push_back(resource);
  }
  // Refuse before any item has been touched.
  if (left.empty()) return Result::Refused;
  for (const auto& item : Items()) {
    // Empty the items before the loop below destroys them, or their gems and cards would be lost
    // with them.
    std::ranges::move(TakeOutAllOf(*item), std::back_inserter(left));
  }
  // Destroy the items before the bag gets their gems. A gem could otherwise join a stack of gems
  // that is itself being melted.
  for (const auto& item : Items()) item->Destroy();
  PlayerItems::Of(*Player::Current()).Inventory().ForceAddItems(left);
  MeltedEvent();
  return Result::Succeeded;
}

void MeltingUI::OpenFilterWindow() {
  auto meltable = PlayerItems::Of(*Player::Current()).Inventory().GetItems();
  // Locks aren't tested here. Fill leaves locked items out, because it asks Takes again.
  std::erase_if(meltable, [&](const auto& item) {
    return YieldOf(*item).IsDefault() || GearComparison::Stays(*Player::Current(), *item);
  });
  filterWindow->Open(std::move(meltable), [this](const auto& chosen) {
    if (chosen.empty()) GearComparison::TellWhatStays(*Player::Current());
    Fill(chosen);
    filterWindow->Close();
  });
}

// Puts the chosen items into the free slots of the workbench. If there are too few slots, the rest
// stays in the bag.
void MeltingUI::Fill(const std::vector<std::shared_ptr<Item>>& chosen) {
  auto holder = View().itemHolders.begin();
  for (const auto& item : chosen) {
    // The search resumes at the last slot instead of the one after it. If that slot was filled, it
    // is skipped; if its item was passed over, it is still free for the next one. With two free
    // slots and three suitable items, the third stays in the bag.
    holder = std::find_if(holder, View().itemHolders.end(),
                          [](const auto& each) { return !each->Item(); });
    if (holder == View().itemHolders.end()) return;
    std::string whyNot;
    if (!item->Blocked() && Takes(*item, whyNot)) (*holder)->SetItem(item);
  }
}

}  // namespace game
