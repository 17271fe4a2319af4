#pragma once

#include "game/characters/actors/Character.h"

namespace game {

class EnemyAttackManager;
class TargetSeekerBase;

// A character that is controlled by the game: its AI chooses targets and skills. Base of monsters
// and companions. A dead creature falls to the ground, lies there for a while and fades out.
class Creature : public Character {
 public:
  std::vector<Skill*> Skills() const override;
  TargetSeekerBase& TargetSeeker() const { return *targetSeeker; }

  static void Describe(engine::Description<Creature>& d);

 protected:
  void OnEnable() override;

  EnemyAttackManager& AttackManager() const { return *attackManager; }
  // Lets the dead body fall to the ground, even if the creature could fly.
  void Drop();
  void FadeLater();

 private:
  engine::Ref<EnemyAttackManager> attackManager;
  engine::Ref<TargetSeekerBase> targetSeeker;
  float despawnTime = 10;
};

}  // namespace game
