#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;

// Holds items that a container had to accept although it was full. Moves them into the container as
// soon as there is room.
class OverflowItemContainer : public engine::Tracked {
 public:
  // "ownAdd" puts an item into the container, and returns false when the container is full.
  explicit OverflowItemContainer(std::function<bool(const std::shared_ptr<Item>&)> ownAdd)
      : add(std::move(ownAdd)) {}

  // The waiting items, the oldest first.
  const std::vector<std::shared_ptr<Item>>& Items() const { return items; }
  bool HasItems() const { return !items.empty(); }
  bool Contains(const Item& item) const;

  void AddItem(std::shared_ptr<Item> item);
  void RemoveItem(const Item& item);
  // Calls TryRelease at the end of the frame, once for all changes until then.
  void TryReleaseDelayed();
  // Moves items into the container while there is room, beginning with the newest.
  void TryRelease();

  engine::Event<> ChangedEvent;

 private:
  std::function<bool(const std::shared_ptr<Item>&)> add;
  std::vector<std::shared_ptr<Item>> items;
  bool iterating = false;
};

}  // namespace game
