#pragma once

#include "game/characters/actors/Character.h"

namespace game {

class EnemyAttackManager;
class TargetSeekerBase;

// A character that thinks for itself: it chooses its target and its skills. Monsters and pets are
// such. When it dies it drops to the ground, lies there for a while and fades.
class Creature : public Character {
 public:
  std::vector<Skill*> Skills() const override;
  TargetSeekerBase& TargetSeeker() const { return *targetSeeker; }

  static void Describe(engine::Description<Creature>& d);

 protected:
  void OnEnable() override;

  EnemyAttackManager& AttackManager() const { return *attackManager; }
  // Whatever flew falls, too.
  void Drop();
  void FadeLater();

 private:
  engine::Ref<EnemyAttackManager> attackManager;
  engine::Ref<TargetSeekerBase> targetSeeker;
  float despawnTime = 10;
};

}  // namespace game
