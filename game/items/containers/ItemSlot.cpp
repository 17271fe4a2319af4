/*
 * Connects an item with the slot that holds it and moves items between slots. Hold does the
 * linking and subscribes to the item's events; the Call methods then tell listeners. SetItem does
 * both for one slot, while ResolveReplacing links both slots before it raises any event.
 * Limitations are checked only for dragged items, not in SetItem.
 */
#include "game/items/containers/ItemSlot.h"

#include "engine/device/KeyValueStore.h"
#include "game/core/GlobalEvents.h"
#include "game/core/SaveSystem.h"
#include "game/items/Item.h"
#include "game/items/ItemTraits.h"

namespace game {

std::size_t IItemPlaceable::AddLimitation(Limitation rule) {
  limitations.push_back(std::move(rule));
  return limitations.size() - 1;
}

bool IItemPlaceable::CanBePlaced(const Item* item, bool callWarning) const {
  if (!item) return true;
  for (const Limitation& allows : limitations) {
    std::string whyFalse;
    // An empty function stands for a removed limitation; calling it would throw.
    if (!allows || allows(*item, whyFalse)) continue;
    if (callWarning) GlobalEvents::CallWarning(whyFalse, {1, 1, 1});
    return false;
  }
  return true;
}

void ItemSlot::SetItem(std::shared_ptr<game::Item> newItem) {
  // Keep the previous item alive: this call may come from one of its events.
  auto before = item;
  Hold(std::move(newItem));
  CallItemChanged();
}

void ItemSlot::Hold(std::shared_ptr<game::Item> newItem) {
  if (item) {
    // In a swap, the other slot may already have claimed the item. Its link then points there and
    // must not be cleared.
    if (item->Slot() == this) item->SetSlot(nullptr);
    item->DestroyedEvent.Remove(this, &ItemSlot::RemoveItem);
    item->ChangedEvent.Remove(this, &ItemSlot::CallItemValuesChanged);
  }
  item = std::move(newItem);
  if (item) {
    item->SetSlot(this);
    item->DestroyedEvent.Add(this, &ItemSlot::RemoveItem);
    item->ChangedEvent.Add(this, &ItemSlot::CallItemValuesChanged);
  }
}

void ItemSlot::CallItemChanged() {
  ItemChanged(item.get());
  Changed();
}

void ItemSlot::CallItemValuesChanged() {
  ItemValuesChanged();
  Changed();
}

void ItemSlot::ResolveReplacing(const std::shared_ptr<game::Item>& droppedItem) {
  ItemSlot* source = droppedItem->Slot();
  if (!source || source == this) return;
  // Checks both directions, because the item in this slot may go back to the source. If this slot
  // is empty, the second check passes.
  if (!CanBePlaced(droppedItem.get(), true) || !source->CanBePlaced(item.get(), true)) return;

  // Copy the pointer: "droppedItem" may refer to the pointer in the source slot, which changes
  // below.
  auto moved = droppedItem;
  auto* stack = dynamic_cast<IStackable*>(moved.get());
  if (stack && IsEmpty() && stack->Amount() > 1 && SplitAskedEvent.HasListeners() &&
      SaveSystem::Settings().GetInt("DivideAsk") == 1) {
    // Moves nothing itself; that is left to the listeners.
    SplitAskedEvent(*source, *this);
    return;
  }
  auto* present = dynamic_cast<IStackable*>(item.get());
  if (stack && present && present->CanStackWith(*moved)) {
    present->Join(*stack);
    // The used-up stack then leaves the source slot by itself.
    stack->SetAmount(0);
    return;
  }
  // Hold(moved) overwrites the item of this slot, so it is kept here for the source. If it is
  // null, the source ends up empty.
  auto replaced = item;
  Hold(moved);
  source->Hold(replaced);
  CallItemChanged();
  source->CallItemChanged();
}

}  // namespace game
