#pragma once

#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;

// Items that somebody looks at while they change. Also Tracked.
class IItemContainer {
 public:
  virtual ~IItemContainer() = default;
  // In their order.
  virtual std::vector<std::shared_ptr<Item>> GetItems() const = 0;

  int Count() const { return static_cast<int>(GetItems().size()); }
  engine::Event<> ChangedEvent;
};

}  // namespace game
