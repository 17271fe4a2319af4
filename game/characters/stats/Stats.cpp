/*
 * Holds a character's stats, routes modifiers to them and turns ratings into percentages. Every
 * Stat, whether a member or created later, is found through statDictionary, which AddModifier,
 * RemoveModifier and GetStatValue use. A modifier of a combined name is split into its parts
 * first, and a missing stat is created on the way. Some stats feed others: Depend attaches a rule
 * that recalculates their bonuses when a source changes. The rating functions divide by LevelStat
 * of the opponent, so a rating loses worth against higher levels.
 */
#include "game/characters/stats/Stats.h"

#include <algorithm>

#include "game/characters/CharacterFiles.h"
#include "game/characters/stats/Formulas.h"
#include "game/characters/stats/StatDependency.h"
#include "game/characters/stats/StatName.h"

namespace game {
namespace {

// Upper limit in percent for resistance, ignored defense and blocked damage, so that no stat gives
// complete protection.
constexpr float maxResist = 95;

}  // namespace

// Needs CharacterFiles to be available. The rating functions divide by the result, so the formula
// must not return 0.
float LevelStat(int level) { return CharacterFiles::Instance()->LevelStatFormula->Evaluate(level); }

// Members are initialized in the order of their declaration in the class, whatever the order here.
// The energy shield must come before health, and each pool before its regeneration, because the
// later one receives a reference to the earlier.
Stats::Stats(engine::Ref<Character> statsOwner, Class owner)
    : expGain(StatName::ExpGain, 100),
      minDamage(StatName::MinDamage),
      maxDamage(StatName::MaxDamage),
      haste(StatName::Haste),
      attackSpeed(StatName::AttackSpeed, 0, 20, 500),
      armorPenetration(StatName::ArmorPenetration),
      skillRecovery(StatName::SkillRecovery),
      rechargeSpeed(StatName::RechargeSpeed, 100, 20, 500),
      criticalRate(StatName::CriticalRate, 0, 0),
      criticalSeverity(StatName::CriticalSeverity, 0, 0),
      blockRate(StatName::BlockRate, 0, 0),
      blockSeverity(StatName::BlockSeverity),
      energyShield(statsOwner),
      health(statsOwner, energyShield),
      healthRegen(StatName::HealthRegen, health),
      defense(StatName::Defense, 0, 0),
      mana(statsOwner),
      manaRegen(StatName::ManaRegen, mana),
      energy(StatName::Energy),
      energyRegen(StatName::EnergyRegen, energy),
      mobility(StatName::Mobility),
      movementSpeed(StatName::MovementSpeed, 0, 0, 250),
      lifeSteal(StatName::LifeSteal),
      evasionChance(StatName::EvasionChance, 0, 0, 100),
      damageReflection(StatName::DamageReflection),
      threatMultiplier(StatName::ThreatMultiplier, 1),
      ownerClass(owner) {
  // Each member Stat must be in this list. If one were left out, AddModifier would create a second
  // stat of that name, and the member would never change. The dictionary stores addresses of
  // members, so the object must stay where it is.
  for (Stat* stat : std::initializer_list<Stat*>{
           &minDamage,       &maxDamage,        &haste,        &attackSpeed,      &armorPenetration,
           &skillRecovery,   &rechargeSpeed,    &criticalRate, &criticalSeverity, &blockRate,
           &blockSeverity,   &health,           &healthRegen,  &defense,          &mana,
           &manaRegen,       &energy,           &energyRegen,  &mobility,         &movementSpeed,
           &lifeSteal,       &damageReflection, &energyShield, &expGain,          &evasionChance,
           &threatMultiplier}) {
    statDictionary.emplace(stat->StatName(), stat);
  }
  // These two stats are members and never pass through TryAddStat, so their rules are attached
  // here. Levels is a source as well, so the bonuses are renewed on each change of level.
  Depend(HasteBonuses(), {&haste, &levels});
  Depend(MobilityBonuses(), {&mobility, &levels});
}

Stats::~Stats() = default;

void Stats::Depend(StatBonuses rule, const std::vector<IChangeCallbackReceiver*>& sources) {
  // The dependency keeps references to this object and its stats. The vector is the last member,
  // so it is destroyed before them.
  dependencies.push_back(std::make_unique<StatDependency>(*this, ownerClass, rule, sources));
}

void Stats::Update(float delta) {
  healthRegen.Update(delta);
  manaRegen.Update(delta);
  energyRegen.Update(delta);
  energyShield.Update();
}

float Stats::GetStatValue(StatName name) const {
  const Stat* stat = GetStat(name);
  // Reading a missing stat doesn't create it.
  return stat ? stat->Value() : GetDefaultBaseValue(name);
}

Stat* Stats::GetStat(StatName name) const {
  auto found = statDictionary.find(name);
  return found == statDictionary.end() ? nullptr : found->second;
}

Stat* Stats::TryAddStat(StatName name) {
  if (GetStat(name)) return nullptr;

  struct Rule {
    StatName name;
    StatBonuses bonuses;
    bool startsAtZero;
    bool followsLevel;
  };
  static const Rule rules[] = {
      {StatName::Strength, StrengthBonuses(), true, false},
      {StatName::Stamina, StaminaBonuses(), true, false},
      {StatName::Dexterity, DexterityBonuses(), true, false},
      {StatName::Intelligence, IntelligenceBonuses(), true, false},
      {StatName::OLD_CritRating, CritRatingBonuses(), false, false},
      {StatName::OLD_BlockRating, BlockRatingBonuses(), false, false},
      {StatName::ControlPower, ControlPowerBonuses(), false, true},
      {StatName::ControlResistance, ControlResistanceBonuses(), false, true},
  };
  auto rule = std::ranges::find(rules, name, &Rule::name);
  // A copy, so the change of the minimum below doesn't reach the shared table.
  StatDefaultValues values = GetDefaultValues(name);
  if (rule != std::end(rules) && rule->startsAtZero) values.minValue = 0;

  // Each stat has its own allocation, so the pointers in the dictionary and in dependencies stay
  // valid when the vector grows.
  Stat* stat = created.emplace_back(std::make_unique<Stat>(name, values)).get();
  statDictionary.emplace(name, stat);
  if (rule != std::end(rules)) {
    std::vector<IChangeCallbackReceiver*> sources{stat};
    if (rule->followsLevel) sources.push_back(&levels);
    Depend(rule->bonuses, sources);
  }
  return stat;
}

void Stats::AddModifier(const StatModifier& modifier) {
  auto parts = CombinedParts(modifier.name);
  // Damage +5 becomes MinDamage +5 and MaxDamage +5. The parts are built anew from value and type,
  // without the range and the increased mark.
  for (StatName part : parts) AddModifier(part, modifier.Value, modifier.ModifierType);
  if (!parts.empty()) return;
  Stat* stat = GetStat(modifier.name);
  // TryAddStat attaches the rule before the modifier is added, so this first modifier already
  // counts as a change of the source. The result can't be null, because GetStat has just found
  // nothing.
  if (!stat) stat = TryAddStat(modifier.name);
  stat->AddModifier(modifier);
}

void Stats::RemoveModifier(const StatModifier& modifier) {
  auto parts = CombinedParts(modifier.name);
  // Must split names exactly as AddModifier does, or the parts would keep their bonus. A missing
  // stat is not created just to remove something from it.
  for (StatName part : parts) RemoveModifier(part, modifier.Value, modifier.ModifierType);
  if (!parts.empty()) return;
  if (Stat* stat = GetStat(modifier.name)) stat->RemoveModifier(modifier);
}

void Stats::AddModifiers(std::span<const StatModifier> modifiers) {
  for (const StatModifier& modifier : modifiers) AddModifier(modifier);
}

void Stats::RemoveModifiers(std::span<const StatModifier> modifiers) {
  for (const StatModifier& modifier : modifiers) RemoveModifier(modifier);
}

float Stats::GetDamageMultip(DamageType type) const {
  if (type < DamageType::Fire || type > DamageType::Poison) return 1;
  // Maps one enum to the other by a fixed distance. Both must list the types from Fire to Poison
  // in the same order, with matching gaps. If Fire were 2 and FireDamageDealt 50, the distance
  // would be 48, and type 3 would read stat 51.
  constexpr int first =
      static_cast<int>(StatName::FireDamageDealt) - static_cast<int>(DamageType::Fire);
  return GetStatValue(static_cast<StatName>(first + static_cast<int>(type)));
}

float Stats::GetDamageTakenMultiplier(DamageType type) const {
  // General and specific factors multiply: 0.8 and 0.5 give 0.4. Types without a case use the
  // general factor alone.
  float taken = GetStatValue(StatName::DamageTaken);
  switch (type) {
    case DamageType::Physic:
      return taken * GetStatValue(StatName::PhysicalDamageTaken);
    case DamageType::Cold:
      return taken * GetStatValue(StatName::ColdDamageTaken);
    case DamageType::Lightning:
      return taken * GetStatValue(StatName::LightningDamageTaken);
    default:
      return taken;
  }
}

// The damage type is ignored: the same defense counts against each type.
float Stats::GetResistPer(int attackerLvl, DamageType, float multiplier) const {
  return GetResistPer(defense.Value(), attackerLvl, multiplier);
}

float Stats::GetResistPer(float defense, int attackerLvl, float multiplier) {
  // Each further point adds less. With defense * multiplier / LevelStat at 100 the result is 50,
  // at 300 it is 75, and from 1900 on the limit of 95 holds.
  float resist = (1 - 100 / (defense * multiplier / LevelStat(attackerLvl) + 100)) * 100;
  return std::clamp(resist, 0.0f, maxResist);
}

float Stats::GetDefenseIgnoredPer(int defenderLvl) const {
  return GetDefenseIgnoredPer(armorPenetration.Value(), defenderLvl);
}

float Stats::GetDefenseIgnoredPer(float penetration, int defenderLvl) {
  float ignored = (1 - 100 / (penetration / LevelStat(defenderLvl) + 100)) * 100;
  return std::clamp(ignored, 0.0f, maxResist);
}

float Stats::GetBlockChance(int attackerLvl) const {
  return GetBlockChance(blockRate.Value(), attackerLvl);
}

float Stats::GetBlockChance(float rate, int attackerLvl) {
  // The curve approaches 110 instead of 100, so a finite rating can reach a full 100. With a
  // LevelStat of 10, a rate of 550 is divided by 5 to 110, which gives 55; a rate of 5500 gives
  // 100.
  return std::min((1 - 110 / (rate / (0.5f * LevelStat(attackerLvl)) + 110)) * 110, 100.0f);
}

float Stats::GetBlockStrength(int attackerLvl) const {
  float severity = blockSeverity.Value() / LevelStat(attackerLvl);
  // Starts at 50 without any severity. A scaled severity of 100 gives 75, and 900 reaches the
  // limit of 95.
  return std::clamp(50 + 50 * (1 - 100 / (severity + 100)), 0.0f, maxResist);
}

float Stats::GetCritChance(int defenderLvl) const {
  return GetCritChance(defenderLvl, criticalRate.Value());
}

float Stats::GetCritChance(int defenderLvl, float rate) {
  // The same curve as for blocking, but with a different divisor: at a LevelStat of 3, a rate of
  // 220 is divided by 2 to 110, which gives 55.
  return std::min((1 - 110 / (rate / (LevelStat(defenderLvl) / 1.5f) + 110)) * 110, 100.0f);
}

float Stats::GetCritDamage(int defenderLvl) const {
  float severity = criticalSeverity.Value() / (0.5f * LevelStat(defenderLvl));
  // Grows linearly, unlike the chances. At a LevelStat of 10, a severity of 50 adds 10 to the base
  // of 100 and the CriticalDamage stat.
  return std::clamp(GetStatValue(StatName::CriticalDamage) + 100 + severity, 0.0f, 2000.0f);
}

}  // namespace game
