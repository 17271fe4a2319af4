// Slots and items that the player moves by dragging.
#pragma once

#include <functional>
#include <memory>

#include "engine/canvas/PointerEvents.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/items/containers/ItemSlot.h"

namespace engine {
class Canvas;
class CanvasGroup;
}  // namespace engine

namespace game {

class ItemTranslation;

// Shows the item in a slot. A tap opens the item's window. The player can also drag the item to
// another slot.
class ItemUI : public engine::Component,
               public engine::IPointerClick,
               public engine::IDragBegin,
               public engine::IDrag,
               public engine::IDragEnd {
 public:
  const std::shared_ptr<game::Item>& Item() const { return item; }
  void SetItem(std::shared_ptr<game::Item> newItem);
  // Returns the item that is being dragged, or else the item in the slot. These can differ: with a
  // second finger, the player can turn the page during the drag, which gives the slot another item.
  const std::shared_ptr<game::Item>& Dragged() const { return dragged ? dragged : item; }
  // Highlights the item itself, also while it is dragged. To highlight the slot, use
  // ItemSlotUI::ShowPointerLight.
  void ShowLight(bool on);

  void OnPointerClick(const engine::PointerEvent&) override;
  void OnDragBegin(const engine::PointerEvent&) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnDragEnd(const engine::PointerEvent&) override;

  static void Describe(engine::Description<ItemUI>& d);

 protected:
  void LateUpdate() override;
  void OnEnable() override {
    PutBack();
    // Draw the item again, because the hero may have reached the level for this item in the
    // meantime.
    SetDirty();
  }
  void OnDisable() override { PutBack(); }

 private:
  // Makes LateUpdate draw the item again, once for all changes of a frame.
  void SetDirty() { dirty = true; }
  void UpdateUI();
  void PutBack();

  engine::Ref<ItemTranslation> translation;
  engine::Ref<engine::SceneObject> lightFrame;
  engine::Ref<engine::SceneObject> blockedFrame;
  // During a drag, the canvas draws the item above everything else, and the group lets the pointer
  // reach what lies below the item.
  engine::Ref<engine::Canvas> translationCanvas;
  engine::Ref<engine::CanvasGroup> group;
  std::shared_ptr<game::Item> item;
  std::shared_ptr<game::Item> dragged;  // null while the item isn't dragged
  bool dirty = true;
};

// The item that the player is dragging. Null when it has left its slot, or when the player drags
// something else.
std::shared_ptr<Item> DraggedItem(const engine::PointerEvent& event);

// Shows one slot of a container or of the hero's equipment, and accepts items that are dropped on
// it.
class ItemSlotUI : public engine::Component, public engine::IDrop {
 public:
  // Null for a slot that the player hasn't bought yet.
  void SetItemSlot(game::ItemSlot* slot);
  game::ItemSlot* ItemSlot() const { return itemSlot.Get(); }
  bool Locked() const { return !itemSlot; }
  // Highlights the slot while the player drags an item that fits into it.
  void ShowPointerLight(bool on);
  void OnDrop(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<ItemSlotUI>& d);

 private:
  void OnItemChanged(Item* item);

  engine::Ref<ItemUI> itemUI;
  engine::Ref<engine::SceneObject> pointerLight;
  engine::Ref<engine::SceneObject> lockedVisuals;
  engine::Ref<game::ItemSlot> itemSlot;
};

// The slot of a workbench, for the item to work on. The item also stays in its slot in the bag, but
// nothing else can use it meanwhile. The player releases it with a tap, or by dragging it away.
class ItemHolder : public engine::Component,
                   public IItemPlaceable,
                   public engine::IDrop,
                   public engine::IPointerClick,
                   public engine::IDrag,
                   public engine::IDragEnd {
 public:
  const std::shared_ptr<game::Item>& Item() const { return item; }

  // If a limitation refuses the item, only warns the player. SetItem ignores the limitations.
  void TrySetItem(const std::shared_ptr<game::Item>& newItem);
  void SetItem(const std::shared_ptr<game::Item>& newItem);
  void TryUnblockCurrentItem();

  void OnDrop(const engine::PointerEvent& event) override;
  void OnPointerClick(const engine::PointerEvent&) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnDragEnd(const engine::PointerEvent&) override;

  engine::Event<> TappedEmptyEvent;
  // Passes the new item, or null when the slot has become empty.
  engine::Event<const std::shared_ptr<game::Item>&> ItemDroppedEvent;
  engine::Event<const std::shared_ptr<game::Item>&> ItemRemovedEvent;
  engine::Event<> ItemChangedEvent;

  static void Describe(engine::Description<ItemHolder>& d);

 protected:
  void OnEnable() override { PutBack(); }
  void OnDisable() override { TryUnblockCurrentItem(); }

 private:
  void Release();
  void Changed();
  void PutBack();

  engine::Ref<ItemTranslation> itemTranslation;
  // Enabled during a drag, so that the item is drawn above everything else.
  engine::Ref<engine::Canvas> translationCanvas;
  std::shared_ptr<game::Item> item;
};

}  // namespace game
