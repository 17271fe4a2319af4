#pragma once

#include "game/skills/bases/GroundRowSkill.h"

namespace game {

// Spikes of ice that rise on both sides of the caster, pair after pair.
class IceSpikes : public GroundRowSkill {
 public:
  IceSpikes();
  std::string GetDescription() const override;

  static void Describe(engine::Description<IceSpikes>& d);

 protected:
  RankProgression Ranks() override;
  EffectSpecs Effects() const override;
  void FindPoints(std::vector<engine::Vector2>& points) const override;

 private:
  CachedFloat freezingDuration = 2;
};

}  // namespace game
