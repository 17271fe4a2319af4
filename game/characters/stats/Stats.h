#pragma once

#include <memory>
#include <span>
#include <unordered_map>
#include <vector>

#include "game/characters/damage/HitData.h"
#include "game/characters/stats/DynamicStat.h"
#include "game/characters/stats/Health.h"
#include "game/characters/stats/Levels.h"
#include "game/characters/stats/Stat.h"
#include "game/characters/stats/StatDependency.h"
#include "game/foundation/Class.h"

namespace game {

// All numbers of one fighter: those that everybody has, and others that come to be with the first
// modifier that names them. Outlives its owner where something still needs its numbers.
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

  // Regeneration, every frame.
  void Update(float delta);

  // The name's default when there is no such stat.
  float GetStatValue(StatName name) const;
  // Null when there is none.
  Stat* GetStat(StatName name) const;
  // Creates the stat when its name is new; null when it exists already.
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

  // The mean damage, without and with what its type adds.
  float DamageValue() const { return (minDamage.Value() + maxDamage.Value()) / 2; }
  float GetDamageMultip(DamageType type) const;
  float GetDamage(DamageType type) const { return DamageValue() * GetDamageMultip(type); }
  float GetMinDamage(DamageType type) const { return minDamage.Value() * GetDamageMultip(type); }
  float GetMaxDamage(DamageType type) const { return maxDamage.Value() * GetDamageMultip(type); }
  float GetDamageTakenMultiplier(DamageType type) const;

  // Ratings count against the other one's level: the same defence stops less of a stronger
  // enemy's blow. All in per cent.
  float CooldownReduction() const { return (1 - 100 / rechargeSpeed.Value()) * 100; }
  float GetResistPer(int attackerLvl, DamageType type, float multiplier) const;
  static float GetResistPer(float defense, int attackerLvl, float multiplier);
  float GetDefenseIgnoredPer(int defenderLvl) const;
  static float GetDefenseIgnoredPer(float penetration, int defenderLvl);
  float GetBlockChance(int attackerLvl) const;
  static float GetBlockChance(float rate, int attackerLvl);
  static float GetBlockChance(int, float) = delete;  // GetCritChance takes the level first
  float GetBlockStrength(int attackerLvl) const;
  float GetCritChance(int defenderLvl) const;
  static float GetCritChance(int defenderLvl, float rate);
  static float GetCritChance(float, int) = delete;  // GetBlockChance takes the rate first
  // What a critical hit adds.
  float GetCritDamage(int defenderLvl) const;
  float GetLifesteelPer(int /*defenderLvl*/) const { return lifeSteal.Value(); }

 private:
  void Depend(StatBonuses rule, const std::vector<IChangeCallbackReceiver*>& sources);

  Class ownerClass;
  std::unordered_map<StatName, Stat*> statDictionary;
  std::vector<std::unique_ptr<Stat>> created;
  std::vector<std::unique_ptr<StatDependency>> dependencies;
};

// The value of the formula by which ratings are measured at a level.
float LevelStat(int level);

}  // namespace game
