/*
 * Computes a skill's values from their modifiers and finds the values by name.
 */
#include "game/skills/bases/SkillStat.h"

#include <algorithm>

namespace game {

void SkillStat::AddModifier(const SkillValueModifier& modifier) {
  modifiers.push_back(modifier);
  Calculate();
}

void SkillStat::RemoveAllModifiers(const void* source) {
  auto isFromSource = [source](const SkillValueModifier& each) { return each.Source == source; };
  // Without a match the list is unchanged, so the old value still holds.
  if (std::erase_if(modifiers, isFromSource)) Calculate();
}

// Starts again from baseValue, so removed modifiers leave no trace. Percentages add up,
// multipliers compound: base 10 with Flat 5, Percent 20 and twice Multiplier 50 gives 15 * 1.2 *
// 2.25 = 40.5.
void SkillStat::Calculate() {
  float flat = baseValue;
  float percent = 100;
  float multiplier = 100;
  for (const SkillValueModifier& modifier : modifiers) {
    switch (modifier.ModifierType) {
      case ModifierType::Flat:
        flat += modifier.Value;
        break;
      case ModifierType::Percent:
        percent += modifier.Value;
        break;
      case ModifierType::Multiplier:
        multiplier *= 1 + modifier.Value / 100;
        break;
      default:
        break;
    }
  }
  value = flat * (percent / 100) * (multiplier / 100);
}

void SkillStats::AddStat(SkillStat& stat) {
  // Only the address is kept, so the stat must outlive this list and must not move.
  if (!HasStat(stat.Name())) stats.push_back(&stat);
}

SkillStat* SkillStats::GetStat(std::string_view name) const {
  auto found = std::ranges::find_if(stats, [name](auto* each) { return each->Name() == name; });
  return found == stats.end() ? nullptr : *found;
}

}  // namespace game
