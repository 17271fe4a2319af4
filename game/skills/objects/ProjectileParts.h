// The components from which a CompositeProjectile is put together in the JSON. They are on the
// projectile's object or its children.
#pragma once

#include "engine/content/Template.h"
#include "engine/time/Routine.h"
#include "game/characters/damage/IDamageable.h"
#include "game/skills/objects/CompositeProjectile.h"

namespace engine {
class SpriteRenderer;
}

namespace game {

class ProjectileTracer;

class DealDamage : public ProjectilePart {
 public:
  void OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable& enemy) override;
  static void Describe(engine::Description<DealDamage>& d);

 private:
  float shakePower = 3;
};

class DespawnOnCollision : public ProjectilePart {
 public:
  void OnProjectileCollided(CompositeProjectile& projectile, engine::Collider&) override {
    projectile.Despawn();
  }
  static void Describe(engine::Description<DespawnOnCollision>&) {}
};

class SpawnHitEffectOnCollision : public ProjectilePart {
 public:
  void OnProjectileCollided(CompositeProjectile& projectile, engine::Collider& other) override;
  static void Describe(engine::Description<SpawnHitEffectOnCollision>& d);

 private:
  engine::Ref<engine::Template> hitEffectTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;
};

class SpawnHitEffectOnEnemyCollision : public ProjectilePart {
 public:
  void OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable& enemy) override;
  static void Describe(engine::Description<SpawnHitEffectOnEnemyCollision>& d);

 private:
  engine::Ref<engine::Template> hitEffectTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;
};

// Leaves the projectile's sprite stuck in what it hits.
class NailOnCollision : public ProjectilePart {
 public:
  void OnProjectileCollided(CompositeProjectile& projectile, engine::Collider& other) override;
  static void Describe(engine::Description<NailOnCollision>& d);

 private:
  engine::Ref<engine::SpriteRenderer> spriteRenderer;
};

// Lets the projectile turn around after a while and fly back to its owner, as fast as it was when
// it turned around.
class Return : public ProjectilePart {
 public:
  void OnProjectileSpawned(CompositeProjectile& projectile) override;
  static void Describe(engine::Description<Return>& d);

 private:
  engine::Routine FlyBack(engine::Ref<CompositeProjectile> projectile);

  float returnIn = 0;
};

class ProjectileTracerSpawner : public ProjectilePart {
 public:
  void OnProjectileSpawned(CompositeProjectile& projectile) override;
  static void Describe(engine::Description<ProjectileTracerSpawner>& d);

 private:
  engine::TemplateOf<ProjectileTracer> projectileTracerTemplate;
  engine::Ref<engine::SceneObject> tracerTarget;
};

}  // namespace game
