#pragma once

#include "engine/object/Component.h"

namespace game {

class Player;

// Removes all enchantments of a player's items, and pays back the crystals that they have cost.
// Meant for an update that changes these costs. No file in content/ calls it.
class EnchantmentCompensator : public engine::Component {
 public:
  void TryCompensate(Player& player);
  static void Describe(engine::Description<EnchantmentCompensator>& d);
};

}  // namespace game
