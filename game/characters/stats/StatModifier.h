#pragma once

#include "engine/content/Enum.h"
#include "engine/object/Authored.h"

namespace game {

// Its names lie in StatName.h, which grows with each new one: only those who use them include it.
enum class StatName : int;

// How a modifier changes a stat. Those from ItemPercent to Base stand on items only, and a stat
// takes no notice of them.
ENGINE_ENUM(ModifierType, std::uint8_t, Flat, Percent, Multiplier, ItemPercent, FlatDynamic,
            PercentDynamic, Base, OverrideBase);

// Only these grow with an item's level and enchantment.
bool IsLevelable(ModifierType type);
bool IsEnchantable(ModifierType type);
// For sorting lists that players see.
int GetOrder(ModifierType type);

// One change of one stat, as equipment, effects, skills and rules make it. Whoever adds it removes
// an equal one later; equal means the same stat, value and kind.
struct StatModifier {
  StatName name;
  float Value = 0;
  game::ModifierType ModifierType = game::ModifierType::Flat;
  // The range from which the value was rolled; both equal the value when it wasn't.
  float MinValue = 0;
  float MaxValue = 0;
  // Shown in another colour: the item model marks what was improved.
  bool increased = false;

  StatModifier();
  StatModifier(StatName stat, float value, game::ModifierType type)
      : StatModifier(stat, value, value, value, type) {}
  StatModifier(StatName stat, float min, float value, float max, game::ModifierType type)
      : name(stat), Value(value), ModifierType(type), MinValue(min), MaxValue(max) {}
  // A value from this range, with two decimals.
  static StatModifier Rolled(StatName stat, float min, float max, game::ModifierType type);

  void RollValue();
  void MultiplyBy(float factor);
  StatModifier operator*(float factor) const;
  StatModifier operator/(float divider) const;
  // Where the value lies in its range, in whole per cent; 100 for a value that wasn't rolled.
  int GetPersent() const;

  bool operator==(const StatModifier& other) const;

  static void Describe(engine::Description<StatModifier>& description);
};

}  // namespace game
