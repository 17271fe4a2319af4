#pragma once

#include "engine/object/Component.h"

namespace game {

class Player;

// Removes all enchantments of a player's items, and pays the crystals back that they cost. Meant
// for an update that changes these costs; no content calls it at present.
class EnchantmentCompensator : public engine::Component {
 public:
  void TryCompensate(Player& player);
  static void Describe(engine::Description<EnchantmentCompensator>& d);
};

}  // namespace game
