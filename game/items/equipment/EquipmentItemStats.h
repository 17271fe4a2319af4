#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/characters/classes/EquipmentType.h"
#include "game/items/equipment/BaseEquipmentStatModifier.h"
#include "game/items/equipment/RandomStatModifier.h"

namespace game {

class ItemInstance;

// Calculates the stats that a piece of equipment gives its wearer. Modifiers on the item that fit
// one of its base stats raise that base stat. The wearer gets all others directly.
class EquipmentItemStats {
 public:
  EquipmentItemStats(const game::EquipmentType& type, EquipmentVersion ownVersion)
      : equipmentType(&type), version(ownVersion) {}

  // Call Recalculate after changing any of the following lists.
  std::vector<BaseEquipmentStatModifier> baseStatModifiers;
  // Main modifiers are only shown, and counted in the gear score. Unlike additional modifiers, they
  // have no effect on the wearer.
  std::vector<RandomStatModifier> mainStatModifiers;
  std::vector<RandomStatModifier> additionalStatModifiers;
  // A gem or a card in the item. In an empty socket, "item" is null.
  struct Inserted {
    std::shared_ptr<const ItemInstance> item;
    std::vector<FixedStatModifier> modifiers;
  };
  std::vector<Inserted> inserted;

  void Recalculate(int newLvl, Rarity rarity, int newEnchantment);

  const std::vector<StatModifier>& GetStatModifiers() const { return statModifiers; }
  float GetItemGearScore() const;
  // Returns the stats that grow with the enchantment, with their present values.
  std::vector<VisualStatModifier> GetEnchantableModifiers() const;
  // Returns the stats that grow with the level, with their present values.
  std::vector<VisualStatModifier> GetReforgeableModifiers() const;
  std::string GetDescription() const;

 private:
  void Give(const StatModifier& modifier);
  bool DoesIncreaseBaseStat(const StatModifier& modifier) const;
  std::vector<std::string> DescribeBaseStats() const;
  std::vector<std::string> DescribeAdditionalModifiers() const;
  std::string Describe(const RandomStatModifier& modifier) const;
  std::string Describe(const Inserted& place) const;

  engine::Ref<const game::EquipmentType> equipmentType;
  EquipmentVersion version;
  std::vector<StatModifier> statModifiers;
  int lvl = 1;
  int enchantment = 0;
};

}  // namespace game
