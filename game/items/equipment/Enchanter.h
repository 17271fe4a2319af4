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
  // Puts one card of the stack into the item. If that isn't possible, returns false and sets
  // "message" to the reason, as a text for the player.
  static bool Enchant(ItemInstance* item, CardItem* enchantment, std::string& message);
  static Price GetDisenchantPrice(const EquipmentItem& item);
  // Takes the card out of the item and puts it into the player's bag. The player pays for this in
  // gold.
  static bool Disenchant(Player& player, EquipmentItem* item);
};

}  // namespace game
