#pragma once

#include <memory>
#include <string>
#include <vector>

#include "game/characters/classes/EquipmentType.h"
#include "game/items/equipment/BaseEquipmentStatModifier.h"
#include "game/items/equipment/RandomStatModifier.h"

namespace game {

class ItemInstance;

// What a piece of equipment gives its wearer: its base stats, raised by all that is on it and
// fits them, and the rest of its modifiers as they are.
class EquipmentItemStats {
 public:
  EquipmentItemStats(const game::EquipmentType& type, EquipmentVersion ownVersion)
      : equipmentType(&type), version(ownVersion) {}

  // Recalculate after any change of these.
  std::vector<BaseEquipmentStatModifier> baseStatModifiers;
  // Only shown and counted in the gear score: the wearer gets nothing from them.
  std::vector<RandomStatModifier> mainStatModifiers;
  std::vector<RandomStatModifier> additionalStatModifiers;
  // What was put into the item. Without an item it is an empty socket.
  struct Inserted {
    std::shared_ptr<const ItemInstance> item;
    std::vector<FixedStatModifier> modifiers;
  };
  std::vector<Inserted> inserted;

  void Recalculate(int newLvl, Rarity rarity, int newEnchantment);

  const std::vector<StatModifier>& GetStatModifiers() const { return statModifiers; }
  float GetItemGearScore() const;
  // Those that grow with the enchantment, and with the level, as they are now.
  std::vector<VisualStatModifier> GetEnchantableModifiers() const;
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
