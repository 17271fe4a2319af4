/*
 * Holds the items dropped on it by blocking them, and shows them as tiles. An item leaves through
 * Item::Unblock, whose callback runs Release: a tap, a lock, the item's destruction and Clear all
 * end there, and only Release takes items off the list. Listeners of ItemsChanged are told at
 * once, while the tiles wait for LateUpdate. Initialize has to come before the first item, because
 * TryHold calls the filter.
 */
#include "game/trade/shops/Hopper.h"

#include <algorithm>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/items/Item.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/ItemTranslation.h"

namespace game {

ENGINE_CLASS(Hopper);

void Hopper::Describe(engine::Description<Hopper>& d) {
  d.Needed("content", &Hopper::content)
      .Needed("tileTemplate", &Hopper::tileTemplate)
      .Needed("infoPanel", &Hopper::infoPanel)
      .Method("Clear", &Hopper::Clear);
}

void Hopper::Initialize(Filter newFilter, Caption newCaption) {
  filter = std::move(newFilter);
  caption = std::move(newCaption);
}

void Hopper::OnDrop(const engine::PointerEvent& event) { AddItem(DraggedItem(event)); }

void Hopper::AddItems(const Items& added) {
  for (const auto& item : added) TryHold(item);
  OnChanged();
}

void Hopper::TryHold(const std::shared_ptr<Item>& item) {
  // The test of Blocked also stops duplicates, since an item held here is already blocked. The
  // filter comes last because it may show the player a warning.
  if (!item || item->Blocked() || !filter(*item)) return;
  // The item keeps this callback, so the callback has only a plain pointer to it: a shared one
  // would let the item keep itself alive. The hopper may be gone when the item is unblocked, hence
  // the test of self.
  item->Block([self = engine::Ref(this), held = item.get()] {
    if (self) self->Release(*held);
  });
  item->ChangedEvent.Add(this, &Hopper::OnItemChanged);
  item->DestroyedEvent.Add(item.get(), &Item::Unblock);
  items.push_back(item);
}

// Called when the item is unblocked, whether by this hopper or by other code.
void Hopper::Release(Item& item) {
  item.ChangedEvent.Remove(this, &Hopper::OnItemChanged);
  item.DestroyedEvent.Remove(&item, &Item::Unblock);
  std::erase_if(items, [&](const auto& each) { return each.get() == &item; });
  OnChanged();
}

// Each Unblock runs Release, which erases the item, so the loop comes to an end. The copied
// pointer keeps the item alive while the list drops its own.
void Hopper::Clear() {
  while (!items.empty()) std::shared_ptr(items.back())->Unblock();
}

void Hopper::OnItemChanged() {
  const auto kept = std::ranges::find_if(items, [](const auto& each) { return each->Locked(); });
  // Release reports the change itself, so return without a second OnChanged.
  if (kept != items.end()) return std::shared_ptr(*kept)->Unblock();
  OnChanged();
}

void Hopper::OnChanged() {
  dirty = true;
  ItemsChanged();
}

// Redraws once a frame at most, however many items were added or removed.
void Hopper::LateUpdate() {
  if (std::exchange(dirty, false)) UpdateUI();
}

void Hopper::UpdateUI() {
  translations.Show(items, [this](ClickableItemTranslation& tile, const auto& item) {
    tile.SetTranslation(item, caption(*item));
  });
  infoPanel->SetActive(items.empty());
}

ClickableItemTranslation* Hopper::CreateTile() {
  auto& tile = tileTemplate.Create(content.Get());
  tile.Initialize([](const std::shared_ptr<Item>& item) { item->Unblock(); });
  return &tile;
}

}  // namespace game
