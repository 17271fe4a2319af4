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

// Shows the items that wait for room in a container.
class OverflowItemContainerUI : public Window {
 public:
  void Open(const std::vector<std::shared_ptr<Item>>& items);

  static void Describe(engine::Description<OverflowItemContainerUI>& d);

 private:
  engine::Ref<ItemTranslationsPanel> panel;
};

// Shows a container, such as the bag, in pages. When the player turns the page, the same
// ItemSlotUIs show other slots. Locked panels cover the rows that the player hasn't bought yet.
class ItemContainerUI : public engine::Component {
 public:
  engine::AuthoredEvent<Wallet&> initializedEvent;

  // Call this only once.
  void Initialize(ItemContainer& ownContainer);
  // Null before Initialize.
  ItemContainer* Container() const { return container.Get(); }

  // Returns to the first page if the current page is empty. Otherwise the player could think that
  // the whole container is empty.
  void LeaveEmptyPage();
  // Asks the player whether to buy more slots.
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

  // The slots of one page, row by row.
  std::vector<engine::Ref<ItemSlotUI>> slots;
  // There is one panel for each row. It covers the row until the player has bought it.
  std::vector<engine::Ref<engine::SceneObject>> lockedPanels;
  engine::Ref<PageButtons> pages;
  // Visible when an earlier page, or a later one, has an item that is better than what the hero
  // wears.
  engine::Ref<engine::SceneObject> betterBefore;
  engine::Ref<engine::SceneObject> betterAfter;
  bool looksForGear = false;
  engine::Ref<engine::SceneObject> overflowButton;
  engine::Ref<OverflowItemContainerUI> overflowItemContainerUI;
  engine::Ref<engine::SceneObject> expandButton;
  engine::Ref<engine::Label> expandButtonText;
  engine::Ref<ItemContainer> container;
};

// Shows one of the player's storages in the ItemContainerUI on the same object. The storage is only
// loaded when the player opens it for the first time.
class StorageOpener : public engine::Component {
 public:
  static void Describe(engine::Description<StorageOpener>& d);

 protected:
  void OnEnable() override;

 private:
  // Whether to show the storage that all heroes share.
  bool shared = false;
};

// Moves all items that the player chooses by filters from one container to another.
class ItemMoverUI : public engine::Component {
 public:
  void Open();

  static void Describe(engine::Description<ItemMoverUI>& d);

 private:
  engine::Ref<FilterWindow> filterWindow;
  engine::Ref<ItemContainerUI> receiver;
  engine::Ref<ItemContainerUI> transmitter;
};

// Asks the player how much of a stack to move to another slot.
class MoveItemsWindow : public Window {
 public:
  void Open(ItemSlot& from, ItemSlot& to);
  void MoveOnClick();

  static void Describe(engine::Description<MoveItemsWindow>& d);

 protected:
  void OnClosed() override;

 private:
  // Null when the stack has left its slot since the window was opened.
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
