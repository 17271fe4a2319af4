#pragma once

#include "game/characters/damage/Projectile.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

class NailedEffectV2;

// A skill that sends projectiles: loads one, says what else is special about it, and shoots it.
//
//   void ToxicArrow::OnAction() { Shoot(Load().SetGhost(true), {500, 0}); }
class ShotSkill : public AttackSkill {
 public:
  ShotSkill() { attackType = AttackType::Range; }

  static void Describe(engine::Description<ShotSkill>& d);

 protected:
  // With the looks that content gives it: it explodes if there is an explosion.
  Projectile& Load() const { return Load(projectileTemplate); }
  Projectile& Load(const engine::TemplateOf<Projectile>& other) const;
  // Velocities are those of somebody who faces right. A shot turns towards an enemy ahead, a throw
  // goes where it goes.
  void Shoot(Projectile& projectile, engine::Vector2 velocity) const;
  void Throw(Projectile& projectile, engine::Vector2 velocity) const;

  engine::TemplateOf<Projectile> projectileTemplate;
  engine::TemplateOf<IExplosion> explosionTemplate;
  engine::TemplateOf<NailedEffectV2> nailedEffectTemplate;
  // Leaves the projectile's own picture stuck in what it hits, in place of such a template.
  bool nail = false;
  CachedInt pierceTimes = 0;
};

}  // namespace game
