/*
 * Sorts a list of items in two stages. The groups of other filters cut the list down first, and
 * the type filters show their amounts from what is left. Every tick repeats this stage through
 * ChangedEvent, while the ticks of the type filters take effect only in Filtrate, which hands the
 * result to the receiver. The ticks are set up and loaded on the first Open, stay as they are
 * between openings, and are saved on each close.
 */
#include "game/items/screens/FilterWindow.h"

#include <algorithm>
#include <numeric>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/core/SavedRecords.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/Item.h"
#include "game/items/ItemTraits.h"
#include "game/items/filters/FilterAsset.h"
#include "game/presentation/widgets/choices/Tick.h"

namespace game {

ENGINE_CLASS(FilterUI);
ENGINE_CLASS(FilterBlockUI);
ENGINE_CLASS(FilterWindow);

namespace {

struct FilterData {
  bool exists = false;
  std::vector<std::string> selectedFilterIds;

  static void Describe(engine::Description<FilterData>& d) {
    d.Field("exists", &FilterData::exists)
        .Field("selectedFilterIds", &FilterData::selectedFilterIds);
  }
};

}  // namespace

void FilterUI::Describe(engine::Description<FilterUI>& d) {
  d.Needed("filter", &FilterUI::filter)
      .Needed("tick", &FilterUI::tick)
      .Field("amountLabel", &FilterUI::amountLabel)
      .Field("baseSelected", &FilterUI::baseSelected)
      .Field("blocked", &FilterUI::blocked);
}

// The handler is added last, so setting the starting value doesn't reach ChangedEvent. A blocked
// filter gets its starting value here too, and TrySetSelected then leaves it alone.
void FilterUI::Initialize() {
  tick->SetInteractable(!blocked);
  tick->SetValue(baseSelected);
  tick->Changed.Add(this, &FilterUI::OnTicked);
}

const std::string& FilterUI::Id() const { return filter->Id(); }
bool FilterUI::Selected() const { return tick->Selected(); }

void FilterUI::TrySetSelected(bool selected) {
  if (!blocked) tick->SetValue(selected);
}

bool FilterUI::Filtrate(const Item& item) const { return Selected() && filter->Filtrate(&item); }

// Asks the filter asset directly and ignores the tick, so the player also sees how many items an
// unticked filter would add. Stacks count with their full amount: a stack of 20 and a single sword
// that both pass give 21.
void FilterUI::ShowAmount(const Items& items) {
  if (!amountLabel) return;
  const int amount =
      std::accumulate(items.begin(), items.end(), 0, [this](int sum, const auto& item) {
        if (!filter->Filtrate(item.get())) return sum;
        auto* stack = dynamic_cast<const IHasAmount*>(item.get());
        return sum + (stack ? stack->Amount() : 1);
      });
  amountLabel->SetText(std::to_string(amount));
}

void FilterBlockUI::Describe(engine::Description<FilterBlockUI>& d) {
  d.Needed("filters", &FilterBlockUI::filters)
      .Method("SelectAll", &FilterBlockUI::SelectAll)
      .Method("UnselectAll", &FilterBlockUI::UnselectAll);
}

// False for a group without a ticked filter. If that is one of the other groups, no item is left
// at all.
bool FilterBlockUI::MatchAny(const Item& item) const {
  return std::ranges::any_of(filters, [&](const auto& each) { return each->Filtrate(item); });
}

void FilterBlockUI::SetAll(bool selected) {
  for (const auto& each : filters) each->TrySetSelected(selected);
}

void FilterWindow::Describe(engine::Description<FilterWindow>& d) {
  d.Base<Window>()
      .Needed("saveKey", &FilterWindow::saveKey)
      .Needed("typeFilterBlock", &FilterWindow::typeFilterBlock)
      .Field("otherFilterBlocks", &FilterWindow::otherFilterBlocks)
      .Method("Filtrate", &FilterWindow::Filtrate);
}

std::vector<FilterUI*> FilterWindow::GetAllFilters() const {
  std::vector<FilterUI*> all;
  auto add = [&all](const FilterBlockUI& block) {
    for (const auto& each : block.Filters()) all.push_back(each.Get());
  };
  add(*typeFilterBlock);
  for (const auto& block : otherFilterBlocks) add(*block);
  return all;
}

void FilterWindow::Open(Items from, Receiver receiver) {
  items = std::move(from);
  filterResultReceiver = std::move(receiver);
  // Don't bring an open window to the front again. The receiver may move only some of the items,
  // and then call Open for the others. The window would cover the message that tells the player why
  // these items stay.
  if (!IsOpen()) Window::Open();
  // Only the first Open does this, and the order matters. Initialize sets the defaults, which
  // would overwrite the loaded choice if it ran later. The window listens only after loading, so
  // restoring many ticks doesn't filter the list each time.
  if (!std::exchange(initialized, true)) {
    for (FilterUI* each : GetAllFilters()) each->Initialize();
    TryLoad();
    for (FilterUI* each : GetAllFilters()) {
      each->ChangedEvent.Add(this, &FilterWindow::CallChanged);
    }
  }
  // The items are new even if no tick has changed, so the list and the amounts must be worked out
  // again.
  CallChanged();
}

void FilterWindow::CallChanged() {
  // Starts from the full list each time, so that items come back when a filter is ticked again.
  // Without other groups, all items stay.
  primaryFiltratedItems = items;
  std::erase_if(primaryFiltratedItems, [this](const auto& item) {
    return !std::ranges::all_of(otherFilterBlocks,
                                [&](const auto& block) { return block->MatchAny(*item); });
  });
  for (const auto& each : typeFilterBlock->Filters()) each->ShowAmount(primaryFiltratedItems);
}

void FilterWindow::Filtrate() {
  if (!filterResultReceiver) return;  // the window is closing
  // Works on a copy. The first stage must survive for the next call, and the receiver's list must
  // not change when closing clears the members.
  Items chosen = primaryFiltratedItems;
  std::erase_if(chosen, [this](const auto& item) { return !typeFilterBlock->MatchAny(*item); });
  // Call a copy: the receiver may close the window, which clears the member.
  const Receiver receiver = filterResultReceiver;
  receiver(chosen);
}

void FilterWindow::OnClosed() {
  // Before the first Open the ticks don't hold the loaded choice yet, and saving them would
  // overwrite it.
  if (initialized) Save();
  items.clear();
  primaryFiltratedItems.clear();
  filterResultReceiver = nullptr;
}

// Restores the saved choice. If no filter was selected, keeps the defaults from the JSON, because
// nobody makes such a choice on purpose.
void FilterWindow::TryLoad() {
  const auto saved = LoadObject<FilterData>(saveKey);
  if (saved.selectedFilterIds.empty()) return;
  // A filter whose id isn't in the saved list gets unticked, even if it is ticked by default.
  for (FilterUI* each : GetAllFilters()) {
    each->TrySetSelected(Contains(saved.selectedFilterIds, each->Id()));
  }
}

void FilterWindow::Save() const {
  FilterData data{true, {}};
  for (const FilterUI* each : GetAllFilters()) {
    // Blocked filters are left out, since loading can't change them. If only blocked ones are
    // ticked, the list is empty and the next load keeps the defaults.
    if (each->Selected() && !each->Blocked()) data.selectedFilterIds.push_back(each->Id());
  }
  SaveObject(saveKey, data);
}

}  // namespace game
