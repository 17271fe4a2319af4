/*
 * Implements effect behaviours that deal damage, heal, change stats, give a passive skill, end
 * control effects or scale the damage taken. Dot and HealOverTime count up a timer in Update and
 * act when it reaches or passes their interval. StatChange and PassiveSkillChange remember what
 * they gave the target, so that Terminate takes away just that.
 */
#include "game/effects/kinds/CommonBehaviours.h"

#include <cmath>

#include "game/characters/actors/Character.h"
#include "game/effects/passives/PassiveSkillAsset.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/effects/status/Effectable.h"

namespace game {

void Dot::Initialize(Character&, Character* caster) {
  // Sharing the stats keeps them alive after the caster is gone, and the side is copied for the
  // same reason.
  casterStats = caster ? caster->SharedStats() : nullptr;
  casterSide = caster ? caster->Side() : Side::None;
}

void Dot::Update(Character& target, Character* caster, float delta, int currentStacks) {
  timer += delta;
  if (timer < tickFrequency) return;
  // The surplus is dropped, so one call deals damage at most once. With an interval of 1 and steps
  // of 0.4, the tick comes at 1.2 and counting starts again from 0.
  timer = 0;
  if (!casterStats) return;
  float damage =
      casterStats->GetDamage(damageType) * multiplier * static_cast<float>(currentStacks);
  HitData hit(damage, damageType, caster);
  // The caster may be null by now, so the side comes from the copy made in Initialize.
  hit.side = casterSide;
  hit.isIndirect = true;
  target.Stats().health.TakeDamage(hit);
}

bool Dot::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const Dot*>(&other);
  return same && same->multiplier == multiplier && same->damageType == damageType;
}

// With Kind::Health, the first heal comes after half of the interval, and all others after the
// whole interval. Otherwise the last heal would be due exactly when the effect ends, and would be
// left out.
HealOverTime::HealOverTime(Kind what, float frequency, float amount)
    : kind(what),
      tickFrequency(frequency),
      heal(amount),
      timer(what == Kind::Health ? frequency / 2 : 0) {}

void HealOverTime::Update(Character& target, Character*, float delta, int currentStacks) {
  timer += delta;
  // Acts only once the timer is above the interval, while Dot already acts when the two are equal.
  if (timer <= tickFrequency) return;
  timer = 0;
  Stats& stats = target.Stats();
  auto stacks = static_cast<float>(currentStacks);
  switch (kind) {
    case Kind::Health:
      return stats.health.Regenerate(heal * stacks, true, true);
    case Kind::HealthPer:
      // With a maximum health of 200, a heal of 5 and 3 stacks, this asks for 10 * 3 = 30 points.
      return stats.health.Regenerate(stats.health.GetHealthPer(heal) * stacks, true, true);
    case Kind::ShieldPer:
      return stats.energyShield.Regenerate(stats.energyShield.MaxValue() * heal / 100 * stacks);
  }
}

bool HealOverTime::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const HealOverTime*>(&other);
  return same && same->kind == kind && same->tickFrequency == tickFrequency && same->heal == heal;
}

void StatChange::Add(Character& target) {
  target.Stats().AddModifiers(statModifiers);
  // Records every modifier added, so that after three stacks Terminate removes all three sets.
  addedModifiers.insert(addedModifiers.end(), statModifiers.begin(), statModifiers.end());
}

void StatChange::Initialize(Character& target, Character*) { Add(target); }

void StatChange::AddStack(Character& target, Character*) {
  if (stackable) Add(target);
}

void StatChange::Terminate(Character& target, Character*) {
  // The exchange also empties the list, so a second call would have nothing left to remove.
  target.Stats().RemoveModifiers(std::exchange(addedModifiers, {}));
}

bool StatChange::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const StatChange*>(&other);
  return same && same->statModifiers == statModifiers;
}

void PassiveSkillChange::Initialize(Character& target, Character*) {
  // Kept so that Terminate can remove this very instance.
  passiveSkill = passiveSkillAsset->GetInstance();
  target.PassiveSkillsHolder().Add(passiveSkill);
}

void PassiveSkillChange::Terminate(Character& target, Character*) {
  if (passiveSkill) target.PassiveSkillsHolder().Remove(*passiveSkill);
  passiveSkill = nullptr;
}

bool PassiveSkillChange::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const PassiveSkillChange*>(&other);
  return same && same->passiveSkillAsset == passiveSkillAsset;
}

void RemoveControlEffects::Initialize(Character& target, Character*) {
  target.Effectable().RemoveEffects([](const Effect& effect) { return effect.IsControl(); });
}

bool RemoveControlEffects::SameAs(const EffectBehaviour& other) const {
  // There are no settings to compare, so the type alone decides.
  return dynamic_cast<const RemoveControlEffects*>(&other) != nullptr;
}

void DamageTakenChange::Initialize(Character& target, Character*) {
  target.Stats().health.AdditionalDamageDecrease.Add(this, &DamageTakenChange::Change);
}

void DamageTakenChange::Terminate(Character& target, Character*) {
  target.Stats().health.AdditionalDamageDecrease.Remove(this, &DamageTakenChange::Change);
}

// Changes the caller's variable: with a multiplier of 0.5, a damage of 40 becomes 20.
void DamageTakenChange::Change(Character*, float& damage) { damage *= multiplier; }

bool DamageTakenChange::SameAs(const EffectBehaviour& other) const {
  auto* same = dynamic_cast<const DamageTakenChange*>(&other);
  return same && same->multiplier == multiplier;
}

}  // namespace game
