#pragma once

#include "game/skills/bases/ShotSkill.h"

namespace game {

// Shoots a projectile of ice, which bursts and freezes all enemies near it.
class IceShotSkill : public ShotSkill {
 public:
  IceShotSkill();
  std::string GetDescription() const override;

  static void Describe(engine::Description<IceShotSkill>& d);

 protected:
  RankProgression Ranks() override;
  EffectSpecs Effects() const override;
  void OnAction() override { Shoot(Load(), {500, 0}); }

 private:
  CachedFloat freezingDuration = 3;
};

}  // namespace game
