/*
 * Describes two skill bases to the content system and implements what they do beyond that. One
 * gets a default table of ranks, the other keeps an energy store that decides whether it can be
 * cast.
 */
#include "game/skills/bases/ExtendedSkill.h"

#include <algorithm>

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(ExtendedSkill);
ENGINE_CLASS(EnergySkill);

void ExtendedSkill::Describe(engine::Description<ExtendedSkill>& d) {
  d.Base<Skill>()
      .Field("baseAttackSpeed", &ExtendedSkill::baseAttackSpeed)
      .Field("baseCastDuration", &ExtendedSkill::castDuration)
      .Field("baseCastEndDuration", &ExtendedSkill::castEndDuration)
      .Field("baseCooldownDuration", &ExtendedSkill::cooldownDuration);
}

RankProgression ExtendedSkill::Ranks() {
  // Shares count from the value in the JSON and add up to -35 percent at rank 6, so 10 seconds
  // become 6.5.
  return {{2, "Cooldown", cooldownDuration, Share(-5)},
          {3, "Cooldown", cooldownDuration, Share(-5)},
          {4, "Cooldown", cooldownDuration, Share(-5)},
          {5, "Cooldown", cooldownDuration, Share(-10)},
          {6, "Cooldown", cooldownDuration, Share(-10)}};
}

void EnergySkill::Describe(engine::Description<EnergySkill>& d) {
  d.Base<Skill>()
      .Field("maxEnergy", &EnergySkill::MaxEnergy)
      .Field("maxEnergyByDefault", &EnergySkill::maxEnergyByDefault)
      .Field("useThreshold", &EnergySkill::UseThreshold)
      .Field("energyColor", &EnergySkill::EnergyColor);
}

void EnergySkill::ChangeEnergy(float delta) {
  // The result stays between 0 and MaxEnergy: at 95 of 100, a delta of 10 gives 100.
  CurrentEnergy = std::clamp(CurrentEnergy + delta, 0.0f, MaxEnergy);
  EnergyChangedEvent();
}

void EnergySkill::OnInitialized() {
  // Sets the field directly, so EnergyChangedEvent isn't raised here.
  if (maxEnergyByDefault) CurrentEnergy = MaxEnergy;
}

bool EnergySkill::CanBeUsed(SkillUnavailabilityReason& reason) const {
  if (!Skill::CanBeUsed(reason)) return false;
  if (UseThreshold <= CurrentEnergy / MaxEnergy) return true;
  reason = SkillUnavailabilityReason::NoRage;
  return false;
}

}  // namespace game
