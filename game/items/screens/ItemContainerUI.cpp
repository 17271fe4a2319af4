/*
 * Shows item containers in pages and lets the player expand, sort and empty them or split their
 * stacks. ItemContainerUI binds a fixed set of tiles to the container's slots and redraws them
 * when its events or the page buttons call for it, while the search for better gear waits for
 * LateUpdate. StorageOpener supplies the container when the view is first enabled with a player
 * present, and ItemMoverUI needs two views that already have theirs. MoveItemsWindow works apart
 * from them on two slots and checks both again before it moves anything.
 */
#include "game/items/screens/ItemContainerUI.h"

#include <algorithm>
#include <utility>

#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/equipment/Equipment.h"
#include "game/items/screens/FilterWindow.h"
#include "game/items/screens/GearComparison.h"
#include "game/items/screens/ItemSlots.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/presentation/widgets/choices/PageButtons.h"
#include "game/presentation/widgets/choices/Tick.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"

namespace game {

ENGINE_CLASS(OverflowItemContainerUI);
ENGINE_CLASS(ItemContainerUI);
ENGINE_CLASS(StorageOpener);
ENGINE_CLASS(ItemMoverUI);
ENGINE_CLASS(MoveItemsWindow);

void OverflowItemContainerUI::Describe(engine::Description<OverflowItemContainerUI>& d) {
  d.Base<Window>().Needed("panel", &OverflowItemContainerUI::panel);
}

void OverflowItemContainerUI::Open(const std::vector<std::shared_ptr<Item>>& items) {
  panel->SetTranslation(ItemTranslationsPanel::Shown(items.begin(), items.end()));
  Window::Open();
}

void ItemContainerUI::Describe(engine::Description<ItemContainerUI>& d) {
  d.Needed("slots", &ItemContainerUI::slots)
      .Needed("lockedPanels", &ItemContainerUI::lockedPanels)
      .Needed("pages", &ItemContainerUI::pages)
      .Needed("betterBefore", &ItemContainerUI::betterBefore)
      .Needed("betterAfter", &ItemContainerUI::betterAfter)
      .Needed("overflowButton", &ItemContainerUI::overflowButton)
      .Needed("overflowItemContainerUI", &ItemContainerUI::overflowItemContainerUI)
      .Needed("expandButton", &ItemContainerUI::expandButton)
      .Needed("expandButtonText", &ItemContainerUI::expandButtonText)
      .Field("initializedEvent", &ItemContainerUI::initializedEvent)
      .Method("Expand", &ItemContainerUI::Expand)
      .Method("OpenOverflowContainer", &ItemContainerUI::OpenOverflowContainer)
      .Method("SortByType", &ItemContainerUI::SortByType)
      .Method("SortByRarity", &ItemContainerUI::SortByRarity);
}

// Needs a current player, who is used without a check. A second call would add the handlers again.
// initializedEvent comes last, so its listeners find a view that is already filled.
void ItemContainerUI::Initialize(ItemContainer& ownContainer) {
  container = &ownContainer;
  // Counts the largest possible capacity, not the current one, so the player can also turn to
  // pages whose rows are still to be bought.
  pages->SetCount(container->MaxPossibleCapacity(), static_cast<int>(slots.size()));
  pages->Turned.Add(this, &ItemContainerUI::UpdateSlots);
  container->ExpandedEvent.Add(this, &ItemContainerUI::UpdateSlots);
  container->ChangedEvent.Add(this, &ItemContainerUI::LookForBetterGear);
  if (auto* worn = Player::Current()->Object().Get<Equipment>()) {
    worn->ChangedEvent.Add(this, &ItemContainerUI::LookForBetterGear);
  }
  container->OverflowItemContainer().ChangedEvent.Add(this, &ItemContainerUI::UpdateOverflowButton);
  UpdateSlots();
  UpdateOverflowButton();
  initializedEvent(container->Wallet());
}

// Looks just at the tiles of the current page. A tile without a slot counts as empty, so a page of
// locked rows is left as well.
void ItemContainerUI::LeaveEmptyPage() {
  const bool isEmpty = std::ranges::none_of(slots, [](const auto& each) {
    const ItemSlot* slot = each->ItemSlot();
    return slot && !slot->IsEmpty();
  });
  if (isEmpty) pages->ResetPage();
}

// Tile i shows slot First() + i. With 30 tiles, a first index of 30 and 40 slots, tiles 0 to 9
// show slots 30 to 39, and the other 20 tiles get null.
void ItemContainerUI::UpdateSlots() {
  auto& all = container->Slots();
  for (std::size_t i = 0; i < slots.size(); ++i) {
    const std::size_t index = static_cast<std::size_t>(pages->First()) + i;
    slots[i]->SetItemSlot(index < all.size() ? &all[index] : nullptr);
  }
  UpdateRows();
  LookForBetterGear();
}

// Looks for better equipment at most once in a frame, however often the items change.
void ItemContainerUI::LateUpdate() {
  auto* worn = Player::Current() ? Player::Current()->Object().Get<Equipment>() : nullptr;
  // The exchange must stay last in this condition. While the container or the equipment is
  // missing, the flag remains set and the search is made in a later frame.
  if (!container || !worn || !std::exchange(looksForGear, false)) return;
  const auto first = static_cast<std::size_t>(pages->First());
  // The current page is left out. With 30 tiles and a first index of 30, the first search gets the
  // bounds 0 and 30, and the second starts at 60.
  betterBefore->SetActive(GearComparison::HasBetter(*worn, *container, 0, first));
  betterAfter->SetActive(GearComparison::HasBetter(*worn, *container, first + slots.size(),
                                                   container->Slots().size()));
}

void ItemContainerUI::UpdateRows() {
  // Needs at least one panel, and a number of tiles that the panels divide evenly. For example, 30
  // tiles and 5 panels give 6 tiles in a row.
  const std::size_t inRow = slots.size() / lockedPanels.size();
  const CapacityExpansion* next = container->TryGetNextExpansion();
  // Hidden first, because the loop shows the button again only if the row to buy next is on this
  // page.
  expandButton->SetActive(false);
  for (std::size_t row = 0; row < lockedPanels.size(); ++row) {
    const auto first = slots.begin() + static_cast<std::ptrdiff_t>(row * inRow);
    const bool isLocked = std::all_of(first, first + static_cast<std::ptrdiff_t>(inRow),
                                      [](const auto& slot) { return slot->Locked(); });
    lockedPanels[row]->SetActive(isLocked);
    const std::size_t index = static_cast<std::size_t>(pages->First()) + row * inRow;
    // Players buy the rows in order, so only the first locked row gets the button.
    if (!isLocked || !next || index != container->Slots().size()) continue;
    expandButton->SetActive(true);
    expandButton->SetPosition(lockedPanels[row]->Position());
    expandButtonText->SetText(next->Price.ToStringNoColor());
  }
}

void ItemContainerUI::UpdateOverflowButton() {
  overflowButton->SetActive(container->IsOverflowed());
}

void ItemContainerUI::Expand() {
  const CapacityExpansion* next = container->TryGetNextExpansion();
  // There is nothing left to buy.
  if (!next) return;
  // The player answers later, so the action keeps its own reference to the container and checks it
  // then. The view isn't redrawn here, since UpdateSlots listens to ExpandedEvent.
  UserInterface::GenericWindows().GetDefaultWindow().Open(
      Localize("ItemContainerExpansion"), Localize("ItemContainerExpansionDescription"),
      next->Price.ToStringNoColor(), [bag = container] {
        if (bag) bag->TryBuyNextExpansion(*Player::Current());
      });
}

void ItemContainerUI::OpenOverflowContainer() {
  overflowItemContainerUI->Open(container->OverflowItemContainer().Items());
}

void ItemContainerUI::SortByType() {
  if (!container) return;
  container->SortByType();
  // Must follow the sorting, which can move the items of this page elsewhere.
  LeaveEmptyPage();
}
void ItemContainerUI::SortByRarity() {
  if (!container) return;
  container->SortByRarity();
  LeaveEmptyPage();
}

void StorageOpener::Describe(engine::Description<StorageOpener>& d) {
  d.Field("shared", &StorageOpener::shared);
}

// Runs each time the object is enabled. The check of Container() keeps Initialize to a single
// call, and without a player the next enabling tries again.
void StorageOpener::OnEnable() {
  auto& view = RequireComponent<ItemContainerUI>(*this);
  if (view.Container() || !Player::Current()) return;
  PlayerItems& items = PlayerItems::Of(*Player::Current());
  view.Initialize(shared ? items.SharedStorage() : items.PersonalStorage());
}

void ItemMoverUI::Describe(engine::Description<ItemMoverUI>& d) {
  d.Needed("filterWindow", &ItemMoverUI::filterWindow)
      .Needed("receiver", &ItemMoverUI::receiver)
      .Needed("transmitter", &ItemMoverUI::transmitter)
      .Method("Open", &ItemMoverUI::Open);
}

void ItemMoverUI::Open() {
  const engine::Ref from = transmitter->Container(), to = receiver->Container();
  // A view has no container until it is initialized, for example if its storage hasn't been opened
  // yet.
  if (!from || !to) return;
  filterWindow->Open(from->GetItems(), [this, from, to](const ItemContainer::Items& chosen) {
    // The player may take a while to choose, so both containers are checked again.
    if (!from || !to) return;
    to->PutAllItemsFrom(*from, chosen);
    // Comes after the move, which can free slots for the items that wait in the overflow.
    from->OverflowItemContainer().TryRelease();
    Open();  // show the remaining items
  });
}

void MoveItemsWindow::Describe(engine::Description<MoveItemsWindow>& d) {
  d.Base<Window>()
      .Needed("rarityImage", &MoveItemsWindow::rarityImage)
      .Needed("iconImage", &MoveItemsWindow::iconImage)
      .Needed("nameText", &MoveItemsWindow::nameText)
      .Needed("amountText", &MoveItemsWindow::amountText)
      .Needed("amountInOldSlotText", &MoveItemsWindow::amountInOldSlotText)
      .Needed("amountInNewSlotText", &MoveItemsWindow::amountInNewSlotText)
      .Needed("slider", &MoveItemsWindow::slider)
      .Needed("dontAskTick", &MoveItemsWindow::dontAskTick)
      .Method("MoveOnClick", &MoveItemsWindow::MoveOnClick);
}

// Compares the item's present slot with the one it was dragged from, so an item that has moved on
// gives null. An item that can't be stacked gives null too.
IStackable* MoveItemsWindow::Stack() const {
  const bool isThere = item && droppedSlot && item->Slot() == droppedSlot.Get();
  return isThere ? dynamic_cast<IStackable*>(item.get()) : nullptr;
}

void MoveItemsWindow::Open(ItemSlot& from, ItemSlot& to) {
  // The window is opened many times. Without this flag, every opening would add the handlers once
  // more.
  if (!std::exchange(listens, true)) {
    slider->Changed.Add(this, &MoveItemsWindow::ShowAmounts);
    dontAskTick->Changed.Add(this, &MoveItemsWindow::SetAsks);
  }
  // Stack() reads item and droppedSlot, so both must be set before it is called.
  droppedSlot = &from;
  slotToMoveTo = &to;
  item = from.Item();
  const IStackable* stack = Stack();
  // Items that can't be stacked don't open the window.
  if (!stack) return;
  const ItemTranslationData data = item->GetTranslationData();
  rarityImage->SetSprite(data.RaritySprite);
  rarityImage->SetColor(data.RarityColor);
  iconImage->SetSprite(data.IconSprite);
  nameText->SetText(item->LocalizedName());
  nameText->SetColor(GetColor(*item->Rarity()));
  amountText->SetText(Localize("Amount:") + " " + std::to_string(stack->Amount()));
  slider->SetRange(1, stack->Amount());
  // The slider starts at the whole stack. It is set silently, so ShowAmounts has to be called by
  // hand.
  slider->SetValueSilently(stack->Amount());
  ShowAmounts(stack->Amount());
  dontAskTick->SetValue(SaveSystem::Settings().GetInt("DivideAsk") == 0, false);
  Window::Open();
}

// With a stack of 20 and the slider at 5, the new slot shows 5 and the old one 15. If the stack is
// gone, the old slot shows 0.
void MoveItemsWindow::ShowAmounts(double moved) {
  const IStackable* stack = Stack();
  const int amount = ToInt(moved);
  amountInNewSlotText->SetText(std::to_string(amount));
  amountInOldSlotText->SetText(std::to_string(stack ? stack->Amount() - amount : 0));
}

void MoveItemsWindow::SetAsks(bool dontAsk) {
  // The stored value is the opposite of the tick: 0 means don't ask. Open reads it the same way.
  SaveSystem::Settings().SetInt("DivideAsk", dontAsk ? 0 : 1);
}

// Moves nothing if the stack or its new slot has changed since the window was opened. Otherwise
// items could be lost or doubled.
void MoveItemsWindow::MoveOnClick() {
  IStackable* stack = Stack();
  const int amount = ToInt(slider->Value());
  // The slider's range dates from the opening, so the stack may have shrunk below the chosen
  // amount since then.
  if (stack && slotToMoveTo && slotToMoveTo->IsEmpty() && stack->Amount() >= amount) {
    // The new slot gets a copy with the chosen amount, and the original stays in its slot with the
    // rest. Moving 5 of 20 gives a copy of 5 and leaves 15.
    auto moved = item->Clone();
    dynamic_cast<IStackable&>(*moved).SetAmount(amount);
    slotToMoveTo->SetItem(moved);
    stack->AddAmount(-amount);
  }
  Close();
}

// Lets go of the item. Stack() then returns null, so a late click moves nothing.
void MoveItemsWindow::OnClosed() { item = nullptr; }

}  // namespace game
