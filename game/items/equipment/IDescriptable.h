#pragma once

#include <string>

namespace game {

// A component of an item that adds a text to the item's description.
class IDescriptable {
 public:
  virtual ~IDescriptable() = default;
  virtual std::string GetDescription() const = 0;
};

}  // namespace game
