#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

// Sets off one explosion at the skill's spawn point when the action begins.
class BlastSkill : public AttackSkill {
 public:
  static void Describe(engine::Description<BlastSkill>& d);

 protected:
  void OnAction() override { Blast(); }
  // Makes the explosion. Its damage is multiplied by the factor.
  void Blast(float factor = 1);

  // The scale of the explosion's sprite. Return Dir() if the sprite has a front that must face the
  // same way as the caster.
  virtual engine::Vector2 BlastScale() const { return {1, 1}; }

  // Energy for the owner's berserker mode, given once for each explosion that hits somebody.
  float givenRage = 0;
  engine::TemplateOf<IExplosion> explosionTemplate;
};

}  // namespace game
