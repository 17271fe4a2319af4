#pragma once

#include <functional>
#include <optional>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "game/characters/ILocation.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IDamageable.h"

namespace engine {
class Body;
}

namespace game {

class CompositeProjectile;

// Base of the components that decide what a CompositeProjectile does, such as dealing damage. They
// are called its parts. A part overrides the functions that it needs.
class ProjectilePart : public engine::Component {
 public:
  virtual void OnProjectileSpawned(CompositeProjectile& /*projectile*/) {}
  // OnProjectileEnemyCollided is called when the projectile touches an enemy,
  // OnProjectileGroundCollided when it touches the ground, and both when it touches ground that can
  // be destroyed. After that, OnProjectileCollided is called in each case.
  virtual void OnProjectileEnemyCollided(CompositeProjectile& /*projectile*/,
                                         IDamageable& /*enemy*/) {}
  virtual void OnProjectileGroundCollided(CompositeProjectile& /*projectile*/,
                                          engine::Collider& /*ground*/) {}
  virtual void OnProjectileCollided(CompositeProjectile& /*projectile*/,
                                    engine::Collider& /*other*/) {}
  virtual void OnProjectileDespawned(CompositeProjectile& /*projectile*/) {}
};

// A projectile whose behavior is put together in the JSON. The projectile itself only flies, and
// tells the parts on its object and its children what it touches. The parts decide what happens to
// an enemy, and whether the flight ends.
class CompositeProjectile : public LocationPoolable {
 public:
  // Without newLifeTime, the projectile gets the time of Projectile::GetAutoLifeTime, with which
  // all projectiles fly equally far. attackType has no effect.
  void Spawn(const HitData& hit, engine::Vector2 position, engine::Vector2 velocity,
             std::optional<float> newLifeTime = std::nullopt);
  void Spawn(Character& attacker, float damageMultip, AttackType attackType, DamageType damageType,
             engine::Vector2 position, engine::Vector2 velocity, EffectFactory effects,
             std::optional<float> newLifeTime = std::nullopt);
  void Despawn();
  // Called each time the projectile touches an enemy.
  void SetHitCallback(std::function<void()> callback) { hitCallback = std::move(callback); }

  engine::Vector2 GetSize() const;
  engine::Body& Body() const { return *body; }
  const game::HitData& HitData() const { return hitData; }
  Character* Owner() const { return hitData.attacker.Get(); }

  engine::AuthoredEvent<> HitEvent;

  static void Describe(engine::Description<CompositeProjectile>& d);

 protected:
  void OnInitialize() override;
  void OnPoolEnd() override;
  void Update() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::Body> body;

  std::vector<engine::Ref<ProjectilePart>> parts;
  game::HitData hitData;
  float lifeTime = 0;
  std::function<void()> hitCallback;
};

}  // namespace game
