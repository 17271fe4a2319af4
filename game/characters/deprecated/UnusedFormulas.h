// Formulas that no content file (JSON) names at present. The formulas in use are in
// content/formulas/.
#pragma once

#include "engine/content/Asset.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/Formulas.h"
#include "game/foundation/Rarity.h"

namespace game {

class TierStatIncreasementFormula : public Formula<int> {
 public:
  float Evaluate(int tier) const override;
  static void Describe(engine::Description<TierStatIncreasementFormula>&) {}
};

class PowerFormula : public Formula<int> {
 public:
  float Evaluate(int value) const override;
  static void Describe(engine::Description<PowerFormula>&) {}
};

class EnemyHealthForluma : public Formula<int> {
 public:
  float Evaluate(int level) const override;
  static void Describe(engine::Description<EnemyHealthForluma>&) {}
};

class EnemyDamageForluma : public Formula<int> {
 public:
  float Evaluate(int level) const override;
  static void Describe(engine::Description<EnemyDamageForluma>&) {}
};

class EnemyDropQualityFormula : public Formula<int> {
 public:
  float Evaluate(int level) const override;
  static void Describe(engine::Description<EnemyDropQualityFormula>&) {}
};

class SpecialModifierRarityFormula : public Formula<Rarity> {
 public:
  float Evaluate(Rarity rarity) const override;
  static void Describe(engine::Description<SpecialModifierRarityFormula>&) {}
};

class DefenseFormula : public Formula<float> {
 public:
  float Evaluate(float value) const override;
  static void Describe(engine::Description<DefenseFormula>&) {}
};

// Multiplies the values of several formulas. A formula that isn't set counts as 1.
class EquipmentModifiersGrowthFormula : public engine::Asset {
 public:
  float Evaluate(int level, Rarity rarity, int enchantment, int tier) const;
  static void Describe(engine::Description<EquipmentModifiersGrowthFormula>& description);

 private:
  engine::Ref<Formula<int>> levelFormula;
  engine::Ref<Formula<Rarity>> rarityFormula;
  engine::Ref<Formula<int>> enchantmentFormula;
  engine::Ref<Formula<int>> tierFormula;
};

// Evaluates another formula for a stat's value. Before that, divides the value by the level plus
// 10, so that the same value has less effect at a higher level.
class StatFormula : public engine::Asset {
 public:
  float Evaluate(float value, int level) const;
  static void Describe(engine::Description<StatFormula>& description);

 private:
  engine::Ref<Formula<float>> formula;
  float inputMultiplier = 1;
  float outputAddition = 0;
  float outputMultiplier = 1;
};

}  // namespace game
