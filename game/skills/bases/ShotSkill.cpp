/*
 * Load sets up a pooled projectile from the skill's fields, and Shoot or Throw spawns it with a
 * newly made hit. What a subclass wants to change on the projectile belongs between these two
 * calls.
 */
#include "game/skills/bases/ShotSkill.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/foundation/Pools.h"

namespace game {

ENGINE_CLASS(ShotSkill);

void ShotSkill::Describe(engine::Description<ShotSkill>& d) {
  d.Base<AttackSkill>()
      .Field("projectileTemplate", &ShotSkill::projectileTemplate)
      .Field("explosionTemplate", &ShotSkill::explosionTemplate)
      .Field("nailedEffectTemplate", &ShotSkill::nailedEffectTemplate)
      .Field("nail", &ShotSkill::nail)
      .Field("pierceTimes", &ShotSkill::pierceTimes);
}

Projectile& ShotSkill::Load(const engine::TemplateOf<Projectile>& other) const {
  auto& projectile = Pooler::GetObject(other);
  // The projectile gets either an explosion or the plain hit effect, never both from here.
  if (explosionTemplate) {
    projectile.SetExplosive(explosionTemplate);
  } else {
    projectile.SetDamageable(hitEffectTemplate);
  }
  return projectile.SetPiercing(pierceTimes)
      .SetNailed(nailedEffectTemplate)
      .SetNailedEffect_LEGACY(nail);
}

void ShotSkill::Shoot(Projectile& projectile, engine::Vector2 velocity) const {
  // The size affects both start and aim, so set it before this call.
  const engine::Vector2 size = projectile.GetSize();
  projectile.Spawn(MakeHit(), ShotStart(size), Aim(velocity, size));
}

void ShotSkill::Throw(Projectile& projectile, engine::Vector2 velocity) const {
  // Only x is mirrored: with DirX() at -1, {300, 200} becomes {-300, 200}.
  projectile.Spawn(MakeHit(), ShotStart(projectile.GetSize()), {velocity.x * DirX(), velocity.y});
}

}  // namespace game
