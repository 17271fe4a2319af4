/*
 * Lets the player pick items from a container, one after the other. The panel copies the
 * container's items into a buffer, shows one page of them on its tiles and reports the selected
 * tile to the window, which describes the item and offers the caller's action. If that action
 * changes the container, ChangedEvent refills the tiles and a tile near the old one is selected.
 * Each Initialize must come before the first SetTarget, because showing items already calls the
 * selection callback.
 */
#include "game/items/screens/ItemSelector.h"

#include <algorithm>

#include "engine/canvas/RectTransform.h"
#include "engine/canvas/ScrollView.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/items/Item.h"
#include "game/items/containers/IItemContainer.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/widgets/choices/PageButtons.h"
#include "game/presentation/widgets/windows/WindowButton.h"

namespace game {

ENGINE_CLASS(SelectableItemTranslation);
ENGINE_CLASS(SelectableItemsPanel);
ENGINE_CLASS(SelectableItemWindow);
ENGINE_CLASS(ItemSelectorWindow);

void SelectableItemTranslation::Describe(engine::Description<SelectableItemTranslation>& d) {
  d.Needed("translation", &SelectableItemTranslation::translation)
      .Method("Click", &SelectableItemTranslation::Click);
}

// Null hides the tile, which is how the unused places of the last page disappear.
void SelectableItemTranslation::SetTranslation(std::shared_ptr<game::Item> shown) {
  item = std::move(shown);
  translation->SetTranslation(item.get());
  Object().SetActive(item != nullptr);
}

void SelectableItemsPanel::Describe(engine::Description<SelectableItemsPanel>& d) {
  d.Needed("itemSelector", &SelectableItemsPanel::itemSelector)
      .Needed("pages", &SelectableItemsPanel::pages)
      .Needed("translations", &SelectableItemsPanel::translations);
}

void SelectableItemsPanel::Initialize(SelectableItemTranslation::SelectAction onSelected) {
  onTranslationSelectedAction = std::move(onSelected);
  pages->Turned.Add(this, &SelectableItemsPanel::OnTurned);
  for (const auto& tile : translations) {
    tile->Initialize([this](SelectableItemTranslation& touched) { SelectTranslation(touched); });
  }
}

void SelectableItemsPanel::SetTarget(IItemContainer& container) {
  // Stops listening to the former container, whose changes would otherwise still refill this
  // panel.
  Clear();
  itemContainer = &container;
  container.ChangedEvent.Add(this, &SelectableItemsPanel::OnItemsChanged);
  OnItemsChanged();
}

// OnItemsChanged uses itemContainer without a check, so the handler has to go before the pointer
// is cleared. The selected tile is kept, and NearestToSelected still starts from it for the next
// container.
void SelectableItemsPanel::Clear() {
  if (itemContainer) {
    itemContainer->ChangedEvent.Remove(this, &SelectableItemsPanel::OnItemsChanged);
  }
  itemContainer = nullptr;
  buffer.clear();
}

void SelectableItemsPanel::OnItemsChanged() {
  buffer = itemContainer->GetItems();
  // Must come before UpdateUI, which takes the first index from the pages.
  pages->SetCount(static_cast<int>(buffer.size()), static_cast<int>(translations.size()));
  UpdateUI();
}

// Selects the first item of the new page.
void SelectableItemsPanel::OnTurned() {
  // The tiles still hold the items of the old page here, so this chooses a place rather than an
  // item. UpdateUI then fills in the new items and reports the one at that place, or the nearest.
  auto shown =
      std::ranges::find_if(translations, [](const auto& tile) { return tile->Item() != nullptr; });
  if (shown != translations.end()) SelectTranslation(**shown);
  UpdateUI();
}

// With 8 tiles, a first index of 8 and 11 items, tiles 0 to 2 show items 8 to 10 and the rest are
// hidden. The selection is reported again even if the tile is the same, because its item may be
// another one.
void SelectableItemsPanel::UpdateUI() {
  for (std::size_t i = 0; i < translations.size(); ++i) {
    const std::size_t index = static_cast<std::size_t>(pages->First()) + i;
    translations[i]->SetTranslation(index < buffer.size() ? buffer[index] : nullptr);
  }
  SelectTranslation(NearestToSelected());
}

// Returns the tile nearest to the selected one, among the tiles that have an item. This can be the
// selected tile itself. Returns the first tile if there are no items.
SelectableItemTranslation& SelectableItemsPanel::NearestToSelected() const {
  if (!selectedTranslation) return *translations[0];
  auto distance = [this](const engine::Ref<SelectableItemTranslation>& tile) {
    // Empty tiles are infinitely far away. An occupied selected tile has distance 0 and wins. If
    // every tile is empty, all are equal and min_element returns the first.
    if (!tile->Item()) return std::numeric_limits<float>::infinity();
    return (tile->Object().LocalPosition() - selectedTranslation->Object().LocalPosition())
        .Length();
  };
  return **std::ranges::min_element(translations, {}, distance);
}

void SelectableItemsPanel::SelectTranslation(SelectableItemTranslation& tile) {
  selectedTranslation = &tile;
  itemSelector->SetParent(&tile.Object(), engine::Keep::LocalPlace);
  itemSelector->GetOrAdd<engine::RectTransform>().SetAnchoredPosition({0, 0});
  onTranslationSelectedAction(tile);
}

void SelectableItemWindow::Describe(engine::Description<SelectableItemWindow>& d) {
  d.Needed("itemDescriptionPanel", &SelectableItemWindow::itemDescriptionPanel)
      .Needed("selectButton", &SelectableItemWindow::selectButton)
      .Needed("scroll", &SelectableItemWindow::scroll);
}

void SelectableItemWindow::Open(const Item& item, const std::string& buttonText,
                                std::function<void()> onClick) {
  itemDescriptionPanel->SetTranslation(item, Player::Current());
  selectButton->Initialize(buttonText, std::move(onClick));
  scroll->ShowStart();
  Object().SetActive(true);
}

void ItemSelectorWindow::Describe(engine::Description<ItemSelectorWindow>& d) {
  d.Base<Window>()
      .Needed("itemsPanel", &ItemSelectorWindow::itemsPanel)
      .Needed("selectableItemWindow", &ItemSelectorWindow::selectableItemWindow);
}

void ItemSelectorWindow::Open(IItemContainer& container, ItemSelectedAction onSelected,
                              ButtonTextFunc buttonText) {
  itemContainer = &container;
  itemSelectedAction = std::move(onSelected);
  buttonTextFunc = std::move(buttonText);
  // The panel adds a handler to its page buttons in Initialize, so this must happen once, not at
  // each opening.
  if (!std::exchange(initialized, true)) {
    itemsPanel->Initialize([this](SelectableItemTranslation& tile) { SelectTranslation(tile); });
  }
  // Selects a tile at once and so calls buttonTextFunc. The callbacks above must be stored by
  // then.
  itemsPanel->SetTarget(container);
  Window::Open();
}

void ItemSelectorWindow::SelectTranslation(const SelectableItemTranslation& tile) {
  const auto item = tile.Item();
  // The panel also reports an empty tile when no items are left. The description is hidden then.
  selectableItemWindow->Object().SetActive(item != nullptr);
  if (!item) return;
  selectableItemWindow->Open(*item, buttonTextFunc(*item), [this, item] { TakeSelected(item); });
}

void ItemSelectorWindow::TakeSelected(const std::shared_ptr<Item>& item) {
  itemSelectedAction(item);
  // The caller's action may itself have closed the window, in which case OnClosed has already
  // cleared itemContainer.
  if (itemContainer && itemContainer->Count() == 0) Close();
}

void ItemSelectorWindow::OnClosed() {
  itemsPanel->Clear();
  itemContainer = nullptr;
}

}  // namespace game
