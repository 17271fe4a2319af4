#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/items/containers/ItemContainer.h"
#include "game/presentation/widgets/windows/Window.h"

namespace engine {
class Button;
class Image;
class Label;
class Slider;
}  // namespace engine

namespace game {

class FilterWindow;
class ItemSlotUI;
class ItemTranslationsPanel;
class PageButtons;
class Tick;

// What waits for room in a bag.
class OverflowItemContainerUI : public Window {
 public:
  void Open(const std::vector<std::shared_ptr<Item>>& items);

  static void Describe(engine::Description<OverflowItemContainerUI>& d);

 private:
  engine::Ref<ItemTranslationsPanel> panel;
};

// A bag or a storage, page by page. The places are made once: a page only shows other slots in
// them. Those that can still be bought lie behind locked rows.
class ItemContainerUI : public engine::Component {
 public:
  engine::AuthoredEvent<Wallet&> initializedEvent;

  // Once.
  void Initialize(ItemContainer& ownContainer);
  // Null before.
  ItemContainer* Container() const { return container.Get(); }

  // Shows the first page if nothing lies on this one: nobody shall take the bag for empty.
  void LeaveEmptyPage();
  // Offers more room for money.
  void Expand();
  void OpenOverflowContainer();
  void SortByType();
  void SortByRarity();

  static void Describe(engine::Description<ItemContainerUI>& d);

 protected:
  void LateUpdate() override;

 private:
  void UpdateSlots();
  void UpdateRows();
  void UpdateOverflowButton();
  void LookForBetterGear() { looksForGear = true; }

  // Of one page, row after row.
  std::vector<engine::Ref<ItemSlotUI>> slots;
  // One over each row.
  std::vector<engine::Ref<engine::SceneObject>> lockedPanels;
  engine::Ref<PageButtons> pages;
  // Seen when the hero would be better off with something on an earlier page, or a later one.
  engine::Ref<engine::SceneObject> betterBefore;
  engine::Ref<engine::SceneObject> betterAfter;
  bool looksForGear = false;
  engine::Ref<engine::SceneObject> overflowButton;
  engine::Ref<OverflowItemContainerUI> overflowItemContainerUI;
  engine::Ref<engine::SceneObject> expandButton;
  engine::Ref<engine::Label> expandButtonText;
  engine::Ref<ItemContainer> container;
};

// Fills the view beside it with one of the player's storages, which is read from its file when it
// is opened for the first time.
class StorageOpener : public engine::Component {
 public:
  static void Describe(engine::Description<StorageOpener>& d);

 protected:
  void OnEnable() override;

 private:
  // By all characters.
  bool shared = false;
};

// Moves all that the player chooses from one bag to another.
class ItemMoverUI : public engine::Component {
 public:
  void Open();

  static void Describe(engine::Description<ItemMoverUI>& d);

 private:
  engine::Ref<FilterWindow> filterWindow;
  engine::Ref<ItemContainerUI> receiver;
  engine::Ref<ItemContainerUI> transmitter;
};

// Asks how much of a stack is to go to another slot.
class MoveItemsWindow : public Window {
 public:
  void Open(ItemSlot& from, ItemSlot& to);
  void MoveOnClick();

  static void Describe(engine::Description<MoveItemsWindow>& d);

 protected:
  void OnClosed() override;

 private:
  // Null when the item has gone meanwhile.
  IStackable* Stack() const;
  void ShowAmounts(double moved);
  void SetAsks(bool dontAsk);

  engine::Ref<engine::Image> rarityImage;
  engine::Ref<engine::Image> iconImage;
  engine::Ref<engine::Label> nameText;
  engine::Ref<engine::Label> amountText;
  engine::Ref<engine::Label> amountInOldSlotText;
  engine::Ref<engine::Label> amountInNewSlotText;
  engine::Ref<engine::Slider> slider;
  engine::Ref<Tick> dontAskTick;
  std::shared_ptr<Item> item;
  engine::Ref<ItemSlot> droppedSlot;
  engine::Ref<ItemSlot> slotToMoveTo;
  bool listens = false;
};

}  // namespace game
