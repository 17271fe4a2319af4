#include "game/characters/stats/StatName.h"

#include <algorithm>
#include <array>
#include <map>

namespace game {
namespace {

constexpr float highest = StatDefaultValues::highest;

const std::map<StatName, StatDefaultValues> defaultValues = {
    {StatName::Oxygen, {0, 0, highest}},
    {StatName::ThreatMultiplier, {1}},
    {StatName::FireDamageDealt, {1, 0, highest}},
    {StatName::ColdDamageDealt, {1, 0, highest}},
    {StatName::AirDamageDealt, {1, 0, highest}},
    {StatName::LightningDamageDealt, {1, 0, highest}},
    {StatName::PoisonDamageDealt, {1, 0, highest}},
    {StatName::DamageTaken, {1, 0, highest}},
    {StatName::PhysicalDamageTaken, {1, 0, highest}},
    {StatName::ColdDamageTaken, {1, 0, highest}},
    {StatName::LightningDamageTaken, {1, 0, highest}},
    {StatName::EnemyControlDuration, {1, 0, highest}},
    {StatName::MinionDamageMultiplier, {1, 0.01f, highest}},
    {StatName::MinionHealthMultiplier, {1, 0.01f, highest}},
    {StatName::IncreasedControlDuration, {0, 0, 500}},
    {StatName::ShurikenDamageDealt, {1, 0, highest}},
    {StatName::BarrageDamageDealt, {1, 0, highest}},
    {StatName::WhirlOfBladesDamageDealt, {1, 0, highest}},
};

struct Score {
  float weight;
  std::vector<StatName> names;
};
const std::vector<Score> scores = {
    {102, {StatName::LifeSteal}},
    {17, {StatName::DecreasedEnemyControlDuration}},
    {4,
     {StatName::Strength, StatName::Stamina, StatName::Dexterity, StatName::Intelligence,
      StatName::Energy}},
    {2, {StatName::ManaRegen}},
    {1.25f, {StatName::RechargeSpeed}},
    {1,
     {StatName::Power, StatName::Damage, StatName::Might, StatName::HealthRegen,
      StatName::AttackSpeed, StatName::Haste, StatName::Mobility, StatName::MovementSpeed,
      StatName::SkillRecovery, StatName::CriticalRate, StatName::CriticalSeverity,
      StatName::ArmorPenetration, StatName::BlockRate, StatName::BlockSeverity,
      StatName::AdditionalBerserkerDamageDealt, StatName::Defense, StatName::OLD_CritRating,
      StatName::OLD_BlockRating}},
    {0.67f, {StatName::CriticalDamage}},
    {0.5f, {StatName::MinDamage, StatName::MaxDamage, StatName::ExpGain}},
    {0.1f, {StatName::Health, StatName::HealOnBlock, StatName::EnergyShield, StatName::Mana}},
};

struct Icon {
  const char* code;
  std::vector<StatName> names;
};
const std::vector<Icon> icons = {
    {"Strength", {StatName::Strength}},
    {"Stamina", {StatName::Stamina}},
    {"Dexterity", {StatName::Dexterity}},
    {"Intelligence", {StatName::Intelligence}},
    {"Damage",
     {StatName::Power, StatName::Damage, StatName::MinDamage, StatName::MaxDamage,
      StatName::PhysicalDamageDealt, StatName::FireDamageDealt, StatName::ColdDamageDealt,
      StatName::LightningDamageDealt, StatName::PoisonDamageDealt, StatName::PhysicalDamageTaken}},
    {"MeleeDamage", {StatName::MeleeDamage}},
    {"RangeDamage", {StatName::RangeDamage}},
    {"SpellDamage", {StatName::SpellDamage}},
    {"ArmorPenetration", {StatName::ArmorPenetration}},
    {"AttackSpeed", {StatName::Haste, StatName::AttackSpeed}},
    {"Health", {StatName::Health}},
    {"HealthRegen", {StatName::HealthRegen, StatName::HealOnBlock}},
    {"EnergyShield", {StatName::EnergyShield}},
    {"Mana", {StatName::Mana, StatName::Energy}},
    {"ManaRegen", {StatName::ManaRegen}},
    {"CriticalRate", {StatName::OLD_CritRating, StatName::CriticalRate}},
    {"CriticalSeverity", {StatName::CriticalDamage, StatName::CriticalSeverity}},
    {"Crit", {StatName::OLD_CritChance, StatName::OLD_CritDamage}},
    {"BlockRate", {StatName::OLD_BlockRating, StatName::BlockRate}},
    {"BlockSeverity", {StatName::BlockSeverity}},
    {"Block",
     {StatName::OLD_BlockChance, StatName::OLD_BlockStrength, StatName::OLD_BlockSeverity}},
    {"Defense",
     {StatName::Defense, StatName::Armor, StatName::Resistance, StatName::FireResistance,
      StatName::DamageTaken, StatName::FireDamageTaken, StatName::ColdDamageTaken,
      StatName::LightningDamageTaken, StatName::PoisonDamageTaken}},
    {"MovementSpeed", {StatName::Mobility, StatName::MovementSpeed}},
    {"LifeSteal", {StatName::LeechRating, StatName::LifeSteal}},
    {"DamageReflection", {StatName::ReflectionRating, StatName::DamageReflection}},
    {"ControlResistance", {StatName::DecreasedEnemyControlDuration, StatName::ControlResistance}},
    {"SkillRecovery", {StatName::SkillRecovery, StatName::RechargeSpeed}},
    {"CooldownReduction", {StatName::CooldownReduction}},
    {"ExpGain", {StatName::ExpGain}},
};

// From the first to the last line of a list of statistics.
constexpr std::array displayOrder = {StatName::AttackSpeed,
                                     StatName::Stamina,
                                     StatName::Strength,
                                     StatName::Dexterity,
                                     StatName::Intelligence,
                                     StatName::EnergyShield,
                                     StatName::Health,
                                     StatName::Haste,
                                     StatName::Damage,
                                     StatName::MinDamage,
                                     StatName::MaxDamage,
                                     StatName::ArmorPenetration,
                                     StatName::OLD_CritRating,
                                     StatName::CriticalRate,
                                     StatName::CriticalSeverity,
                                     StatName::ControlPower,
                                     StatName::Defense,
                                     StatName::OLD_BlockRating,
                                     StatName::BlockRate,
                                     StatName::BlockSeverity,
                                     StatName::DamageReflection,
                                     StatName::ControlResistance,
                                     StatName::HealthRegen,
                                     StatName::CriticalDamage,
                                     StatName::RechargeSpeed,
                                     StatName::MovementSpeed,
                                     StatName::Mana,
                                     StatName::ManaRegen};

constexpr std::array percentages = {StatName::RegenOfMaxHealth,
                                    StatName::RegenOfMaxMana,
                                    StatName::OLD_CritChance,
                                    StatName::OLD_CritDamage,
                                    StatName::OLD_BlockChance,
                                    StatName::OLD_BlockSeverity,
                                    StatName::EvasionChance,
                                    StatName::AttackSpeed,
                                    StatName::MovementSpeed,
                                    StatName::LifeSteal,
                                    StatName::CriticalDamage,
                                    StatName::DamageReflection,
                                    StatName::DecreasedEnemyControlDuration,
                                    StatName::RechargeSpeed,
                                    StatName::ExpGain,
                                    StatName::AdditionalBerserkerDamageDealt};

constexpr std::array levelIndependent = {
    StatName::AttackSpeed,    StatName::MovementSpeed,
    StatName::RechargeSpeed,  StatName::Mana,
    StatName::ManaRegen,      StatName::Energy,
    StatName::CriticalDamage, StatName::AdditionalBerserkerDamageDealt};

constexpr std::array withoutSign = {StatName::DamageReflection, StatName::HealOnBlock,
                                    StatName::AdditionalBerserkerDamageDealt};

constexpr std::array damageParts = {StatName::MinDamage, StatName::MaxDamage};

bool In(const auto& names, StatName name) {
  return std::ranges::find(names, name) != std::end(names);
}

const std::string* IconCode(StatName name) {
  static const auto codes = [] {
    std::map<StatName, std::string> all;
    for (const Icon& icon : icons) {
      for (StatName each : icon.names) all[each] = icon.code;
    }
    return all;
  }();
  auto found = codes.find(name);
  return found == codes.end() ? nullptr : &found->second;
}

}  // namespace

const std::string& ToStringCached(StatName name) {
  static std::map<StatName, std::string> texts;
  auto [text, isNew] = texts.try_emplace(name);
  if (isNew) {
    text->second = engine::NameOf(name);
    if (text->second.empty()) text->second = std::to_string(static_cast<int>(name));
  }
  return text->second;
}

const StatDefaultValues& GetDefaultValues(StatName name) {
  static const StatDefaultValues unbounded;
  auto found = defaultValues.find(name);
  return found == defaultValues.end() ? unbounded : found->second;
}

float GetDefaultBaseValue(StatName name) { return GetDefaultValues(name).baseValue; }

bool IsAttribute(StatName name) {
  return name >= StatName::Strength && name <= StatName::Intelligence;
}

std::span<const StatName> CombinedParts(StatName name) {
  if (name == StatName::Damage) return damageParts;
  return {};
}

bool Contains(StatName name, StatName other) {
  return name == other || std::ranges::any_of(CombinedParts(name), [other](StatName part) {
           return Contains(part, other);
         });
}

float GetScore(StatName name) {
  for (const Score& score : scores) {
    if (In(score.names, name)) return score.weight;
  }
  return 0;
}

bool IsPersantage(StatName name) { return In(percentages, name); }
bool IsLevelIndependent(StatName name) { return In(levelIndependent, name); }
bool RequireSign(StatName name) { return !In(withoutSign, name); }
bool HasIconCode(StatName name) { return IconCode(name) != nullptr; }

std::string GetIconCode(StatName name) {
  const std::string* code = IconCode(name);
  return "<sprite name=" + (code ? *code : "Damage") + ">";
}

engine::Color GetColor(StatName name) {
  return engine::Color::Hex(IsAttribute(name) ? 0xCBBB82 : 0x858AA0);
}

int GetOrder(StatName name) {
  constexpr int count = static_cast<int>(displayOrder.size());
  auto found = std::ranges::find(displayOrder, name);
  if (found == displayOrder.end()) return INT32_MIN + count;
  return count - static_cast<int>(found - displayOrder.begin());
}

}  // namespace game
