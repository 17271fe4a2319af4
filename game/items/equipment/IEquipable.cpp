/*
 * Adds up the prices of enchantment steps, which each item sets for itself through
 * GetEnchantPrice.
 */
#include "game/items/equipment/IEquipable.h"

namespace game {

int IEnchantable::GetNextEnchantPrice() const {
  return Enchantment() < MaxEnchantment() ? GetEnchantPrice(Enchantment() + 1) : 0;
}

// Steps count from 1: enchantment 3 costs the prices of steps 1, 2 and 3, and enchantment 0 costs
// nothing.
int IEnchantable::GetTotalPrice(int enchantment) const {
  int total = 0;
  for (int step = 1; step <= enchantment; ++step) total += GetEnchantPrice(step);
  return total;
}

}  // namespace game
