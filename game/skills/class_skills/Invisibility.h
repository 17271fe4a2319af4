#pragma once

#include "game/skills/bases/ExtendedSkill.h"

namespace game {

// Makes the caster invisible and faster for a while. The skill counts as in use until the
// invisibility ends.
class Invisibility : public ExtendedSkill {
 public:
  std::string GetDescription() const override;

  static void Describe(engine::Description<Invisibility>& d);

 protected:
  RankProgression Ranks() override;
  engine::Routine OnLongAction() override;

 private:
  CachedFloat duration = 5;
  CachedFloat speedBonusPer = 25;
};

}  // namespace game
