/*
 * Calculates the value of a rolled modifier from three parts: the base range, the roll in percent
 * and one running factor for level, rarity and enchantment. A change goes into the roll or the
 * factor and then through RecalculateValue, which derives the value anew. Code that changes one of
 * these parts must therefore call it, or the value that scores, conversions and texts read is out
 * of date. The factor doesn't remember what it is made of, so changing only the level means a
 * Reset and then applying all factors again.
 */
#include "game/items/equipment/RandomStatModifier.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/items/ItemFiles.h"

namespace game {
namespace {

constexpr engine::Color highModifierColor = engine::Color::Hex(0xC79232);
constexpr engine::Color veryHighModifierColor = engine::Color::Hex(0xFFD600);

}  // namespace

void RandomModifierData::Describe(engine::Description<RandomModifierData>& d) {
  d.Field("id", &RandomModifierData::id).Field("per", &RandomModifierData::per);
}

RandomStatModifier::RandomStatModifier(std::string ownId, engine::Ref<const FixedStatName> stat,
                                       float minValue, float maxValue, game::ModifierType type,
                                       int roll)
    : id(std::move(ownId)),
      statName(stat),
      baseMinValue(minValue),
      baseMaxValue(maxValue),
      modifierType(type) {
  // Must come after the range is set, because it already calculates the value. The factor is still
  // 1 here.
  SetValuePer(roll);
}

void RandomStatModifier::SetValuePer(int roll) {
  per = std::clamp(roll, 0, 100);
  RecalculateValue();
}

void RandomStatModifier::RecalculateValue() {
  // Convert before dividing: in whole numbers, every roll below 100 would give a share of 0.
  float share = static_cast<float>(per) / 100;
  // A range of 10 to 20, a roll of 25 and a factor of 2 give 2 * (10 * 0.25 + 10) = 25.
  value = increasement * ((baseMaxValue - baseMinValue) * share + baseMinValue);
}

// Both the stat and the type of the modifier must allow growth. Otherwise SetLevel leaves the
// value as it is.
bool RandomStatModifier::IsLevelable() const {
  return statName->Levelable() && game::IsLevelable(modifierType);
}

bool RandomStatModifier::IsEnchantable() const {
  return statName->Enchantable() && game::IsEnchantable(modifierType);
}

void RandomStatModifier::SetLevel(int lvl) {
  if (IsLevelable()) Multiply(CharacterFiles::Instance()->LevelStatFormula->Evaluate(lvl));
}

// Applies to every modifier, while level and enchantment depend on the stat and the type.
void RandomStatModifier::SetRarity(Rarity rarity) {
  Multiply(ItemFiles::Instance()->RarityStatFormula->Evaluate(rarity));
}

void RandomStatModifier::SetEnchantment(int enchantment) {
  if (IsEnchantable()) {
    Multiply(ItemFiles::Instance()->EnchantmentStatFormula->Evaluate(enchantment));
  }
}

void RandomStatModifier::Multiply(float factor) {
  increasement *= factor;
  RecalculateValue();
}

// Keeps the roll, so the value returns to its place in the base range.
void RandomStatModifier::Reset() {
  increasement = 1;
  RecalculateValue();
}

float RandomStatModifier::GetScore(EquipmentTypeEnum equipment, int equipmentLevel) const {
  return GetGearScore({*statName, value, modifierType}, equipment, equipmentLevel);
}

RandomStatModifier::operator StatModifier() const {
  return {*statName, baseMinValue * increasement, value, increasement * baseMaxValue, modifierType};
}

std::string RandomStatModifier::ToString() const { return ToString(engine::Color::Hex(0x00A3FF)); }

std::string RandomStatModifier::ToString(const engine::Color& globalColor) const {
  // Rolls from 85 count as very high and those from 65 to 84 as high. Lower ones use the global
  // colour, so their value doesn't stand out.
  return ToString(globalColor, per > 84   ? veryHighModifierColor
                               : per > 64 ? highModifierColor
                                          : globalColor);
}

std::string RandomStatModifier::ToString(const engine::Color& globalColor,
                                         const engine::Color& valueColor) const {
  return game::ToString(StatLine{*statName, value, modifierType}, true, true, globalColor,
                        valueColor);
}

engine::Color RandomStatModifier::GetValueColor() const {
  return per >= 70 ? highModifierColor : NormalValueColor;
}

VisualStatModifier RandomStatModifier::ToVisualStatModifier() const {
  return {*statName, value, GetValueColor()};
}

void SortByStatName(std::vector<RandomStatModifier>& modifiers) {
  // Puts the highest sum of both orders first. The stable sort keeps modifiers with equal sums in
  // their present order.
  std::ranges::stable_sort(modifiers, std::greater(), [](const RandomStatModifier& modifier) {
    return GetOrder(modifier.StatName()) + GetOrder(modifier.ModifierType());
  });
}

}  // namespace game
