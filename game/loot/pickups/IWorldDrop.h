#pragma once

#include <memory>

#include "game/foundation/Interaction.h"

namespace game {

class Item;

// An item that lies in the world and can be taken.
class IWorldDrop : public IInteractable {
 public:
  bool IsPickup() const override { return true; }
  virtual const std::shared_ptr<game::Item>& Item() const = 0;
};

// Its name, and how many there are, in the colour of its rarity.
IInteractable::Data DescribeDrop(const Item& item);

}  // namespace game
