#pragma once

#include <memory>
#include <vector>

#include "engine/object/Event.h"

namespace game {

class Item;

// A list of items that a window can show while the list changes. Every subclass also derives from
// engine::Tracked.
class IItemContainer {
 public:
  virtual ~IItemContainer() = default;
  // In the order in which they are shown.
  virtual std::vector<std::shared_ptr<Item>> GetItems() const = 0;

  int Count() const { return static_cast<int>(GetItems().size()); }
  engine::Event<> ChangedEvent;
};

}  // namespace game
