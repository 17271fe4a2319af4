#pragma once

#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "game/characters/damage/DamageType.h"
#include "game/characters/stats/DynamicStat.h"
#include "game/characters/stats/Health.h"
#include "game/characters/stats/Levels.h"
#include "game/characters/stats/Stat.h"
#include "game/characters/stats/StatDependency.h"
#include "game/foundation/Class.h"

namespace game {

// All stats of one character. The members below always exist; other stats are created by the first
// modifier that names them. An effect can share ownership, because it still needs the numbers of
// its caster when the caster is gone.
class Stats : public engine::Tracked {
 public:
  Stats(engine::Ref<Character> statsOwner, Class ownerClass);
  ~Stats();

  Stat expGain;
  Levels levels{expGain};
  Stat minDamage;
  Stat maxDamage;
  Stat haste;
  Stat attackSpeed;
  Stat armorPenetration;
  Stat skillRecovery;
  Stat rechargeSpeed;
  Stat criticalRate;
  Stat criticalSeverity;
  Stat blockRate;
  Stat blockSeverity;
  EnergyShield energyShield;
  Health health;
  Regen healthRegen;
  Stat defense;
  Mana mana;
  Regen manaRegen;
  DynamicStat energy;
  Regen energyRegen;
  Stat mobility;
  Stat movementSpeed;
  Stat lifeSteal;
  Stat evasionChance;
  Stat damageReflection;
  Stat threatMultiplier;

  // Regenerates the pools. Called each frame.
  void Update(float delta);

  // Returns the default value if the character has no such stat.
  float GetStatValue(StatName name) const;
  // Null if there is no such stat.
  Stat* GetStat(StatName name) const;
  // Creates the stat. Returns null if it already exists.
  Stat* TryAddStat(StatName name);

  void AddModifier(const StatModifier& modifier);
  void AddModifier(StatName name, float value, ModifierType type) {
    AddModifier({name, value, type});
  }
  void RemoveModifier(const StatModifier& modifier);
  void RemoveModifier(StatName name, float value, ModifierType type) {
    RemoveModifier({name, value, type});
  }
  void AddModifiers(std::span<const StatModifier> modifiers);
  void RemoveModifiers(std::span<const StatModifier> modifiers);

  // Mean, minimum and maximum damage. The functions with a DamageType include the bonus for that
  // type.
  float DamageValue() const { return (minDamage.Value() + maxDamage.Value()) / 2; }
  float GetDamageMultip(DamageType type) const;
  float GetDamage(DamageType type) const { return DamageValue() * GetDamageMultip(type); }
  float GetMinDamage(DamageType type) const { return minDamage.Value() * GetDamageMultip(type); }
  float GetMaxDamage(DamageType type) const { return maxDamage.Value() * GetDamageMultip(type); }
  float GetDamageTakenMultiplier(DamageType type) const;

  // All results are in percent. The opponent's level counts, too: the same defense absorbs less of
  // an attack by a character of a higher level.
  float CooldownReduction() const { return (1 - 100 / rechargeSpeed.Value()) * 100; }
  float GetResistPer(int attackerLvl, DamageType type, float multiplier) const;
  static float GetResistPer(float defense, int attackerLvl, float multiplier);
  float GetDefenseIgnoredPer(int defenderLvl) const;
  static float GetDefenseIgnoredPer(float penetration, int defenderLvl);
  float GetBlockChance(int attackerLvl) const;
  static float GetBlockChance(float rate, int attackerLvl);
  // Deleted to catch swapped arguments: GetCritChance takes the level first.
  static float GetBlockChance(int, float) = delete;
  float GetBlockStrength(int attackerLvl) const;
  float GetCritChance(int defenderLvl) const;
  static float GetCritChance(int defenderLvl, float rate);
  // Deleted to catch swapped arguments: GetBlockChance takes the rate first.
  static float GetCritChance(float, int) = delete;
  // The damage that a critical hit adds.
  float GetCritDamage(int defenderLvl) const;
  float GetLifesteelPer(int /*defenderLvl*/) const { return lifeSteal.Value(); }

 private:
  void Depend(StatBonuses rule, const std::vector<IChangeCallbackReceiver*>& sources);

  Class ownerClass;
  std::unordered_map<StatName, Stat*> statDictionary;
  std::vector<std::unique_ptr<Stat>> created;
  std::vector<std::unique_ptr<StatDependency>> dependencies;
};

// The factor by which stats have grown at this level, by CharacterFiles::LevelStatFormula. Ratings
// such as defense are divided by it.
float LevelStat(int level);

}  // namespace game
