/*
 * Lets some stats feed others, as Stamina feeds Health. Each of the functions named after a stat
 * returns a rule that reads this stat and lists modifiers for other stats. A StatDependency
 * subscribes to its sources and, when one of them changes, replaces the modifiers it added before
 * with a fresh list from its rule.
 */
#include "game/characters/stats/StatDependency.h"

#include <algorithm>

#include "game/characters/stats/StatName.h"
#include "game/characters/stats/Stats.h"

namespace game {
namespace {

using List = std::vector<StatModifier>;

void Add(List& list, StatName name, float value) {
  list.emplace_back(name, value, ModifierType::Flat);
}

// Rules that divide by this depend on the level, too. Their sources need to include the Levels
// object, or a level-up leaves the old bonus in place until another source changes.
float LevelStatOf(const Stats& stats) { return LevelStat(stats.levels.Lvl()); }

}  // namespace

StatBonuses StrengthBonuses() {
  return [](const Stats& stats, Class owner, List& list) {
    float strength = stats.GetStatValue(StatName::Strength);
    // Each class gets Damage from one attribute: Warrior and Vagrant from Strength, Archer from
    // Dexterity, Mage from Intelligence.
    if (owner == Class::Warrior || owner == Class::Vagrant) Add(list, StatName::Damage, strength);
    Add(list, StatName::ArmorPenetration, strength);
    Add(list, StatName::CriticalSeverity, strength);
    Add(list, StatName::BlockSeverity, strength);
  };
}

StatBonuses StaminaBonuses() {
  return [](const Stats& stats, Class, List& list) {
    float stamina = stats.GetStatValue(StatName::Stamina);
    // 10 stamina gives 150 Health, 10 HealthRegen and 15 Defense.
    Add(list, StatName::Health, 15 * stamina);
    Add(list, StatName::HealthRegen, stamina);
    Add(list, StatName::Defense, 1.5f * stamina);
  };
}

StatBonuses DexterityBonuses() {
  return [](const Stats& stats, Class owner, List& list) {
    float dexterity = stats.GetStatValue(StatName::Dexterity);
    if (owner == Class::Archer) Add(list, StatName::Damage, dexterity);
    Add(list, StatName::CriticalRate, dexterity);
    Add(list, StatName::BlockRate, dexterity);
    // Haste and Mobility have rules of their own, so dexterity also reaches AttackSpeed and
    // MovementSpeed through HasteBonuses and MobilityBonuses.
    Add(list, StatName::Haste, 0.5f * dexterity);
    Add(list, StatName::Mobility, 0.5f * dexterity);
  };
}

StatBonuses IntelligenceBonuses() {
  return [](const Stats& stats, Class owner, List& list) {
    float intelligence = stats.GetStatValue(StatName::Intelligence);
    if (owner == Class::Mage) Add(list, StatName::Damage, intelligence);
    Add(list, StatName::SkillRecovery, intelligence);
    // 100 intelligence gives 20 Mana and 1 ManaRegen.
    Add(list, StatName::Mana, 0.2f * intelligence);
    Add(list, StatName::ManaRegen, 0.01f * intelligence);
  };
}

StatBonuses CritRatingBonuses() {
  return [](const Stats& stats, Class, List& list) {
    float rating = stats.GetStatValue(StatName::OLD_CritRating);
    Add(list, StatName::CriticalRate, 0.5f * rating);
    Add(list, StatName::CriticalSeverity, 0.5f * rating);
  };
}

StatBonuses BlockRatingBonuses() {
  return [](const Stats& stats, Class, List& list) {
    float rating = stats.GetStatValue(StatName::OLD_BlockRating);
    Add(list, StatName::BlockRate, 0.5f * rating);
    Add(list, StatName::BlockSeverity, 0.5f * rating);
  };
}

StatBonuses ControlPowerBonuses() {
  return [](const Stats& stats, Class, List& list) {
    float power = stats.GetStatValue(StatName::ControlPower) / LevelStatOf(stats);
    // If the level's divisor is 0.4, 30 ControlPower gives 75.
    Add(list, StatName::IncreasedControlDuration, std::clamp(power, 0.0f, 500.0f));
  };
}

StatBonuses ControlResistanceBonuses() {
  return [](const Stats& stats, Class, List& list) {
    float resistance = stats.GetStatValue(StatName::ControlResistance) / LevelStatOf(stats);
    float old = stats.GetStatValue(StatName::OLD_ControlResistance);
    // Each further point of resistance brings less: 100 gives 50, 300 gives 75. The old stat is
    // added before the limit applies. At the limit of 80, the multiplier below still leaves a
    // fifth of the duration.
    float shorter = std::clamp(old + (1 - 100 / (resistance + 100)) * 100, 0.0f, 80.0f);
    Add(list, StatName::DecreasedEnemyControlDuration, shorter);
    // Stuns read only this stat to find out how long they last.
    list.emplace_back(StatName::EnemyControlDuration, -shorter, ModifierType::Multiplier);
  };
}

StatBonuses HasteBonuses() {
  return [](const Stats& stats, Class, List& list) {
    Add(list, StatName::AttackSpeed, stats.haste.Value() / LevelStatOf(stats));
  };
}

StatBonuses MobilityBonuses() {
  return [](const Stats& stats, Class, List& list) {
    Add(list, StatName::MovementSpeed, stats.mobility.Value() / LevelStatOf(stats));
  };
}

StatDependency::StatDependency(Stats& ownStats, Class owner, StatBonuses rule,
                               const std::vector<IChangeCallbackReceiver*>& sources)
    : stats(ownStats), ownerClass(owner), bonuses(rule) {
  // Nothing is calculated yet. The first bonuses arrive with the first ChangedEvent of a source.
  for (IChangeCallbackReceiver* source : sources) {
    source->ChangedEvent.Add(this, &StatDependency::Recalculate);
  }
}

void StatDependency::Recalculate() {
  // Remove exactly the values that were added last time. The sources have already changed, so the
  // rule could no longer reproduce them.
  stats.RemoveModifiers(cachedModifiers);
  cachedModifiers.clear();
  bonuses(stats, ownerClass, cachedModifiers);
  stats.AddModifiers(cachedModifiers);
}

}  // namespace game
