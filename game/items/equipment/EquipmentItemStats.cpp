/*
 * Works out which modifiers a piece of equipment passes on to its wearer, and turns them into
 * texts and a gear score. Recalculate is the centre: it brings all modifiers to the new level and
 * enchantment, then offers the additional and inserted ones to the base stats. What no base stat
 * takes goes to the wearer directly, followed by the base stats themselves. The other public
 * functions here only read the state that it leaves behind, so they are right only if it has run
 * since the last change.
 */
#include "game/items/equipment/EquipmentItemStats.h"

#include <algorithm>

#include "game/characters/CharacterFiles.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatName.h"
#include "game/core/Localization.h"
#include "game/foundation/Texts.h"
#include "game/items/ItemFiles.h"
#include "game/items/equipment/Sockets.h"

namespace game {
namespace {

constexpr engine::Color increaseModColor = engine::Color::Hex(0x72BD71);
constexpr engine::Color highValueColor = engine::Color::Hex(0xC79232);
constexpr engine::Color veryHighValueColor = engine::Color::Hex(0xEBCA1A);

// A pointer to a member function names the class it belongs to. Show therefore needs one test for
// base modifiers and another for random ones, and this template spells both types.
template <class Modifier>
using Test = bool (Modifier::*)() const;

std::vector<VisualStatModifier> Show(const EquipmentItemStats& stats,
                                     Test<BaseEquipmentStatModifier> baseFits,
                                     Test<RandomStatModifier> fits) {
  std::vector<VisualStatModifier> shown;
  for (const auto& modifier : stats.baseStatModifiers) {
    if ((modifier.*baseFits)()) shown.push_back(modifier.GetVisualStatModifier());
  }
  for (const auto* list : {&stats.mainStatModifiers, &stats.additionalStatModifiers}) {
    for (const auto& modifier : *list) {
      if ((modifier.*fits)()) shown.push_back(modifier.ToVisualStatModifier());
    }
  }
  return shown;
}

}  // namespace

// Calling this repeatedly doesn't pile up bonuses: each modifier is reset before it gets its new
// values, and the old result is cleared before it is filled again.
void EquipmentItemStats::Recalculate(int newLvl, Rarity rarity, int newEnchantment) {
  lvl = newLvl;
  enchantment = newEnchantment;
  for (auto& modifier : baseStatModifiers) {
    modifier.Reset();
    modifier.SetLevel(lvl);
    modifier.SetEnchantment(enchantment);
  }
  for (auto& modifier : mainStatModifiers) {
    modifier.Reset();
    modifier.SetLevel(lvl);
    modifier.SetRarity(rarity);
    modifier.SetEnchantment(enchantment);
  }
  for (auto& modifier : additionalStatModifiers) {
    modifier.Reset();
    modifier.SetLevel(lvl);
    modifier.SetEnchantment(enchantment);
    // For all other versions, the rarity reaches only the main modifiers here, and so doesn't
    // change what the wearer gets.
    if (version == EquipmentVersion::V3_Legacy) modifier.SetRarity(rarity);
  }
  statModifiers.clear();
  // This has to follow the loops above. Give stores copies of modifiers that no base stat takes,
  // and a level set on the original afterwards wouldn't reach such a copy.
  std::ranges::for_each(additionalStatModifiers, [this](const auto& each) { Give(each); });
  for (const Inserted& place : inserted) {
    for (const FixedStatModifier& each : place.modifiers) Give(each);
  }
  // The base stats are copied last, when all bonuses have been offered to them. Copied earlier,
  // they would reach the wearer without these bonuses.
  statModifiers.insert(statModifiers.end(), baseStatModifiers.begin(), baseStatModifiers.end());
}

// Adds the modifier to all base stats that it raises. A bonus to damage, for example, raises both
// the minimum and the maximum damage. If the item has no such base stat, the wearer gets the
// modifier itself.
void EquipmentItemStats::Give(const StatModifier& modifier) {
  bool added = false;
  // The operator |= calls TryAdd on every base stat. A short-circuiting || would stop at the first
  // success, and a damage bonus would then raise the minimum but not the maximum.
  for (auto& base : baseStatModifiers) added |= base.TryAdd(modifier);
  if (!added) statModifiers.push_back(modifier);
}

// The level and enchantment give a starting score, to which the main and additional modifiers add
// theirs. If the formulas yield 10 and 1.5, the start is 10 * 4 * 1.5 = 60. Inserted gems and
// cards aren't counted.
float EquipmentItemStats::GetItemGearScore() const {
  const ItemFiles& files = *ItemFiles::Instance();
  float score = CharacterFiles::Instance()->LevelStatFormula->Evaluate(lvl) * 4 *
                files.EnchantmentStatFormula->Evaluate(enchantment);
  for (const auto* list : {&mainStatModifiers, &additionalStatModifiers}) {
    for (const auto& modifier : *list) score += modifier.GetScore(*equipmentType, lvl);
  }
  return score;
}

std::vector<VisualStatModifier> EquipmentItemStats::GetEnchantableModifiers() const {
  return Show(*this, &BaseEquipmentStatModifier::IsEnchantable, &RandomStatModifier::IsEnchantable);
}

std::vector<VisualStatModifier> EquipmentItemStats::GetReforgeableModifiers() const {
  return Show(*this, &BaseEquipmentStatModifier::IsLevelable, &RandomStatModifier::IsLevelable);
}

std::string EquipmentItemStats::GetDescription() const {
  std::vector<std::string> lines = DescribeBaseStats();
  for (const auto& modifier : mainStatModifiers) lines.push_back(modifier.ToString());
  for (auto& line : DescribeAdditionalModifiers()) lines.push_back(std::move(line));
  std::string text;
  for (const std::string& line : lines) text += (text.empty() ? "" : "\n") + line;
  for (const Inserted& place : inserted) {
    text += halfLine + Describe(place);
  }
  return text;
}

std::string EquipmentItemStats::Describe(const Inserted& place) const {
  if (!place.item) return "<sprite name=EmptySlot> " + Localize("EmptyGemSlot");
  std::string text = DescribeInserted(*place.item);
  for (const FixedStatModifier& each : place.modifiers) {
    const bool increases = DoesIncreaseBaseStat(each);
    // Comparing addresses finds the first modifier. This works only because "each" is a reference
    // into the list; a copy would have an address of its own.
    text += &each == &place.modifiers.front() ? "" : "\n";
    text += each.ToString(increases ? increaseModColor : NormalModColor,
                          increases ? increaseModColor : NormalValueColor);
  }
  return text;
}

// Minimum and maximum damage share one line, which comes first wherever they stand in the list. If
// only one of them exists, it is listed like any other stat.
std::vector<std::string> EquipmentItemStats::DescribeBaseStats() const {
  const BaseEquipmentStatModifier* min = nullptr;
  const BaseEquipmentStatModifier* max = nullptr;
  for (const auto& modifier : baseStatModifiers) {
    if (modifier.StatName() == StatName::MinDamage) min = &modifier;
    if (modifier.StatName() == StatName::MaxDamage) max = &modifier;
  }
  bool combined = min && max;
  std::vector<std::string> lines;
  if (combined) {
    lines.push_back(BaseEquipmentStatModifier::ToStringCombined(StatName::Damage, *min, *max));
  }
  for (const auto& modifier : baseStatModifiers) {
    if (!combined || (&modifier != min && &modifier != max)) lines.push_back(modifier.ToString());
  }
  return lines;
}

std::vector<std::string> EquipmentItemStats::DescribeAdditionalModifiers() const {
  std::vector<std::string> lines;
  // Two passes put the modifiers that raise a base stat first and keep the list order within both
  // groups. If only B of A, B and C raises one, the result is B, A, C.
  for (bool increasing : {true, false}) {
    for (const auto& modifier : additionalStatModifiers) {
      if (DoesIncreaseBaseStat(modifier) == increasing) lines.push_back(Describe(modifier));
    }
  }
  return lines;
}

std::string EquipmentItemStats::Describe(const RandomStatModifier& modifier) const {
  bool increases = DoesIncreaseBaseStat(modifier);
  // The roll takes precedence over the increase colour for the value, but not for the rest of the
  // text. A roll of 95 gets the very high colour and 70 the high one, while 40 depends on whether
  // a base stat is raised.
  engine::Color value = modifier.Per() >= 90   ? veryHighValueColor
                        : modifier.Per() >= 65 ? highValueColor
                        : increases            ? increaseModColor
                                               : NormalValueColor;
  return modifier.ToString(increases ? increaseModColor : NormalModColor, value);
}

bool EquipmentItemStats::DoesIncreaseBaseStat(const StatModifier& modifier) const {
  return std::ranges::any_of(baseStatModifiers,
                             [&modifier](const auto& base) { return base.HasModifier(modifier); });
}

}  // namespace game
