#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Authored.h"

namespace game {

// The names are in StatName.h. Include StatName.h only where you need a name: whenever a stat is
// added, all files that include it are compiled again.
enum class StatName : int;

// How a modifier changes a stat. The types from ItemPercent to Base are only for the values of
// items; Stat ignores them.
ENGINE_ENUM(ModifierType, std::uint8_t, Flat, Percent, Multiplier, ItemPercent, FlatDynamic,
            PercentDynamic, Base, OverrideBase);

// Whether modifiers of this type grow with the level, or with the enchantment, of their item.
bool IsLevelable(ModifierType type);
bool IsEnchantable(ModifierType type);
// Part of the key by which an item's list of stats is sorted (see SortByStatName). The highest
// number comes first.
int GetOrder(ModifierType type);

// One change of one stat, made by equipment, an effect, a skill or another stat. To undo the
// change, remove an equal modifier: one with the same stat, value and type.
struct StatModifier {
  StatName name;
  float Value = 0;
  game::ModifierType ModifierType = game::ModifierType::Flat;
  // The range from which the value was rolled. Both are equal to the value if it wasn't rolled.
  float MinValue = 0;
  float MaxValue = 0;
  // Marks a modifier that was improved on its item. Players see its value in another color.
  bool increased = false;

  StatModifier();
  StatModifier(StatName stat, float value, game::ModifierType type)
      : StatModifier(stat, value, value, value, type) {}
  StatModifier(StatName stat, float min, float value, float max, game::ModifierType type)
      : name(stat), Value(value), ModifierType(type), MinValue(min), MaxValue(max) {}
  // Rolls a value from this range, with two decimals.
  static StatModifier Rolled(StatName stat, float min, float max, game::ModifierType type);

  void RollValue();
  void MultiplyBy(float factor);
  StatModifier operator*(float factor) const;
  StatModifier operator/(float divider) const;
  // The position of the value within its range, in whole percent. 100 if the value wasn't rolled.
  int GetPersent() const;

  bool operator==(const StatModifier& other) const;

  static void Describe(engine::Description<StatModifier>& description);
};

}  // namespace game
