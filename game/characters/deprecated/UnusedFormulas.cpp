/*
 * Computes balancing numbers from levels, tiers, rarities and stat values. Most classes are fixed
 * curves without state. EquipmentModifiersGrowthFormula and StatFormula instead combine other
 * formula assets that content assigns to them.
 */
#include "game/characters/deprecated/UnusedFormulas.h"

#include <cmath>

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(TierStatIncreasementFormula);
ENGINE_CLASS(PowerFormula);
ENGINE_CLASS(EnemyHealthForluma);
ENGINE_CLASS(EnemyDamageForluma);
ENGINE_CLASS(EnemyDropQualityFormula);
ENGINE_CLASS(SpecialModifierRarityFormula);
ENGINE_CLASS(DefenseFormula);
ENGINE_CLASS(EquipmentModifiersGrowthFormula);
ENGINE_CLASS(StatFormula);

float TierStatIncreasementFormula::Evaluate(int tier) const {
  // Linear: tier 1 gives 1, tier 2 gives 2.25 and tier 3 gives 3.5.
  return 1.25f * static_cast<float>(tier - 1) + 1;
}

float PowerFormula::Evaluate(int value) const {
  auto x = static_cast<float>(value);
  // Quadratic up to 100, then linear. A value of 50 gives 26, while 100 and 101 both give 101.
  return value <= 100 ? 0.01f * x * x + 1 : x;
}

float EnemyHealthForluma::Evaluate(int level) const {
  // Close to 1 at level 1 and about 4.51 at level 100.
  return std::pow(static_cast<float>(level), 2.25f) / 9000 + 1;
}

float EnemyDamageForluma::Evaluate(int level) const {
  auto x = static_cast<float>(level);
  float damage = (std::pow(x, 2.25f) / 33000 + 1) * 0.75f;
  // Below level 20 a ramp weakens the damage, from a factor of 0.24 at level 1. The factor would
  // reach 1 at level 20, so the curve has no jump there.
  return level >= 20 ? damage : (0.04f * x + 0.2f) * damage;
}

float EnemyDropQualityFormula::Evaluate(int level) const {
  auto x = static_cast<float>(level);
  // Level 100 gives about 3.27.
  return x * x / 4400 + 1;
}

float SpecialModifierRarityFormula::Evaluate(Rarity rarity) const {
  switch (rarity) {
    case Rarity::Rare:
      return 1.34f;
    case Rarity::Epic:
      return 1.67f;
    case Rarity::Legendary:
      return 2;
    case Rarity::Mythical:
      return 2.34f;
    // Rarities not listed above stay at the neutral factor.
    default:
      return 1;
  }
}

// A percentage with diminishing returns: 0 gives 0, 100 gives 50 and 300 gives 75. The value must
// stay above -100, where the divisor becomes zero.
float DefenseFormula::Evaluate(float value) const { return (1 - 100 / (value + 100)) * 100; }

float EquipmentModifiersGrowthFormula::Evaluate(int level, Rarity rarity, int enchantment,
                                                int tier) const {
  float growth = 1;
  if (levelFormula) growth *= levelFormula->Evaluate(level);
  if (rarityFormula) growth *= rarityFormula->Evaluate(rarity);
  if (enchantmentFormula) growth *= enchantmentFormula->Evaluate(enchantment);
  if (tierFormula) growth *= tierFormula->Evaluate(tier);
  return growth;
}

void EquipmentModifiersGrowthFormula::Describe(
    engine::Description<EquipmentModifiersGrowthFormula>& description) {
  description.Field("levelFormula", &EquipmentModifiersGrowthFormula::levelFormula)
      .Field("rarityFormula", &EquipmentModifiersGrowthFormula::rarityFormula)
      .Field("enchantmentFormula", &EquipmentModifiersGrowthFormula::enchantmentFormula)
      .Field("tierFormula", &EquipmentModifiersGrowthFormula::tierFormula);
}

float StatFormula::Evaluate(float value, int level) const {
  // With inputMultiplier 10, a value of 500 at level 40 becomes 500 / 50 * 10 = 100. A
  // DefenseFormula turns that into 50, and outputMultiplier 0.01 makes it 0.5.
  float input = value / static_cast<float>(level + 10) * inputMultiplier;
  return outputAddition + formula->Evaluate(input) * outputMultiplier;
}

void StatFormula::Describe(engine::Description<StatFormula>& description) {
  description.Needed("formula", &StatFormula::formula)
      .Field("inputMultiplier", &StatFormula::inputMultiplier)
      .Field("outputAddition", &StatFormula::outputAddition)
      .Field("outputMultiplier", &StatFormula::outputMultiplier);
}

}  // namespace game
