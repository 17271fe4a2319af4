#pragma once

#include <memory>

#include "game/foundation/Interaction.h"

namespace game {

class Item;

// An item on the ground that the hero can pick up.
class IWorldDrop : public IInteractable {
 public:
  bool IsPickup() const override { return true; }
  virtual const std::shared_ptr<game::Item>& Item() const = 0;
};

// Returns what the button for an item on the ground shows: the item's name in the colour of its
// rarity, its amount and its icon.
IInteractable::Data DescribeDrop(const Item& item);

}  // namespace game
