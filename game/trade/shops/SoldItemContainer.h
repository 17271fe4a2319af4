#pragma once

#include "game/foundation/collections/Lists.h"
#include "game/items/containers/IItemContainer.h"

namespace game {

// Keeps the items that the player has sold, the oldest first, so that they can be bought back. When
// it is full, each new item replaces the oldest.
class SoldItemContainer : public engine::Tracked, public IItemContainer {
 public:
  explicit SoldItemContainer(std::size_t capacity) : maxCapacity(capacity) {}

  void AddItem(std::shared_ptr<Item> item) {
    if (items.size() == maxCapacity) items.erase(items.begin());
    items.push_back(std::move(item));
    ChangedEvent();
  }
  void RemoveItem(const std::shared_ptr<Item>& item) {
    std::erase(items, item);
    ChangedEvent();
  }
  bool HasItem(const std::shared_ptr<Item>& item) const { return Contains(items, item); }
  std::vector<std::shared_ptr<Item>> GetItems() const override { return items; }

 private:
  std::size_t maxCapacity;
  std::vector<std::shared_ptr<Item>> items;
};

}  // namespace game
