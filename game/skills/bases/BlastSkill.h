#pragma once

#include "game/skills/bases/AttackSkill.h"

namespace game {

// One blast where the skill's spawn point is, as soon as the action comes.
class BlastSkill : public AttackSkill {
 public:
  static void Describe(engine::Description<BlastSkill>& d);

 protected:
  void OnAction() override { Blast(); }
  // The factor is that of a blast that is worth more than others.
  void Blast(float factor = 1);

  // Those that have a front face where the caster does.
  virtual engine::Vector2 BlastScale() const { return {1, 1}; }

  // For the berserker mode of its owner, with the first who is hit.
  float givenRage = 0;
  engine::TemplateOf<IExplosion> explosionTemplate;
};

}  // namespace game
