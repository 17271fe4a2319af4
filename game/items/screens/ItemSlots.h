// Items that the player moves with a finger.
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

// An item in a slot. A touch opens its window, and it can be dragged to where it fits.
class ItemUI : public engine::Component,
               public engine::IPointerClick,
               public engine::IDragBegin,
               public engine::IDrag,
               public engine::IDragEnd {
 public:
  const std::shared_ptr<game::Item>& Item() const { return item; }
  void SetItem(std::shared_ptr<game::Item> newItem);
  // The item under the dragging finger, or else that of the slot. A second finger may turn the page
  // during the drag, and give the slot another item.
  const std::shared_ptr<game::Item>& Dragged() const { return dragged ? dragged : item; }
  // Marks the item itself, wherever it is dragged. Its slot has a mark of its own.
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
    SetDirty();  // meanwhile the character may have grown enough to use it
  }
  void OnDisable() override { PutBack(); }

 private:
  // Several changes in a frame are drawn once.
  void SetDirty() { dirty = true; }
  void UpdateUI();
  void PutBack();

  engine::Ref<ItemTranslation> translation;
  engine::Ref<engine::SceneObject> lightFrame;
  engine::Ref<engine::SceneObject> blockedFrame;
  // On while it is dragged: above all else, and not in the way of what lies below the finger.
  engine::Ref<engine::Canvas> translationCanvas;
  engine::Ref<engine::CanvasGroup> group;
  std::shared_ptr<game::Item> item;
  std::shared_ptr<game::Item> dragged;  // null while no finger holds it
  bool dirty = true;
};

// What the player drags right now; null when that isn't an item.
std::shared_ptr<Item> DraggedItem(const engine::PointerEvent& event);

// Shows one slot of a bag or of what is worn, and takes what is dropped there.
class ItemSlotUI : public engine::Component, public engine::IDrop {
 public:
  // None for a place that hasn't been bought yet.
  void SetItemSlot(game::ItemSlot* slot);
  game::ItemSlot* ItemSlot() const { return itemSlot.Get(); }
  bool Locked() const { return !itemSlot; }
  // Marks it as one where the dragged item fits.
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

// The place of a machine for what it works on. The item stays in its slot meanwhile, but nobody
// else can use it. A tap gives it back, and so does dragging it away.
class ItemHolder : public engine::Component,
                   public IItemPlaceable,
                   public engine::IDrop,
                   public engine::IPointerClick,
                   public engine::IDrag,
                   public engine::IDragEnd {
 public:
  const std::shared_ptr<game::Item>& Item() const { return item; }

  // If the rules allow it.
  void TrySetItem(const std::shared_ptr<game::Item>& newItem);
  void SetItem(const std::shared_ptr<game::Item>& newItem);
  void TryUnblockCurrentItem();

  void OnDrop(const engine::PointerEvent& event) override;
  void OnPointerClick(const engine::PointerEvent&) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnDragEnd(const engine::PointerEvent&) override;

  engine::Event<> TappedEmptyEvent;
  // Null when it was let go.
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
  engine::Ref<engine::Canvas> translationCanvas;  // on while it is dragged: above all else
  std::shared_ptr<game::Item> item;
};

}  // namespace game
