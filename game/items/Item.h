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

// How an item, or an empty place among others, stands in a file.
struct ObjectData {
  // The class of items that older games made.
  std::string Type;
  std::string SerializedObject;

  bool IsEmpty() const { return Type.empty() && SerializedObject.empty(); }
  static void Describe(engine::Description<ObjectData>& d);
};

// Something that lies in a slot. Who holds it shares it, and lets go when it is destroyed.
class Item : public engine::Tracked,
             public std::enable_shared_from_this<Item>,
             public IItemTranslatable,
             public IItemInspectable {
 public:
  // The key of its name.
  virtual const std::string& Name() const = 0;
  std::string LocalizedName() const;
  // "[Iron sword]" in the colour of its rarity, for messages.
  std::string ToString() const;
  virtual std::string GetDescription() const = 0;
  virtual std::string GetLocalizedItemType() const;

  virtual const engine::Ref<FixedRarity>& Rarity() const = 0;
  virtual const engine::Ref<FixedSubrarity>& Subrarity() const = 0;
  virtual engine::Ref<engine::Sprite> Icon() const = 0;
  // Of the whole stack. Merchants pay half of it.
  virtual int GetPrice(CurrencyType currency) const = 0;

  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  // Kept by the player: it can't be sold, melted or thrown away.
  bool Locked() const { return locked; }
  void SetLocked(bool value);

  // Bound to the character, so that the shared storage refuses it.
  bool Bound() const { return bound; }
  void SetBound(bool value);
  virtual bool IsBoundOrContainsBoundElements() const { return bound; }

  // Held by a window or a machine, which others leave alone. Who blocks it next releases it first:
  // "onUnblocked" runs once, when this hold ends.
  bool Blocked() const { return blocked; }
  void Block(std::function<void()> onUnblocked);
  void Unblock();
  // Whether whoever shows it shows it as it was, because its machine will tell what has become of
  // it. That ends with the hold at the latest.
  bool HoldsStill() const { return holdsStill; }
  void FreezeLook(bool on);

  // Null while it lies in none.
  ItemSlot* Slot() const { return slot.Get(); }
  void SetSlot(ItemSlot* newSlot);

  // Tells everybody to let go of it.
  void Destroy();
  // Another one like this, in no slot and held by nobody.
  virtual std::shared_ptr<Item> Clone() const = 0;

  // Whatever changes on an item, this is called after it: who shows it looks again, and the next
  // save writes it anew.
  void CallChanged();
  engine::Event<> ChangedEvent;
  engine::Event<> DestroyedEvent;
  // Told after all others. Copies of the item keep these listeners.
  std::vector<engine::Delegate<Item&>> DestroyedEventSelf;

  // As it stands in a file.
  const std::string& GetSavedText() const;

 protected:
  Item() = default;
  Item(const Item& other);
  virtual ObjectData GetObjectData() const = 0;
  // After a change that nobody needs to hear of.
  void ForgetSavedText() { savedText.clear(); }

 private:
  DescriptionElement GetValuesDescription() const;

  engine::Ref<ItemSlot> slot;
  std::function<void()> whenUnblocked;
  bool blocked = false;
  bool holdsStill = false;
  bool locked = false;
  bool bound = false;
  mutable std::string savedText;  // empty after a change
};

}  // namespace game
