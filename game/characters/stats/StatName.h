#pragma once

#include <span>
#include <string>

#include "engine/content/Enum.h"
#include "engine/object/Color.h"

namespace game {

// Every statistic that a fighter, an item or a skill can have. Saved items hold the numbers, so
// they never change; the OLD and UNUSED ones are kept for them.
ENGINE_ENUM(StatName, int, Undefined = -1, Damage = 0, Health = 1, HealthRegen = 2, Mana = 3,
            ManaRegen = 4, Defense = 5, ArmorPenetration = 6, OLD_CritRating = 7,
            OLD_CritChance = 8, OLD_CritDamage = 9, OLD_BlockRating = 10, OLD_BlockChance = 11,
            OLD_BlockStrength = 12, OLD_BlockSeverity = 13, AttackSpeed = 14, MovementSpeed = 15,
            EvasionChance = 16, OLD_ControlResistance = 17, LifeSteal = 18, RechargeSpeed = 19,
            DamageReflection = 20, ExpGain = 21, OLD_GeneralDamagePer = 22,
            OLD_GeneralHealthPer = 23, OLD_GeneralManaPer = 24, OLD_GeneralDefensePer = 25,
            OLD_GeneralMovementSpeedPer = 26, SkillRecovery = 27, RegenOfMaxHealth = 28,
            RegenOfMaxMana = 29, DamageReduction = 30, DefensePenetration = 31,
            ResistanceIgnored = 32, UNUSED_PhysicDefense = 33, UNUSED_MagicDefense = 34,
            UNUSED_PhysicResistance = 35, UNUSED_MagicResistance = 36, EnergyShield = 37,
            EnergyShieldRegen = 38, MainModifiersIncreasement = 39, RandomModifier = 40,
            LeechRating = 41, Might = 42, AttacksPerSecond = 43, WeaponAccuracy = 44, Haste = 45,
            Mobility = 46, ControlPower = 47, ControlResistance = 48, IncreasedControlDuration = 49,
            DecreasedEnemyControlDuration = 50, ReflectionRating = 51, MinDamage = 52,
            MaxDamage = 53, PhysicalPower = 54, PhysicalResistance = 55, MagicalPower = 56,
            MagicalResistance = 57, CooldownReduction = 58, MeleeDamage = 59, RangeDamage = 60,
            SpellDamage = 61, CriticalRate = 62, CriticalSeverity = 63, CriticalChance = 64,
            CriticalDamage = 65, BlockRate = 66, BlockSeverity = 67, BlockChance = 68,
            BlockedDamage = 69, EnemyControlDuration = 70, HealOnBlock = 71, AllAttributes = 99,
            Strength = 100, Stamina = 101, Dexterity = 102, Intelligence = 103, Power = 104,
            Vitality = 105, Oxygen = 200, OxygenRegen = 201, Energy = 202, EnergyRegen = 203,
            ThreatMultiplier = 204, PhysicalDamage = 300, FireDamage = 301, ColdDamage = 302,
            WindDamage = 303, LightningDamage = 304, PoisonDamage = 305, Armor = 400,
            Resistance = 450, FireResistance = 451, WaterResistance = 452, WindResistance = 453,
            LightningResistance = 454, PoisonResistance = 455, MeleeDefense = 456,
            ArrowDefense = 457, DamageTaken = 500, PhysicalDamageTaken = 501, FireDamageTaken = 502,
            ColdDamageTaken = 503, WindDamageTaken = 504, LightningDamageTaken = 505,
            PoisonDamageTaken = 506, DamageDealt = 550, PhysicalDamageDealt = 551,
            FireDamageDealt = 552, ColdDamageDealt = 553, AirDamageDealt = 554,
            LightningDamageDealt = 555, PoisonDamageDealt = 556, MinionDamageMultiplier = 557,
            MinionHealthMultiplier = 558, AllStats = 1000, AdditionalBerserkerDamageDealt = 2000,
            ShurikenDamageDealt = 2001, BarrageDamageDealt = 2002, WhirlOfBladesDamageDealt = 2003,
            ChristmasIceRain = 3000, ChristmasBarrage = 3001, ChristmasShuriken = 3002,
            ChristmasWhirlOfBlades = 3003, HealOwnerOnHit = 3004);

// What a stat starts from, and the range that its value keeps to.
struct StatDefaultValues {
  float baseValue = 0;
  float minValue = lowest;
  float maxValue = highest;

  static constexpr float highest = 3.402823466e+38f;
  static constexpr float lowest = -highest;
};

// The name as text, which is also the key of its translation.
const std::string& ToStringCached(StatName name);

const StatDefaultValues& GetDefaultValues(StatName name);
float GetDefaultBaseValue(StatName name);

bool IsAttribute(StatName name);
// The names that a modifier of this one really changes; empty unless it stands for several.
std::span<const StatName> CombinedParts(StatName name);
bool Contains(StatName name, StatName other);

// What one point is worth when items are compared.
float GetScore(StatName name);
bool IsPersantage(StatName name);
// Keeps its value when the level grows.
bool IsLevelIndependent(StatName name);
// Shown with a plus or minus.
bool RequireSign(StatName name);

bool HasIconCode(StatName name);
// The tag that shows the icon in a text; that of damage when the name has none.
std::string GetIconCode(StatName name);
engine::Color GetColor(StatName name);
// Ascending order is that of the lists players see, from the last name to the first; names that
// have no place there come before all others.
int GetOrder(StatName name);

}  // namespace game
