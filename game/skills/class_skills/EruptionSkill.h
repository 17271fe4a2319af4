#pragma once

#include "game/skills/bases/GroundRowSkill.h"

namespace game {

// A row of explosions that runs ahead of the caster, and throws enemies back.
class EruptionSkill : public GroundRowSkill {
 public:
  EruptionSkill();
  std::string GetDescription() const override;

  static void Describe(engine::Description<EruptionSkill>& d);

 protected:
  RankProgression Ranks() override;
  EffectSpecs Effects() const override;
  void FindPoints(std::vector<engine::Vector2>& points) const override;

 private:
  float BurningDamage() const { return damageMultip * 0.1f; }

  CachedFloat stunDuration = 1;
};

}  // namespace game
