/*
 * Scores a stat for equipment and turns modifiers with a fixed value into the forms used
 * elsewhere: StatModifier for calculations and text for display. A FixedStatModifier refers to its
 * stat through an asset and dereferences it in each conversion, so statName must be set first.
 * None of these functions changes the modifier itself.
 */
#include "game/items/equipment/FixedStatName.h"

#include "engine/content/Describe.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"

namespace game {

ENGINE_CLASS(FixedStatName);

// The growth formula is optional. Without it, a point is worth the same at every level. With it, a
// base score of 2 and a growth of 1.5 give 3.
float FixedStatName::GetScore(int equipmentLevel) const {
  float score = game::GetScore(statName);
  return scoreLevelGrowthFormula ? score * scoreLevelGrowthFormula->Evaluate(equipmentLevel)
                                 : score;
}

void FixedStatName::Describe(engine::Description<FixedStatName>& d) {
  d.Field("statName", &FixedStatName::statName)
      .Field("statValueType", &FixedStatName::statValueType)
      .Field("levelable", &FixedStatName::levelable)
      .Field("enchantable", &FixedStatName::enchantable)
      .Field("scoreLevelGrowthFormula", &FixedStatName::scoreLevelGrowthFormula)
      .Field("decimalPlaces", &FixedStatName::decimalPlaces);
}

FixedStatModifier::operator StatModifier() const {
  StatModifier modifier(*statName, value, modifierType);
  modifier.increased = increased;
  return modifier;
}

FixedStatModifier FixedStatModifier::operator*(float factor) const {
  FixedStatModifier product = *this;
  product.value *= factor;
  return product;
}

// Goes through StatModifier to carry "increased" along. The overload below leaves it out, as its
// colours come from the caller.
std::string FixedStatModifier::ToString() const {
  return game::ToString(StatModifier(*this), true, true);
}

std::string FixedStatModifier::ToString(const engine::Color& globalColor,
                                        const engine::Color& valueColor) const {
  return game::ToString(StatLine{*statName, value, modifierType}, true, true, globalColor,
                        valueColor);
}

void FixedStatModifier::Describe(engine::Description<FixedStatModifier>& d) {
  d.Needed("statName", &FixedStatModifier::statName)
      .Field("value", &FixedStatModifier::value)
      .Field("modifierType", &FixedStatModifier::modifierType)
      .Field("increased", &FixedStatModifier::increased);
}

}  // namespace game
