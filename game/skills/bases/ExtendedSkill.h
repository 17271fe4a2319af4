// Two base classes for skills. The durations of an ExtendedSkill are set in the JSON. An
// EnergySkill takes no time, but needs energy.
#pragma once

#include "engine/object/Color.h"
#include "game/foundation/Cached.h"
#include "game/skills/Skill.h"

namespace game {

// Base of skills whose durations are set in the JSON. Ranks can change them.
class ExtendedSkill : public Skill {
 public:
  float BaseAttackSpeed() const override { return baseAttackSpeed; }
  float BaseCastDuration() const override { return castDuration; }
  float BaseCastEndDuration() const override { return castEndDuration; }
  float BaseCooldownDuration() const override { return cooldownDuration; }

  static void Describe(engine::Description<ExtendedSkill>& d);

 protected:
  // By default each rank shortens the cooldown, so that no rank is without effect.
  RankProgression Ranks() override;

  CachedFloat castDuration;
  CachedFloat castEndDuration;
  CachedFloat cooldownDuration;

 private:
  float baseAttackSpeed = 1;
};

// Base of skills that take no time and have no cooldown, but need energy. Fighting gives energy.
class EnergySkill : public Skill {
 public:
  float BaseCastDuration() const override { return 0; }
  float BaseCastEndDuration() const override { return 0; }
  float BaseCooldownDuration() const override { return 0; }

  // Adds energy, or removes it if delta is negative.
  void ChangeEnergy(float delta);
  bool CanBeUsed(SkillUnavailabilityReason& reason) const override;

  float MaxEnergy = 100;
  float CurrentEnergy = 0;
  // The share of MaxEnergy that is needed to cast, from 0 to 1.
  float UseThreshold = 1;
  engine::Color EnergyColor;
  engine::Event<> EnergyChangedEvent;

  static void Describe(engine::Description<EnergySkill>& d);

 protected:
  void OnInitialized() override;

 private:
  bool maxEnergyByDefault = true;
};

}  // namespace game
