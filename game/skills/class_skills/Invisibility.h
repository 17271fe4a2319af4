#pragma once

#include "game/skills/bases/ExtendedSkill.h"

namespace game {

// Nobody finds the caster for a while, and it is faster. In use as long as that lasts.
class Invisibility : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<Invisibility>& d);

 protected:
  RankLadder Ranks() override;
  engine::Routine OnLongAction() override;

 private:
  CachedFloat duration = 5;
  CachedFloat speedBonusPer = 25;
};

}  // namespace game
