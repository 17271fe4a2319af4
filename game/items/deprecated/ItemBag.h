#pragma once

#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class ItemInstance;

// Collects items in the order in which they are added. Raises an event for each new item.
class ItemBag {
 public:
  using Items = std::vector<std::shared_ptr<ItemInstance>>;

  void AddItem(std::shared_ptr<ItemInstance> item) {
    items.push_back(std::move(item));
    CallChangedEvent();
  }
  void CallChangedEvent() { ChangedEvent(items); }

  engine::Event<const Items&> ChangedEvent;

 private:
  Items items;
};

}  // namespace game
