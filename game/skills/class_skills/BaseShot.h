#pragma once

#include "game/skills/bases/ShotSkill.h"

namespace game {

// Shoots one arrow, which turns towards an enemy ahead. Passive skills can change its damage, under
// the name "DamageMultip".
class BaseShot : public ShotSkill {
 public:
  BaseShot();

  static void Describe(engine::Description<BaseShot>& d);

 protected:
  void OnInitialized() override;
  RankProgression Ranks() override;
  float DamageMultip() const override { return damage; }
  void OnAction() override;

 private:
  SkillStat damage;
};

}  // namespace game
