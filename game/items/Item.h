#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/items/tooltip/ItemInspectionData.h"

namespace engine {
template <class T>
class Description;
}

namespace game {

class FixedRarity;
class FixedSubrarity;
class ItemSlot;
enum class CurrencyType : int;

// The saved form of an item. An empty slot in a saved list is an empty ObjectData.
struct ObjectData {
  // The item's class, for items from older versions of the game. Empty for all others.
  std::string Type;
  std::string SerializedObject;

  bool IsEmpty() const { return Type.empty() && SerializedObject.empty(); }
  static void Describe(engine::Description<ObjectData>& d);
};

// An item that a player can own, for example a sword or a stack of ore. All holders share it
// (std::shared_ptr) and release it on DestroyedEvent.
class Item : public engine::Tracked,
             public std::enable_shared_from_this<Item>,
             public IItemTranslatable,
             public IItemInspectable {
 public:
  // The localization key of the item's name.
  virtual const std::string& Name() const = 0;
  std::string LocalizedName() const;
  // Returns a text such as "[Iron sword]", in the colour of the item's rarity, for messages.
  std::string ToString() const;
  virtual std::string GetDescription() const = 0;
  virtual std::string GetLocalizedItemType() const;

  virtual const engine::Ref<FixedRarity>& Rarity() const = 0;
  virtual const engine::Ref<FixedSubrarity>& Subrarity() const = 0;
  virtual engine::Ref<engine::Sprite> Icon() const = 0;
  // The value of the whole stack. Merchants pay half of it.
  virtual int GetPrice(CurrencyType currency) const = 0;

  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  // True when the player has locked the item, so that it can't be sold, melted or thrown away.
  bool Locked() const { return locked; }
  void SetLocked(bool value);

  // True when the item belongs to one hero only: it can't be put into the storage that all heroes
  // share.
  bool Bound() const { return bound; }
  void SetBound(bool value);
  virtual bool IsBoundOrContainsBoundElements() const { return bound; }

  // True while a window or a workbench uses the item. Other code leaves a blocked item alone. The
  // window or workbench passes "onUnblocked" to Block(). This function is called once, when the
  // item is unblocked or when something else blocks it.
  bool Blocked() const { return blocked; }
  void Block(std::function<void()> onUnblocked);
  void Unblock();
  // True while slots keep showing the item as it was when FreezeLook(true) was called. A workbench
  // uses this to hide the result of an attempt until its animation reveals it. Ends with
  // FreezeLook(false) or Unblock().
  bool IsLookFrozen() const { return isLookFrozen; }
  void FreezeLook(bool on);

  // Null while the item lies in no slot.
  ItemSlot* Slot() const { return slot.Get(); }
  void SetSlot(ItemSlot* newSlot);

  // Raises the events on which all holders release the item.
  void Destroy();
  // Returns a copy, which lies in no slot and isn't blocked.
  virtual std::shared_ptr<Item> Clone() const = 0;

  // Call this after each change of the item. Windows then show the change, and the next save
  // includes it.
  void CallChanged();
  engine::Event<> ChangedEvent;
  engine::Event<> DestroyedEvent;
  // Called after the listeners of DestroyedEvent. Unlike them, these listeners are copied with the
  // item.
  std::vector<engine::Delegate<Item&>> DestroyedEventSelf;

  // The item as JSON text for save files.
  const std::string& GetSavedText() const;

 protected:
  Item() = default;
  Item(const Item& other);
  virtual ObjectData GetObjectData() const = 0;
  // Makes the next save include a change. Unlike CallChanged, raises no event.
  void ForgetSavedText() { savedText.clear(); }

 private:
  DescriptionElement GetValuesDescription() const;

  engine::Ref<ItemSlot> slot;
  std::function<void()> whenUnblocked;
  bool blocked = false;
  bool isLookFrozen = false;
  bool locked = false;
  bool bound = false;
  mutable std::string savedText;  // cache of GetSavedText; empty after a change
};

}  // namespace game
