#pragma once

#include "game/characters/damage/Projectile.h"
#include "game/skills/bases/AttackSkill.h"

namespace game {

class NailedEffectV2;

// Base of skills that shoot projectiles. A subclass takes a projectile with Load, sets what is
// special about it, and shoots it:
//
//   void ToxicArrow::OnAction() { Shoot(Load().SetGhost(true), {500, 0}); }
class ShotSkill : public AttackSkill {
 public:
  ShotSkill() { attackType = AttackType::Range; }

  static void Describe(engine::Description<ShotSkill>& d);

 protected:
  // Takes a projectile from the pool, and configures it from the fields below. If there is an
  // explosionTemplate, the projectile explodes where it hits.
  Projectile& Load() const { return Load(projectileTemplate); }
  Projectile& Load(const engine::TemplateOf<Projectile>& other) const;
  // Pass the velocity for a caster who faces right; it is mirrored for one who faces left. Shoot
  // turns the projectile towards an enemy ahead, Throw doesn't.
  void Shoot(Projectile& projectile, engine::Vector2 velocity) const;
  void Throw(Projectile& projectile, engine::Vector2 velocity) const;

  engine::TemplateOf<Projectile> projectileTemplate;
  engine::TemplateOf<IExplosion> explosionTemplate;
  engine::TemplateOf<NailedEffectV2> nailedEffectTemplate;
  // Whether the projectile's own sprite stays stuck in what it hits. Set either this or
  // nailedEffectTemplate, not both.
  bool nail = false;
  CachedInt pierceTimes = 0;
};

}  // namespace game
