#pragma once

#include "engine/content/Template.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

class ReturnableBlade;

// Throws a blade that comes back to the thrower. On its way back, the blade pulls the enemies that
// it hits towards the thrower.
class BladeThrowV2 : public AttackSkill {
 public:
  BladeThrowV2();

  static void Describe(engine::Description<BladeThrowV2>& d);

 protected:
  RankProgression Ranks() override;
  // What the blade does to enemies on its way out. On its way back it only pulls them.
  EffectSpecs Effects() const override;
  void OnAction() override;

 private:
  CachedFloat speed = 300;
  CachedFloat distance = 100;
  engine::TemplateOf<ReturnableBlade> projectileTemplate;
};

}  // namespace game
