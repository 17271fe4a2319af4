#pragma once

#include <memory>
#include <string>

#include "game/items/money/Currencies.h"

namespace game {

class CardItem;
class EquipmentItem;
class ItemInstance;
class Player;

// Puts cards into equipment, and takes them out again.
class Enchanter {
 public:
  static bool CanBeEnchanted(const ItemInstance* item);
  // One of the stack goes in. If not, the message tells the player why.
  static bool Enchant(ItemInstance* item, CardItem* enchantment, std::string& message);
  static Price GetDisenchantPrice(const EquipmentItem& item);
  // For gold; the card goes into the player's bag.
  static bool Disenchant(Player& player, EquipmentItem* item);
};

}  // namespace game
