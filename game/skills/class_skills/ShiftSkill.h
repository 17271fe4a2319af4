#pragma once

#include <vector>

#include "game/characters/stats/StatModifier.h"
#include "game/skills/extensions/ExtendedSkill.h"

namespace game {

// How gravity acts during a dash: not at all; only before and after it; or all the time.
ENGINE_ENUM(GravityInfluence, int, None, Half, Full);

// A dash to where the caster faces, paid with energy. Nothing can hit it on the way, and it breaks
// off whatever else the caster is doing.
class ShiftSkill : public ExtendedSkill {
 public:
  bool CanBeUsed(SkillUnavailabilityReason& reason) const override;

  static void Describe(engine::Description<ShiftSkill>& d);

 protected:
  void OnInitialized() override;
  void OnBeforeCast() override;
  engine::Routine OnLongAction() override;

 private:
  static constexpr float energyPrice = 35;

  float distance = 100;
  float startImpulse = 120;  // upwards; 0 for none
  float baseDuration = 0.2f;
  GravityInfluence gravityInfluence = GravityInfluence::Full;
  std::vector<StatModifier> modifiers;  // as long as it lasts
};

}  // namespace game
