// Converts saved records of armour from older layouts to the latest one.
#include <algorithm>
#include <cmath>

#include "game/characters/stats/StatName.h"
#include "game/items/kinds/GemItem.h"
#include "game/legacy_items/Armor.h"

namespace game {

// Runs the conversions from the oldest layout to the newest, each relying on the results of those
// before it. Stats has to become mainModifiers before the speed stats are moved out of it and the
// growth is divided out.
void Armor::UpdateObsolete() {
  if (Version() < 3 && !Stats.empty()) RescaleStats();
  if (Version() < 4) MoveSpeedToSpecials();
  if (Version() <= 4 && enchantment >= 4) {
    // Rounding up keeps at least some enchantment: 4 becomes 2, and 13 becomes 4. TakeGrowthOut
    // then works with the reduced number.
    enchantment = static_cast<int>(std::ceil(enchantment / 3.25));
  }
  if (Version() < 8) CapSpecials();
  if (Version() < 9 && !mainModifiers.empty()) TakeGrowthOut();
  if (Version() < 10) RenewGems();
  if (Version() <= 10) {
    for (StatModifier& each : specialModifiers) each = each / 2;
  }
  // The halving comes last because TakeGrowthOut needs the level as it was saved. Integer division
  // rounds down, so level 7 becomes 3.
  lvl /= 2;
}

// Renames stats and changes their values. The order of the changes matters: a stat that one change
// has renamed may be changed again by a later one.
void Armor::RescaleStats() {
  struct Change {
    StatName from;
    StatName to;
    float factor;
  };
  static constexpr Change changes[] = {
      {StatName::OLD_CritRating, StatName::OLD_CritRating, 0.5f},
      {StatName::OLD_CritDamage, StatName::OLD_CritRating, 8.34f},
      {StatName::OLD_BlockRating, StatName::OLD_BlockRating, 0.5f},
      {StatName::OLD_BlockStrength, StatName::OLD_BlockRating, 0.5f},
      {StatName::Defense, StatName::Defense, 0.5f},
  };
  // The rating rows precede the rows that rename other stats to a rating, so converted values
  // aren't halved too. An OLD_CritDamage of 10 becomes an OLD_CritRating of 83.4, not 41.7.
  for (const Change& change : changes) {
    for (StatModifier& each : Stats) {
      if (each.name != change.from) continue;
      each.name = change.to;
      each.MultiplyBy(change.factor);
    }
  }
  mainModifiers = std::exchange(Stats, {});
}

void Armor::MoveSpeedToSpecials() {
  static constexpr float min = 10;
  static constexpr float max = 20;
  std::erase_if(mainModifiers, [this](const StatModifier& each) {
    if (each.name != StatName::AttackSpeed && each.name != StatName::MovementSpeed) return false;
    // The new value keeps its position relative to the maximum: 15 of 20 gives 0.75 and thus 15,
    // while 4 of 10 would give 8 and is raised to 10. A maximum of 0 counts as a full share and
    // avoids a division by zero.
    const float share = each.MaxValue == 0 ? 1 : each.Value / each.MaxValue;
    specialModifiers.emplace_back(each.name, min, std::clamp(max * share, min, max), max,
                                  ModifierType::Flat);
    return true;
  });
}

void Armor::CapSpecials() {
  float score = 0;
  for (const StatModifier& each : specialModifiers) score += GetScore(each);
  // Rarity 3 allows a score of 2 * 170 = 340, so specials worth 680 are multiplied by 0.5. Rarity
  // 1 or lower allows 0, which turns positive specials into 0 but keeps their entries.
  const float cap = std::max(static_cast<float>(rarity) - 1, 0.0f) * 170;
  if (score <= cap) return;
  for (StatModifier& each : specialModifiers) each.MultiplyBy(cap / score);
}

void Armor::TakeGrowthOut() {
  // Level 10, enchantment 0 and rarity 2 give 2 * 1 * 2 = 4, so a saved value of 40 becomes a base
  // value of 10. A growth of 0, as with rarity 0, leaves the values undivided.
  const double growth = (lvl * 0.1 + 1) * std::pow(1.1, enchantment) * rarity;
  baseMainModifiers.clear();
  for (const StatModifier& each : mainModifiers) {
    baseMainModifiers.push_back(growth == 0 ? each : each / static_cast<float>(growth));
  }
  mainModifiers.clear();
}

void Armor::RenewGems() {
  if (gemSlots.empty()) return;
  gemSlotsData.clear();
  for (OldGemSlot& slot : gemSlots) {
    // The new slot is added before the gem is looked at, so a socket whose gem is absent or can't
    // be converted still keeps its place and its lock state.
    GemSlotData& renewed = gemSlotsData.emplace_back();
    renewed.unlocked = slot.Status != ItemSocketStatus::Locked;
    slot.Gem.OnAfterDeserialize();
    const auto gem = slot.Gem.TryGetNewGemVersion();
    if (!gem) continue;
    renewed.gemItemData = gem->GetDataT();
    renewed.gemItemData.amount = std::max(gem->Amount(), 1);
  }
  gemSlots.clear();
}

}  // namespace game
