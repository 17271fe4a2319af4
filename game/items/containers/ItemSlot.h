#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;

// Whether an item may be put somewhere. If not, it says why, as the player reads it.
using Limitation = std::function<bool(const Item& item, std::string& whyFalse)>;

// Where items can be put, if its rules allow it.
class IItemPlaceable {
 public:
  virtual ~IItemPlaceable() = default;

  const std::vector<Limitation>& GetLimitations() const { return limitations; }
  // Returns the number by which the rule can be taken away again.
  std::size_t AddLimitation(Limitation rule);
  void RemoveLimitation(std::size_t number) { limitations[number] = nullptr; }

  // No item can be put anywhere. The warning tells the player why not, by the first rule that
  // refuses.
  bool CanBePlaced(const Item* item, bool callWarning) const;

 private:
  std::vector<Limitation> limitations;  // none where one was taken away
};

// Holds one item or none. When the item is destroyed, such as a stack that was used up, the slot
// becomes empty by itself.
class ItemSlot : public engine::Tracked, public IItemPlaceable {
 public:
  const std::shared_ptr<game::Item>& Item() const { return item; }
  bool HasItem() const { return item != nullptr; }
  bool IsEmpty() const { return !item; }

  // Asks no rule: those are for what players do.
  void SetItem(std::shared_ptr<game::Item> newItem);
  void RemoveItem() { SetItem(nullptr); }

  // Told of another item, or null; of a change of the same one; after both.
  engine::Event<game::Item*> ItemChanged;
  engine::Event<> ItemValuesChanged;
  engine::Event<> Changed;

  // The player drops an item here that lies in another slot: it is refused, put onto a like stack,
  // or the two slots swap.
  void ResolveReplacing(const std::shared_ptr<game::Item>& droppedItem);
  // A stack was dropped from the first slot onto the second, and the player wants to be asked how
  // much of it to move. While nobody listens, all of it moves.
  static inline engine::Event<ItemSlot&, ItemSlot&> SplitAskedEvent;

  // Puts them into the slots by position, and empties the slots behind them. A list of slots may
  // hold slots or pointers to them.
  template <class Slots>
  static void SetItems(Slots& slots, const std::vector<std::shared_ptr<game::Item>>& items) {
    std::size_t i = 0;
    for (ItemSlot& slot : slots) slot.Hold(i < items.size() ? items[i] : nullptr), ++i;
    for (ItemSlot& slot : slots) slot.CallItemChanged();
  }
  // By position, with nothing for an empty slot.
  template <class Slots>
  static std::vector<std::shared_ptr<game::Item>> GetItems(const Slots& slots) {
    std::vector<std::shared_ptr<game::Item>> items;
    for (const ItemSlot& slot : slots) items.push_back(slot.Item());
    return items;
  }

 private:
  // Without telling anybody. What moves between slots is first in its new places, then all are
  // told: nobody sees it in two places or in none.
  void Hold(std::shared_ptr<game::Item> newItem);
  void CallItemChanged();
  void CallItemValuesChanged();

  std::shared_ptr<game::Item> item;
};

}  // namespace game
