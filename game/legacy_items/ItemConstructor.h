#pragma once

#include <memory>
#include <string>

#include "game/foundation/Rarity.h"
#include "game/legacy_items/Armor.h"

namespace game {

// Describes one old item, of which it can create any number. A Collectable lists these as its
// content.
class ItemConstructor : public engine::Asset {
 public:
  // Null if the item no longer exists.
  virtual std::shared_ptr<Item> GetItemCopy() const = 0;

  static void Describe(engine::Description<ItemConstructor>&) {}
};

// A piece of armour whose values all stand in content.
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
