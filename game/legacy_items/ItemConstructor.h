#pragma once

#include <memory>
#include <string>

#include "game/foundation/Rarity.h"
#include "game/legacy_items/Armor.h"

namespace game {

// Makes one old item, again and again: what lies about in the places has a list of these.
class ItemConstructor : public engine::Asset {
 public:
  // Null when it names an item that there isn't.
  virtual std::shared_ptr<Item> GetItemCopy() const = 0;

  static void Describe(engine::Description<ItemConstructor>&) {}
};

// A piece of armour of its own.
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
