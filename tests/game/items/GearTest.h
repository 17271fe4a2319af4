// Base class for tests of equipment. Tests set the factors by which level, rarity and enchantment
// multiply the stats of gear.
#pragma once

#include "game/items/equipment/EquipmentItem.h"
#include "tests/game/items/ItemsTest.h"

namespace game {

// The formulas that the game uses point to members of this fixture. A test can therefore change a
// factor at any time, and the next evaluation uses it.
class GearTest : public ItemsTest {
 protected:
  // Ignores its input, so a test doesn't depend on the real curves. A factor of 1 leaves stats as
  // they are.
  template <class Input>
  struct Factor : Formula<Input> {
    float factor = 1;
    float Evaluate(Input) const override { return factor; }
  };

  GearTest() {
    files.LevelStatFormula = &level;
    itemFiles.RarityStatFormula = &rarity;
    itemFiles.EnchantmentStatFormula = &enchantment;
    itemFiles.MagicSubstanceAsset = assets.Get<ResourceItemBase>("test/dust");
    // The order matters: modifiers refer to these stat names, the group "test/many" refers to
    // modifiers, and the bow refers to both modifiers and the group. Initialize comes last.
    for (const char* stat : {"Defense", "MinDamage", "MaxDamage", "Damage"}) {
      AddContent(std::string("test/stats/") + stat,
                 std::string("{'$class': 'FixedStatName', 'levelable': true, 'statName': '") +
                     stat + "'}");
    }
    AddModifier("armor", "Defense", 100, 200);
    // Equal limits make the value independent of the roll.
    AddModifier("min", "MinDamage", 10, 10);
    AddModifier("max", "MaxDamage", 20, 20);
    AddModifier("harder", "Defense", 0, 100, "ItemPercent");
    AddModifier("sharper", "Damage", 0, 10);
    AddContent("test/many", R"({'$class': 'EquipmentModifierAssetsGroup',
        'possibleStatModifiers': ['test/modifiers/harder', 'test/modifiers/sharper']})");
    AddGear("bow",
            "'baseStatModifiers': ['test/modifiers/min', 'test/modifiers/max'], "
            "'randomModifiersAsset': 'test/many'",
            "epic");
    itemFiles.Initialize();
  }

  // Loads the asset at once, so the stat name must have been added before. The list
  // statModifierAssets is where the id has to be entered for a lookup such as
  // TryGetStatModifierAsset("armor").
  void AddModifier(const std::string& id, const std::string& stat, int min, int max,
                   const std::string& type = "Flat") {
    AddContent("test/modifiers/" + id, "{'$class': 'EquipmentStatModifierAsset', 'id': '" + id +
                                           "', 'statName': 'test/stats/" + stat +
                                           "', 'modifierType': '" + type +
                                           "', 'minValue': " + std::to_string(min) +
                                           ", 'maxValue': " + std::to_string(max) + "}");
    itemFiles.statModifierAssets.push_back(
        assets.Get<EquipmentStatModifierAsset>("test/modifiers/" + id));
  }
  // fields is appended after a comma, so it must hold at least one field and must not end in a
  // comma.
  void AddGear(const std::string& id, const std::string& fields,
               const std::string& itemRarity = "common") {
    AddItem(id, "EquipmentItemBase",
            "'equipmentType': 'items/equipment_types/bow', "
            "'requiredClasses': 'characters/classes/all', " +
                fields,
            itemRarity);
  }
  // Gives null if the id names an item that isn't equipment.
  std::shared_ptr<EquipmentItem> MakeGear(const std::string& id) {
    return std::dynamic_pointer_cast<EquipmentItem>(Make(id));
  }

  Factor<int> level;
  Factor<Rarity> rarity;
  Factor<int> enchantment;
};

}  // namespace game
