// Where skills get their timing from.
#pragma once

#include "engine/object/Color.h"
#include "game/foundation/Cached.h"
#include "game/skills/Skill.h"

namespace game {

// Set by content, and changed by the skill's rank if its ladder says so.
class ExtendedSkill : public Skill {
 public:
  float BaseAttackSpeed() const override { return baseAttackSpeed; }
  float BaseCastDuration() const override { return castDuration; }
  float BaseCastEndDuration() const override { return castEndDuration; }
  float BaseCooldownDuration() const override { return cooldownDuration; }

  static void Describe(engine::Description<ExtendedSkill>& d);

 protected:
  // A rank always brings something, also to a skill without a ladder of its own: less rest here.
  RankLadder Ranks() override;

  CachedFloat castDuration;
  CachedFloat castEndDuration;
  CachedFloat cooldownDuration;

 private:
  float baseAttackSpeed = 1;
};

// Takes no time and has no cooldown, but needs energy, which fights give.
class EnergySkill : public Skill {
 public:
  float BaseCastDuration() const override { return 0; }
  float BaseCastEndDuration() const override { return 0; }
  float BaseCooldownDuration() const override { return 0; }

  // Fills or drains, between 0 and the most it holds.
  void ChangeEnergy(float delta);
  bool CanBeUsed(SkillUnavailabilityReason& reason) const override;

  float MaxEnergy = 100;
  float CurrentEnergy = 0;
  // The share of the most it holds that a cast needs.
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
