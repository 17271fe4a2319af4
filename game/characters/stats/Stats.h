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

  Stat expGain{StatName::ExpGain, 100};
  Levels levels{expGain};
  Stat minDamage{StatName::MinDamage};
  Stat maxDamage{StatName::MaxDamage};
  Stat haste{StatName::Haste};
  Stat attackSpeed{StatName::AttackSpeed, 0, 20, 500};
  Stat armorPenetration{StatName::ArmorPenetration};
  Stat skillRecovery{StatName::SkillRecovery};
  Stat rechargeSpeed{StatName::RechargeSpeed, 100, 20, 500};
  Stat criticalRate{StatName::CriticalRate, 0, 0};
  Stat criticalSeverity{StatName::CriticalSeverity, 0, 0};
  Stat blockRate{StatName::BlockRate, 0, 0};
  Stat blockSeverity{StatName::BlockSeverity};
  EnergyShield energyShield;
  Health health;
  Regen healthRegen{StatName::HealthRegen, health};
  Stat defense{StatName::Defense, 0, 0};
  Mana mana;
  Regen manaRegen{StatName::ManaRegen, mana};
  DynamicStat energy{StatName::Energy};
  Regen energyRegen{StatName::EnergyRegen, energy};
  Stat mobility{StatName::Mobility};
  Stat movementSpeed{StatName::MovementSpeed, 0, 0, 250};
  Stat lifeSteal{StatName::LifeSteal};
  Stat evasionChance{StatName::EvasionChance, 0, 0, 100};
  Stat damageReflection{StatName::DamageReflection};
  Stat threatMultiplier{StatName::ThreatMultiplier, 1};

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
  float GetBlockStrength(int attackerLvl) const;
  float GetCritChance(int defenderLvl) const;
  static float GetCritChance(int defenderLvl, float rate);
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
