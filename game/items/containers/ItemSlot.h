#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;

// Decides whether an item may be put somewhere. If not, sets "whyFalse" to the reason, as a text
// for the player.
using Limitation = std::function<bool(const Item& item, std::string& whyFalse)>;

// Base of everything into which players can put items. Its limitations decide which items it
// accepts.
class IItemPlaceable {
 public:
  virtual ~IItemPlaceable() = default;

  const std::vector<Limitation>& GetLimitations() const { return limitations; }
  // Returns the number with which RemoveLimitation removes the rule.
  std::size_t AddLimitation(Limitation rule);
  void RemoveLimitation(std::size_t number) { limitations[number] = nullptr; }

  // Whether all limitations accept the item. Null, which stands for no item, is always accepted.
  // With "callWarning", the player sees the reason of the first limitation that refuses.
  bool CanBePlaced(const Item* item, bool callWarning) const;

 private:
  // Has an empty function in place of each removed limitation, so that the others keep their
  // numbers.
  std::vector<Limitation> limitations;
};

// Holds one item or none. When the item is destroyed, such as a stack that was used up, the slot
// becomes empty by itself.
class ItemSlot : public engine::Tracked, public IItemPlaceable {
 public:
  const std::shared_ptr<game::Item>& Item() const { return item; }
  bool HasItem() const { return item != nullptr; }
  bool IsEmpty() const { return !item; }

  // Doesn't check the limitations, which only apply to what players do.
  void SetItem(std::shared_ptr<game::Item> newItem);
  void RemoveItem() { SetItem(nullptr); }

  // ItemChanged: the slot holds another item now, or none (null).
  // ItemValuesChanged: the item in the slot has changed.
  // Changed: raised after either of them.
  engine::Event<game::Item*> ItemChanged;
  engine::Event<> ItemValuesChanged;
  engine::Event<> Changed;

  // Handles an item that the player has dragged here from another slot. Refuses it, adds it to the
  // stack in this slot, or swaps the items of the two slots.
  void ResolveReplacing(const std::shared_ptr<game::Item>& droppedItem);
  // Raised when the player has dragged a stack to an empty slot, if the settings say that the
  // player wants to choose how much of a stack to move. Passes the slot of the stack and the empty
  // slot. If this event has no listeners, the whole stack moves.
  static inline engine::Event<ItemSlot&, ItemSlot&> SplitAskedEvent;

  // Puts the first item into the first slot, and so on. Empties the remaining slots.
  template <class Slots>
  static void SetItems(Slots& slots, const std::vector<std::shared_ptr<game::Item>>& items) {
    std::size_t i = 0;
    for (ItemSlot& slot : slots) slot.Hold(i < items.size() ? items[i] : nullptr), ++i;
    for (ItemSlot& slot : slots) slot.CallItemChanged();
  }
  // Returns one entry for each slot: its item, or null if the slot is empty.
  template <class Slots>
  static std::vector<std::shared_ptr<game::Item>> GetItems(const Slots& slots) {
    std::vector<std::shared_ptr<game::Item>> items;
    for (const ItemSlot& slot : slots) items.push_back(slot.Item());
    return items;
  }

 private:
  // Changes the item without raising an event. When items move between slots, call this for all
  // slots before raising any event. Otherwise listeners would see an item in two slots or in none.
  void Hold(std::shared_ptr<game::Item> newItem);
  void CallItemChanged();
  void CallItemValuesChanged();

  std::shared_ptr<game::Item> item;
};

}  // namespace game
