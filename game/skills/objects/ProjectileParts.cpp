#include "game/skills/objects/ProjectileParts.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Explosion.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/damage/ProjectileTracer.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"

namespace game {

ENGINE_CLASS(DealDamage);
ENGINE_CLASS(Piercing);
ENGINE_CLASS(DespawnOnCollision);
ENGINE_CLASS(SpawnExplosionOnCollision);
ENGINE_CLASS(SpawnHitEffectOnCollision);
ENGINE_CLASS(SpawnHitEffectOnEnemyCollision);
ENGINE_CLASS(NailOnCollision);
ENGINE_CLASS(ResetRotationOnCollision);
ENGINE_CLASS(Return);
ENGINE_CLASS(FlyTowardsEnemy);
ENGINE_CLASS(DecreaseVelocityOverTime);
ENGINE_CLASS(CallEventOnSpawn);
ENGINE_CLASS(ProjectileTracerSpawner);

void DealDamage::Describe(engine::Description<DealDamage>& d) {
  d.Field("shakePower", &DealDamage::shakePower);
}
void DealDamage::OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable& enemy) {
  enemy.TakeDamage(projectile.HitData());
  GlobalEvents::CallShake(shakePower, Object().Position());
}

void Piercing::Describe(engine::Description<Piercing>& d) { d.Field("times", &Piercing::times); }
void Piercing::OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable&) {
  if (currentTimes <= 0) return projectile.Despawn();
  --currentTimes;
}

void SpawnExplosionOnCollision::Describe(engine::Description<SpawnExplosionOnCollision>& d) {
  d.Needed("explosionTemplate", &SpawnExplosionOnCollision::explosionTemplate)
      .Needed("spawnPoint", &SpawnExplosionOnCollision::spawnPoint);
}
void SpawnExplosionOnCollision::OnProjectileCollided(CompositeProjectile& projectile,
                                                     engine::Collider&) {
  Pooler::GetObject(explosionTemplate).Spawn(projectile.HitData(), spawnPoint->Position());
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
void NailOnCollision::OnProjectileCollided(CompositeProjectile&, engine::Collider& other) {
  Pooler::GetObject(CharacterFiles::Instance()->NailedEffectTemplate)
      .Spawn(other, spriteRenderer->Sprite(), Object().LocalScale(), Object().Rotation(),
             Object().Position());
}

void ResetRotationOnCollision::OnProjectileCollided(CompositeProjectile& projectile,
                                                    engine::Collider&) {
  Object().SetRotation(AngleOf(projectile.Body().Velocity()));
}

void Return::Describe(engine::Description<Return>& d) { d.Field("returnIn", &Return::returnIn); }
void Return::OnProjectileSpawned(CompositeProjectile& projectile) {
  StartRoutine(FlyBack(&projectile));
}
engine::Routine Return::FlyBack(engine::Ref<CompositeProjectile> projectile) {
  co_yield engine::Seconds{returnIn};
  engine::Body& body = projectile->Body();
  float speed = std::abs(body.Velocity().x) + std::abs(body.Velocity().y);
  co_yield FlyHome(&body, projectile->Owner(), speed, 0);
  projectile->Despawn();
}

void FlyTowardsEnemy::Describe(engine::Description<FlyTowardsEnemy>& d) {
  d.Field("rotateSpeed", &FlyTowardsEnemy::rotateSpeed)
      .Needed("overlapTrigger", &FlyTowardsEnemy::overlapTrigger);
}
void FlyTowardsEnemy::OnProjectileSpawned(CompositeProjectile& spawned) {
  projectile = &spawned;
  target = nullptr;
}
void FlyTowardsEnemy::FixedStep() {
  if (!projectile) return;
  if (!target) {
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      auto* enemy = each->Object().Get<IDamageable>();
      if (enemy && CanBeAttackedBy(*enemy, projectile->HitData().Side())) target = enemy;
    }
  }
  if (!target) return;
  engine::Body& body = projectile->Body();
  engine::Vector2 up = Object().WorldPlacement().Direction({0, 1}).Normalized();
  engine::Vector2 wanted = (target->Position() - body.Object().Position()).Normalized();
  body.SetAngularVelocity(rotateSpeed * Cross(up, wanted));
}

void DecreaseVelocityOverTime::Describe(engine::Description<DecreaseVelocityOverTime>& d) {
  d.Field("value", &DecreaseVelocityOverTime::value);
}
void DecreaseVelocityOverTime::FixedStep() {
  if (!projectile) return;
  engine::Vector2 velocity = projectile->Body().Velocity();
  // Stop at 0, or the projectile would fly backwards.
  float speed = std::max(velocity.Length() - value * engine::Clock::StepDelta(), 0.0f);
  projectile->Body().SetVelocity(velocity.Normalized() * speed);
}

void CallEventOnSpawn::Describe(engine::Description<CallEventOnSpawn>& d) {
  d.Field("spawnEvent", &CallEventOnSpawn::spawnEvent);
}

void ProjectileTracerSpawner::Describe(engine::Description<ProjectileTracerSpawner>& d) {
  d.Needed("projectileTracerTemplate", &ProjectileTracerSpawner::projectileTracerTemplate)
      .Needed("tracerTarget", &ProjectileTracerSpawner::tracerTarget);
}
void ProjectileTracerSpawner::OnProjectileSpawned(CompositeProjectile&) {
  PoolerV3::GetObject(projectileTracerTemplate).SetTarget(*tracerTarget);
}

}  // namespace game
