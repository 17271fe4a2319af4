/*
 * Calculates a base stat of equipment and writes it as text. Level and enchantment multiply
 * baseValue in place, while TryAdd collects bonuses in separate sums that Value combines with it.
 * Reset undoes both, so a new calculation has to start there. The texts show the raised value,
 * followed by the base value if a modifier was added.
 */
#include "game/items/equipment/BaseEquipmentStatModifier.h"

#include "game/characters/CharacterFiles.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemFiles.h"

namespace game {
namespace {

// An empty increasedFrom leaves out the part in brackets.
std::string Line(StatName label, const std::string& value, const std::string& increasedFrom) {
  std::string text = GetIconCode(label) + " <color=#E9E9FF>" + Localize(ToStringCached(label)) +
                     ":</color> " + value;
  if (increasedFrom.empty()) return text;
  return text + " <style=BaseValue>(" + Localize("Base", LetterCase::Lower) + ": " + increasedFrom +
         ")</style>";
}

}  // namespace

bool BaseEquipmentStatModifier::IsLevelable() const {
  return statName->Levelable() && game::IsLevelable(modifierType);
}

bool BaseEquipmentStatModifier::IsEnchantable() const {
  return statName->Enchantable() && game::IsEnchantable(modifierType);
}

void BaseEquipmentStatModifier::SetLevel(int lvl) {
  // Multiplies what is already there, so a second call without Reset compounds: a factor of 1.5
  // applied twice gives 2.25 times the authored value.
  if (IsLevelable()) baseValue *= CharacterFiles::Instance()->LevelStatFormula->Evaluate(lvl);
}

void BaseEquipmentStatModifier::SetEnchantment(int enchantment) {
  if (!IsEnchantable()) return;
  baseValue *= ItemFiles::Instance()->EnchantmentStatFormula->Evaluate(enchantment);
}

void BaseEquipmentStatModifier::Reset() {
  baseValue = authoredValue;
  flatIncreasement = 0;
  percentIncreasement = 0;
  addedModifiers.clear();
}

bool BaseEquipmentStatModifier::TryAdd(const StatModifier& modifier) {
  // Besides an exact match, accepts a modifier whose name contains this stat's name as a part.
  if (modifier.name != *statName &&
      !game::Contains(modifier.name, static_cast<game::StatName>(*statName)))
    return false;
  if (modifier.ModifierType == game::ModifierType::Flat) {
    flatIncreasement += modifier.Value;
  } else if (modifier.ModifierType == game::ModifierType::ItemPercent) {
    // Percentages add up and don't compound. A base of 100 with 20 flat and two modifiers of 10
    // percent gives (100 + 20) * 1.2 = 144.
    percentIncreasement += modifier.Value;
  } else {
    return false;
  }
  // Reached only by accepted modifiers. Increased depends on this list and not on the sums, so
  // even a modifier with the value 0 counts as an increase.
  addedModifiers.push_back(modifier);
  return true;
}

bool BaseEquipmentStatModifier::HasModifier(const StatModifier& modifier) const {
  return Contains(addedModifiers, modifier);
}

float BaseEquipmentStatModifier::GetBaseValueScore(EquipmentTypeEnum equipment, int lvl) const {
  // Scores baseValue instead of Value(), so modifiers taken by TryAdd don't count here.
  return GetGearScore({*statName, baseValue, modifierType}, equipment, lvl);
}

VisualStatModifier BaseEquipmentStatModifier::GetVisualStatModifier() const {
  return {*statName, baseValue, NormalValueColor};
}

std::string BaseEquipmentStatModifier::GetValueText(float shown) const {
  return std::to_string(ToInt(shown)) + (IsPersantage(*statName) ? "%" : "");
}

std::string BaseEquipmentStatModifier::GetPaintedValue() const {
  return std::string("<color=") + (Increased() ? "#72BD71" : "#E9E9FF") + ">" +
         GetValueText(Value()) + "</color>";
}

std::string BaseEquipmentStatModifier::ToString() const {
  return Line(*statName, GetPaintedValue(), Increased() ? GetValueText(baseValue) : "");
}

std::string BaseEquipmentStatModifier::ToStringCombined(game::StatName label,
                                                        const BaseEquipmentStatModifier& first,
                                                        const BaseEquipmentStatModifier& second) {
  // One raised stat is enough to show both base values, so that the brackets hold a full range
  // too: 12-20 is followed by 10-20 if only the first was raised from 10.
  bool increased = first.Increased() || second.Increased();
  return Line(
      label, first.GetPaintedValue() + "-" + second.GetPaintedValue(),
      increased ? first.GetValueText(first.baseValue) + "-" + second.GetValueText(second.baseValue)
                : "");
}

}  // namespace game
