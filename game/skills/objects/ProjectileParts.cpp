/*
 * Gives a composite projectile its optional behaviours: damage, hit effects, a nailed sprite, a
 * return flight and a tracer. Each part overrides a hook of ProjectilePart, for the spawn, for a
 * touched collider or for a touched enemy, and gets the projectile as an argument. The parts don't
 * call each other. Their fields are filled from the JSON through Describe, and the hooks don't
 * change them, so a part carries nothing over from one flight to the next.
 */
#include "game/skills/objects/ProjectileParts.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/damage/ProjectileTracer.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/core/GlobalEvents.h"

namespace game {

ENGINE_CLASS(DealDamage);
ENGINE_CLASS(DespawnOnCollision);
ENGINE_CLASS(SpawnHitEffectOnCollision);
ENGINE_CLASS(SpawnHitEffectOnEnemyCollision);
ENGINE_CLASS(NailOnCollision);
ENGINE_CLASS(Return);
ENGINE_CLASS(ProjectileTracerSpawner);

void DealDamage::Describe(engine::Description<DealDamage>& d) {
  d.Field("shakePower", &DealDamage::shakePower);
}
// The shake doesn't depend on the result of TakeDamage, so a hit that the enemy shrugs off shakes
// as well.
void DealDamage::OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable& enemy) {
  enemy.TakeDamage(projectile.HitData());
  GlobalEvents::CallShake(shakePower, Object().Position());
}

void SpawnHitEffectOnCollision::Describe(engine::Description<SpawnHitEffectOnCollision>& d) {
  d.Needed("hitEffectTemplate", &SpawnHitEffectOnCollision::hitEffectTemplate)
      .Needed("spawnPoint", &SpawnHitEffectOnCollision::spawnPoint);
}
void SpawnHitEffectOnCollision::OnProjectileCollided(CompositeProjectile&, engine::Collider&) {
  ShowHit(hitEffectTemplate, spawnPoint->Position());
}

void SpawnHitEffectOnEnemyCollision::Describe(
    engine::Description<SpawnHitEffectOnEnemyCollision>& d) {
  d.Needed("hitEffectTemplate", &SpawnHitEffectOnEnemyCollision::hitEffectTemplate)
      .Needed("spawnPoint", &SpawnHitEffectOnEnemyCollision::spawnPoint);
}
void SpawnHitEffectOnEnemyCollision::OnProjectileEnemyCollided(CompositeProjectile&, IDamageable&) {
  ShowHit(hitEffectTemplate, spawnPoint->Position());
}

void NailOnCollision::Describe(engine::Description<NailOnCollision>& d) {
  d.Needed("spriteRenderer", &NailOnCollision::spriteRenderer);
}
// Reads sprite, scale, rotation and position at the moment of the touch, so that the nailed copy
// looks like the projectile did when it hit.
void NailOnCollision::OnProjectileCollided(CompositeProjectile&, engine::Collider& other) {
  Pooler::GetObject(CharacterFiles::Instance()->NailedEffectTemplate)
      .Spawn(other, spriteRenderer->Sprite(), Object().LocalScale(), Object().Rotation(),
             Object().Position());
}

void Return::Describe(engine::Description<Return>& d) { d.Field("returnIn", &Return::returnIn); }
// Runs again for each spawn, so a projectile that is spawned anew gets a new countdown.
void Return::OnProjectileSpawned(CompositeProjectile& projectile) {
  StartRoutine(FlyBack(&projectile));
}
engine::Routine Return::FlyBack(engine::Ref<CompositeProjectile> projectile) {
  co_yield engine::Seconds{returnIn};
  engine::Body& body = projectile->Body();
  // The speed is read after the wait, so what happened to the projectile on its way out counts.
  // Taking absolute values makes it independent of the direction: a velocity of (-12, 0) gives 12.
  float speed = std::abs(body.Velocity().x) + std::abs(body.Velocity().y);
  // Waits for the whole flight home. Despawning earlier would take the projectile away in mid-air.
  co_yield FlyHome(&body, projectile->Owner(), speed, 0);
  projectile->Despawn();
}

void ProjectileTracerSpawner::Describe(engine::Description<ProjectileTracerSpawner>& d) {
  d.Needed("projectileTracerTemplate", &ProjectileTracerSpawner::projectileTracerTemplate)
      .Needed("tracerTarget", &ProjectileTracerSpawner::tracerTarget);
}
void ProjectileTracerSpawner::OnProjectileSpawned(CompositeProjectile&) {
  PoolerV3::GetObject(projectileTracerTemplate).SetTarget(*tracerTarget);
}

}  // namespace game
