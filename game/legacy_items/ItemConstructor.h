#pragma once

#include <memory>
#include <string>

#include "game/foundation/Rarity.h"
#include "game/legacy_items/Armor.h"

namespace game {

// Creates copies of one item from an old version of the game. A Collectable has a list of
// ItemConstructors for the items that the hero finds in it.
class ItemConstructor : public engine::Asset {
 public:
  // Null if the item no longer exists.
  virtual std::shared_ptr<Item> GetItemCopy() const = 0;

  static void Describe(engine::Description<ItemConstructor>&) {}
};

// Creates a piece of armour. All of its values are set in the content files (JSON).
class ArmorConstructor : public ItemConstructor {
 public:
  std::shared_ptr<Item> GetItemCopy() const override;

  static void Describe(engine::Description<ArmorConstructor>& d);

 private:
  std::string Name;
  game::Rarity Rarity = game::Rarity::Common;
  EquipmentTypeEnum ArmorType = EquipmentTypeEnum::Helmet;
  int Lvl = 1;
  bool Unique = false;
  Armor::Modifiers mainModifiers;
  Armor::Modifiers specialModifiers;
};

}  // namespace game
