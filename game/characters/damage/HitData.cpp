/*
 * Builds hits and resolves them against a defender. A hit carries either a fixed damage or one
 * rolled from the attacker's stats, and it remembers the attacker's side in case the attacker
 * disappears. Apply passes the damage through the helpers in a fixed order: reflection, defense,
 * crit, block and evasion. Only then do the shield and the health change, and the effects are
 * created last.
 */
#include "game/characters/damage/HitData.h"

#include <algorithm>
#include <cmath>

#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/Player.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Chance.h"

namespace game {
namespace {

float Roll(const Character& attacker, DamageType type) {
  return engine::SharedRandom().Range(attacker.Stats().GetMinDamage(type),
                                      attacker.Stats().GetMaxDamage(type));
}

// Reflects a percentage of the damage back to the attacker. The defender's own defense doesn't
// reduce the reflected damage.
void Reflect(const HitData& hit, Character& defender) {
  float reflection = defender.Stats().damageReflection.Value();
  // Damage that was itself reflected stops here. Otherwise, two characters with reflection could
  // hit each other without end.
  if (!hit.attacker || hit.reflected || reflection <= 0) return;
  // Based on the damage before the defender's multiplier, resistance, crit and block: 20 percent
  // reflection of a hit of 50 gives 10.
  HitData back(reflection * hit.damage / 100, hit.damageType, &defender);
  back.reflected = true;
  back.isIndirect = true;
  hit.attacker->Stats().health.TakeDamage(back);
}

void ApplyDefense(const HitData& hit, Character& defender, float& damage) {
  Stats& stats = defender.Stats();
  int defenderLvl = stats.levels.Lvl();
  float ignored = 0;
  // Without an attacker, the defender's own level is used and no defense is ignored.
  int attackerLvl = defenderLvl;
  if (hit.attacker) {
    ignored = hit.attacker->Stats().GetDefenseIgnoredPer(defenderLvl);
    attackerLvl = hit.attacker->Stats().levels.Lvl();
  }
  // The last argument is the part of the defense that still counts, 0.75 if 25 percent is ignored.
  // A resulting resistance of 40 percent leaves 60 percent of the damage.
  damage *= 1 - stats.GetResistPer(attackerLvl, hit.damageType, 1 - ignored / 100) / 100;
}

bool TryCrit(const HitData& hit, Character& defender, float& damage) {
  if (hit.reflected) return false;
  int defenderLvl = defender.Stats().levels.Lvl();
  float chance = hit.attacker ? hit.attacker->Stats().GetCritChance(defenderLvl) : 0;
  float extra = hit.attacker ? hit.attacker->Stats().GetCritDamage(defenderLvl) : 100;
  if (!Chance(chance)) return false;
  // The extra is a percentage on top of the full damage, so 50 turns 100 into 150.
  damage *= 1 + extra / 100;
  return true;
}

bool TryBlock(const HitData& hit, Character& defender, float& damage) {
  Stats& stats = defender.Stats();
  int attackerLvl = hit.attacker ? hit.attacker->Stats().levels.Lvl() : stats.levels.Lvl();
  if (!Chance(stats.GetBlockChance(attackerLvl))) return false;
  damage *= 1 - stats.GetBlockStrength(attackerLvl) / 100;
  return true;
}

}  // namespace

EffectFactory Merge(EffectFactory first, EffectFactory second) {
  // Calling an empty std::function throws, so only two filled factories are combined. If both are
  // empty, the result is empty too, and callers can still test for that.
  if (!first) return second;
  if (!second) return first;
  return [first = std::move(first), second = std::move(second)] {
    auto all = first();
    for (auto& effect : second()) all.push_back(std::move(effect));
    return all;
  };
}

HitData::HitData(float hitDamage, game::DamageType type, engine::Ref<Character> from,
                 EffectFactory hitEffects)
    : damage(std::abs(hitDamage)),
      damageType(type),
      attacker(from),
      effects(std::move(hitEffects)),
      side(from ? from->Side() : game::Side::None) {}

// The attacker must not be null here, because its stats are read at once. Keeping the multiplier
// is what lets Again roll anew.
HitData::HitData(engine::Ref<Character> from, float times, AttackType, game::DamageType type,
                 EffectFactory hitEffects)
    : HitData(Roll(*from, type) * times, type, from, std::move(hitEffects)) {
  multiplier = times;
}

HitData HitData::Again() const {
  HitData again = *this;
  // Fixed damage, or a hit whose attacker is gone, is copied unchanged. Otherwise, the new roll
  // replaces any change made to the damage since construction.
  if (attacker && multiplier != 0)
    again.damage = std::abs(Roll(*attacker, damageType) * multiplier);
  return again;
}

void HitData::AddEffects(EffectFactory more) {
  effects = Merge(std::move(effects), std::move(more));
}

// A living reference gives the attacker's current side; the stored one is only the fallback.
game::Side HitData::Side() const { return attacker ? attacker->Side() : side; }

bool HitData::Orphaned() const { return attacker.IsDestroyed() || (attacker && attacker->Dead()); }

Character* HitData::Killer(const Character& victim) const {
  Player* hero = Player::Current();
  // The hero gets no credit for victims of his own side, himself included.
  return ofTrap && hero && hero->Side() != victim.Side() ? hero : attacker.Get();
}

engine::Vector2 HitData::Center() const {
  if (center) return *center;
  return attacker ? attacker->Object().Position() : engine::Vector2{};
}

float HitResult::Weight() const {
  constexpr float heaviest = 0.2f;
  constexpr float addedByCrits = 0.3f;
  if (blocked || !target) return 0;
  // A loss of 20 percent of the maximum health already counts as full weight. With 100 health, 10
  // damage gives 0.5, or 0.8 with a crit.
  const float share = damage / target->Stats().health.MaxValue() / heaviest;
  return std::clamp(share + (crited ? addedByCrits : 0), 0.0f, 1.0f);
}

bool HitResult::FromCloseBy() const {
  constexpr float armLength = 60;  // world units
  if (ofArea || !attacker || !target) return false;
  // Only the horizontal distance counts.
  return std::abs(attacker->Object().Position().x - target->Object().Position().x) <= armLength;
}

HitResult Apply(const HitData& hit, Character& defender) {
  Stats& stats = defender.Stats();
  HitResult result;
  result.target = &defender;
  result.attacker = hit.attacker;
  result.damageType = hit.damageType;
  result.reflected = hit.reflected;
  result.isIndirect = hit.isIndirect;
  result.ofArea = hit.ofArea;

  // For example, 100 damage with a multiplier of 1.2 is 120. A resistance of 25 percent makes it
  // 90, a crit of 50 percent 135, and a block of 20 percent 108.
  float damage = hit.damage * stats.GetDamageTakenMultiplier(hit.damageType);
  Reflect(hit, defender);
  ApplyDefense(hit, defender, damage);
  result.crited = TryCrit(hit, defender, damage);
  result.blocked = TryBlock(hit, defender, damage);
  result.evaded = Chance(stats.evasionChance.Value());
  if (result.evaded) {
    damage = 0;
  } else {
    result.effects = hit.effects;
  }
  // Stored before the shield takes its part, so the threat below also counts absorbed damage.
  result.damage = damage;

  stats.energyShield.TryDecreaseDamage(damage);
  stats.health.ChangeHealth(-damage, hit.Killer(defender));
  if (result.blocked) {
    stats.health.Regenerate(stats.GetStatValue(StatName::HealOnBlock), true, false);
  }
  if (result.effects) defender.Effectable().ApplyEffects(hit.attacker.Get(), result.effects());
  float threat = hit.attacker ? hit.attacker->Stats().threatMultiplier.Value() : 1;
  result.threat = threat * result.damage;
  return result;
}

}  // namespace game
