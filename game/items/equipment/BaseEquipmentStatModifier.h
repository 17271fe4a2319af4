#pragma once

#include <string>
#include <vector>

#include "game/items/equipment/FixedStatName.h"

namespace game {

// A base stat of a piece of equipment, such as the damage of a sword. Other modifiers on the same
// item can raise it.
class BaseEquipmentStatModifier {
 public:
  BaseEquipmentStatModifier(engine::Ref<const FixedStatName> stat, float value,
                            game::ModifierType type)
      : statName(stat), authoredValue(value), baseValue(value), modifierType(type) {}

  const FixedStatName& StatName() const { return *statName; }
  game::ModifierType ModifierType() const { return modifierType; }
  // Includes the growth by level and enchantment, but not the modifiers that were added.
  float BaseValue() const { return baseValue; }
  float Value() const { return (baseValue + flatIncreasement) * (1 + percentIncreasement / 100); }
  bool Increased() const { return !addedModifiers.empty(); }

  void SetLevel(int lvl);
  void SetEnchantment(int enchantment);
  void Reset();
  bool IsLevelable() const;
  bool IsEnchantable() const;

  // Raises this stat by a modifier. Returns false and changes nothing if the modifier is for
  // another stat, or if its type is neither Flat nor ItemPercent.
  bool TryAdd(const StatModifier& modifier);
  bool HasModifier(const StatModifier& modifier) const;

  float GetBaseValueScore(EquipmentTypeEnum equipment, int lvl) const;
  operator StatModifier() const { return {*statName, Value(), modifierType}; }
  VisualStatModifier GetVisualStatModifier() const;
  std::string ToString() const;
  // Returns two stats as one line, such as "Damage: 10-20".
  static std::string ToStringCombined(game::StatName label, const BaseEquipmentStatModifier& first,
                                      const BaseEquipmentStatModifier& second);

 private:
  std::string GetValueText(float shown) const;
  std::string GetPaintedValue() const;

  engine::Ref<const FixedStatName> statName;
  float authoredValue;
  float baseValue;
  game::ModifierType modifierType;
  float flatIncreasement = 0;
  float percentIncreasement = 0;
  std::vector<StatModifier> addedModifiers;
};

}  // namespace game
