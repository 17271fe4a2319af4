// Bonuses that were rolled from a range. The roll is kept in per cent, so that they follow when
// the range changes, and grow with the item.
#pragma once

#include <string>
#include <vector>

#include "game/items/equipment/FixedStatName.h"

namespace game {

enum class Rarity : int;

// The saved form of one: the id of the asset that rolled it, and the roll.
struct RandomModifierData {
  std::string id;
  int per = 0;

  static void Describe(engine::Description<RandomModifierData>& d);
};

class RandomStatModifier {
 public:
  // No roll is below 0 or above 100. Those that no asset has rolled have no id.
  RandomStatModifier(std::string ownId, engine::Ref<const FixedStatName> stat, float minValue,
                     float maxValue, game::ModifierType type, int roll);

  const FixedStatName& StatName() const { return *statName; }
  float Value() const { return value; }
  game::ModifierType ModifierType() const { return modifierType; }
  int Per() const { return per; }
  void SetValuePer(int roll);
  // Whatever the roll.
  bool IsSure() const { return baseMinValue == baseMaxValue; }

  // Each growth comes on top of those before it, until the next Reset.
  void SetLevel(int lvl);
  void SetRarity(Rarity rarity);
  void SetEnchantment(int enchantment);
  void Multiply(float factor);
  void Reset();
  bool IsLevelable() const;
  bool IsEnchantable() const;

  RandomModifierData GetData() const { return {id, per}; }
  float GetScore(EquipmentTypeEnum equipment, int equipmentLevel) const;
  // With the range as far as it has grown.
  operator StatModifier() const;

  // Good rolls shine.
  std::string ToString() const;
  std::string ToString(const engine::Color& globalColor) const;
  std::string ToString(const engine::Color& globalColor, const engine::Color& valueColor) const;
  engine::Color GetValueColor() const;
  VisualStatModifier ToVisualStatModifier() const;

 private:
  void RecalculateValue();

  std::string id;
  engine::Ref<const FixedStatName> statName;
  float baseMinValue;
  float baseMaxValue;
  game::ModifierType modifierType;
  int per = 0;
  float value = 0;
  float increasement = 1;
};

// In the order that players see.
void SortByStatName(std::vector<RandomStatModifier>& modifiers);

}  // namespace game
