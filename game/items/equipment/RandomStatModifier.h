// Modifiers of equipment with a random value from a range. The item saves only the roll, in percent
// of the range. So the value of an existing item changes when the range is changed in the JSON. The
// value also grows with the level and the enchantment of the item.
#pragma once

#include <string>
#include <vector>

#include "game/items/equipment/FixedStatName.h"

namespace game {

enum class Rarity : int;

// The saved form of a modifier: the id of the asset that rolled it, and the roll in percent.
struct RandomModifierData {
  std::string id;
  int per = 0;

  static void Describe(engine::Description<RandomModifierData>& d);
};

class RandomStatModifier {
 public:
  // Limits "roll" to 0 to 100. "ownId" is empty for modifiers that weren't rolled by an asset.
  RandomStatModifier(std::string ownId, engine::Ref<const FixedStatName> stat, float minValue,
                     float maxValue, game::ModifierType type, int roll);

  const FixedStatName& StatName() const { return *statName; }
  float Value() const { return value; }
  game::ModifierType ModifierType() const { return modifierType; }
  int Per() const { return per; }
  void SetValuePer(int roll);
  // True when every roll gives the same value.
  bool IsSure() const { return baseMinValue == baseMaxValue; }

  // Each of these functions multiplies the value once more. A second SetLevel, for example, doesn't
  // replace the first one. Call Reset to remove all factors.
  void SetLevel(int lvl);
  void SetRarity(Rarity rarity);
  void SetEnchantment(int enchantment);
  void Multiply(float factor);
  void Reset();
  bool IsLevelable() const;
  bool IsEnchantable() const;

  RandomModifierData GetData() const { return {id, per}; }
  float GetScore(EquipmentTypeEnum equipment, int equipmentLevel) const;
  // The result also contains the range of possible values, multiplied in the same way as the value.
  operator StatModifier() const;

  // The following functions highlight good rolls.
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

// Sorts modifiers for display: by stat and type.
void SortByStatName(std::vector<RandomStatModifier>& modifiers);

}  // namespace game
