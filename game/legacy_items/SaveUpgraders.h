// Bring what older games saved to what the game of today expects, once the player is there.
#pragma once

#include "engine/object/Component.h"

namespace game {

class Player;

// All characters had one purse. Who plays first gets what is in it, and room for his things.
class CurrencyUpgrader : public engine::Component {
 public:
  void TryUpgrade(Player& player);
  static void Describe(engine::Description<CurrencyUpgrader>& d);
};

// Takes every enchantment off and pays it back. For a change of what enchantments cost: each call
// does so, whatever they have cost.
class EnchantmentCompensator : public engine::Component {
 public:
  void TryCompensate(Player& player);
  static void Describe(engine::Description<EnchantmentCompensator>& d);
};

}  // namespace game
