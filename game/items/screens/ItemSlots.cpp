/*
 * Lets the player drag items between slots and onto workbenches. ItemSlotUI follows one slot and
 * passes its item to an ItemUI, which draws it and can be dragged. Drop targets ask DraggedItem
 * what is arriving. ItemHolder keeps a dropped item blocked until it is dragged off, tapped or
 * claimed elsewhere, and its cleanup runs through Release.
 */
#include "game/items/screens/ItemSlots.h"

#include <utility>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/items/Item.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(ItemUI);
ENGINE_CLASS(ItemSlotUI);
ENGINE_CLASS(ItemHolder);

// Gives null as well if the dragged object has no ItemUI.
std::shared_ptr<Item> DraggedItem(const engine::PointerEvent& event) {
  auto* dragged = event.dragged ? event.dragged->Get<ItemUI>() : nullptr;
  const auto item = dragged ? dragged->Dragged() : nullptr;
  // Return null if the item has left its slot. Sorting the bag during the drag, for example, may
  // have merged the item into another stack.
  return item && item->Slot() ? item : nullptr;
}

void ItemUI::Describe(engine::Description<ItemUI>& d) {
  d.Needed("translation", &ItemUI::translation)
      .Needed("lightFrame", &ItemUI::lightFrame)
      .Needed("blockedFrame", &ItemUI::blockedFrame)
      .Needed("translationCanvas", &ItemUI::translationCanvas)
      .Needed("group", &ItemUI::group);
}

// Visibility follows Dragged() and not the new item, so that a slot that changes during a drag
// doesn't disturb what the player is holding.
void ItemUI::SetItem(std::shared_ptr<game::Item> newItem) {
  if (item) item->ChangedEvent.Remove(this, &ItemUI::SetDirty);
  item = std::move(newItem);
  if (item) item->ChangedEvent.Add(this, &ItemUI::SetDirty);
  Object().SetActive(Dragged() != nullptr);
  SetDirty();
}

// However often the item changes in a frame, it is drawn once. While its look is frozen, the dirty
// flag stays set, so the change is drawn after the freeze ends.
void ItemUI::LateUpdate() {
  if (item && item->IsLookFrozen()) return;
  if (std::exchange(dirty, false)) UpdateUI();
}

void ItemUI::UpdateUI() {
  const game::Item* shown = Dragged().get();
  translation->SetTranslation(shown);
  blockedFrame->SetActive(shown && shown->Blocked());
}

void ItemUI::ShowLight(bool on) { lightFrame->SetActive(on); }

void ItemUI::PutBack() {
  dragged = nullptr;
  translationCanvas->SetEnabled(false);
  group->SetTakesInput(true);
  Object().GetOrAdd<engine::RectTransform>().SetAnchoredPosition({0, 0});
}

void ItemUI::OnPointerClick(const engine::PointerEvent&) {
  auto* window = UserInterface::GetWindow<InteractableItemWindow>();
  if (item && window && Player::Current()) window->OpenWindow(item, *Player::Current());
}

void ItemUI::OnDragBegin(const engine::PointerEvent&) {
  // Kept apart from item, because SetItem may replace item while the drag goes on.
  dragged = item;
  GlobalEvents::CallItemDrag(true, item.get());
  translationCanvas->SetEnabled(true);
  // Otherwise the dragged picture, which lies under the pointer, would catch the drop instead of
  // the slot below it.
  group->SetTakesInput(false);
}

void ItemUI::OnDrag(const engine::PointerEvent& event) { Object().SetPosition(event.position); }

void ItemUI::OnDragEnd(const engine::PointerEvent&) {
  // Must be read before PutBack clears dragged. PutBack in turn must come before SetItem, which
  // asks Dragged() what to show.
  const auto released = Dragged();
  PutBack();
  // Show the item of the slot, which may have changed during the drag.
  SetItem(item);
  GlobalEvents::CallItemDrag(false, released.get());
}

void ItemSlotUI::Describe(engine::Description<ItemSlotUI>& d) {
  d.Needed("itemUI", &ItemSlotUI::itemUI)
      .Needed("pointerLight", &ItemSlotUI::pointerLight)
      .Field("lockedVisuals", &ItemSlotUI::lockedVisuals);
}

// Called again whenever a page is turned. The tile must leave the old slot's event first, or that
// slot would go on changing a tile that now shows another one. Null leaves the tile without an
// item.
void ItemSlotUI::SetItemSlot(game::ItemSlot* slot) {
  if (itemSlot) itemSlot->ItemChanged.Remove(this, &ItemSlotUI::OnItemChanged);
  itemSlot = slot;
  if (itemSlot) itemSlot->ItemChanged.Add(this, &ItemSlotUI::OnItemChanged);
  if (lockedVisuals) lockedVisuals->SetActive(Locked());
  itemUI->SetItem(itemSlot ? itemSlot->Item() : nullptr);
}

void ItemSlotUI::OnItemChanged(Item*) { itemUI->SetItem(itemSlot->Item()); }

void ItemSlotUI::ShowPointerLight(bool on) { pointerLight->SetActive(on); }

void ItemSlotUI::OnDrop(const engine::PointerEvent& event) {
  const auto dropped = DraggedItem(event);
  // Locked() is tested first because itemSlot is used right after it. Dropping an item on its own
  // slot does nothing.
  if (Locked() || !dropped || dropped == itemSlot->Item()) return;
  itemSlot->ResolveReplacing(dropped);
  GlobalEvents::CallItemDrag(false, dropped.get());
}

void ItemHolder::Describe(engine::Description<ItemHolder>& d) {
  d.Needed("itemTranslation", &ItemHolder::itemTranslation)
      .Needed("translationCanvas", &ItemHolder::translationCanvas);
}

void ItemHolder::OnDrop(const engine::PointerEvent& event) {
  if (const auto dropped = DraggedItem(event)) TrySetItem(dropped);
}

void ItemHolder::OnPointerClick(const engine::PointerEvent&) {
  if (item) return TryUnblockCurrentItem();
  // The hint is for holders whose empty tap has no other effect.
  if (!TappedEmptyEvent.HasListeners()) {
    GlobalEvents::CallWarning(Localize("DragItHere"), {1, 1, 1});
  }
  TappedEmptyEvent();
}

void ItemHolder::OnDrag(const engine::PointerEvent& event) {
  translationCanvas->SetEnabled(true);
  itemTranslation->Object().SetPosition(event.position);
}

// Dragging moves just the picture. Wherever it is let go, the holder gives up the item.
void ItemHolder::OnDragEnd(const engine::PointerEvent&) {
  PutBack();
  TryUnblockCurrentItem();
}

void ItemHolder::PutBack() {
  translationCanvas->SetEnabled(false);
  itemTranslation->Object().GetOrAdd<engine::RectTransform>().SetAnchoredPosition({0, 0});
}

void ItemHolder::TrySetItem(const std::shared_ptr<game::Item>& newItem) {
  if (CanBePlaced(newItem.get(), true)) SetItem(newItem);
}

// Doesn't ask CanBePlaced, unlike TrySetItem. The old item must be released before item is
// overwritten, or its handlers would stay attached.
void ItemHolder::SetItem(const std::shared_ptr<game::Item>& newItem) {
  if (!newItem) return;
  TryUnblockCurrentItem();
  // Another workbench may still use the item. Block makes it release the item.
  newItem->Block(engine::Action(this, &ItemHolder::Release));
  item = newItem;
  item->ChangedEvent.Add(this, &ItemHolder::Changed);
  item->DestroyedEvent.Add(this, &ItemHolder::TryUnblockCurrentItem);
  ItemDroppedEvent(item);
  Changed();
}

void ItemHolder::TryUnblockCurrentItem() {
  // Keep the item alive: this object may have the last reference to it.
  if (const auto held = item) held->Unblock();
}

void ItemHolder::Release() {
  // Clears item before any event is raised, so listeners find the holder empty and a repeated call
  // returns at once. Listeners get the old item in ItemRemovedEvent, then null in
  // ItemDroppedEvent.
  const auto released = std::exchange(item, nullptr);
  if (!released) return;
  released->ChangedEvent.Remove(this, &ItemHolder::Changed);
  released->DestroyedEvent.Remove(this, &ItemHolder::TryUnblockCurrentItem);
  ItemRemovedEvent(released);
  ItemDroppedEvent(nullptr);
  Changed();
}

void ItemHolder::Changed() {
  // Raised even while the look is frozen. Only the picture keeps its old state.
  ItemChangedEvent();
  if (!item || !item->IsLookFrozen()) itemTranslation->SetTranslation(item.get());
}

}  // namespace game
