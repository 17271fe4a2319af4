// ProjectileParts that no JSON file uses at present. Those in use are in ProjectileParts.h.
#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/damage/Explosion.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/skills/objects/CompositeProjectile.h"

namespace game {
namespace {

// Spawns a pooled explosion at spawnPoint, not at the point of contact. The explosion gets the
// projectile's own hit data, so it deals damage on behalf of the same attacker.
class SpawnExplosionOnCollision : public ProjectilePart {
 public:
  void OnProjectileCollided(CompositeProjectile& projectile, engine::Collider&) override {
    Pooler::GetObject(explosionTemplate).Spawn(projectile.HitData(), spawnPoint->Position());
  }
  static void Describe(engine::Description<SpawnExplosionOnCollision>& d) {
    d.Needed("explosionTemplate", &SpawnExplosionOnCollision::explosionTemplate)
        .Needed("spawnPoint", &SpawnExplosionOnCollision::spawnPoint);
  }

 private:
  engine::TemplateOf<Explosion> explosionTemplate;
  engine::Ref<engine::SceneObject> spawnPoint;
};
ENGINE_CLASS(SpawnExplosionOnCollision);

// Turns this part's object to the direction in which the projectile's body is moving when the
// collision is reported. This undoes a rotation that the object got during the flight, for example
// from spinning.
class ResetRotationOnCollision : public ProjectilePart {
 public:
  void OnProjectileCollided(CompositeProjectile& projectile, engine::Collider&) override {
    Object().SetRotation(AngleOf(projectile.Body().Velocity()));
  }
  static void Describe(engine::Description<ResetRotationOnCollision>&) {}
};
ENGINE_CLASS(ResetRotationOnCollision);

// Rotates the projectile towards an enemy nearby. The direction of its flight stays the same.
class FlyTowardsEnemy : public ProjectilePart {
 public:
  void OnProjectileSpawned(CompositeProjectile& spawned) override {
    projectile = &spawned;
    // The part can serve several flights, so forget the enemy of the last one. FixedStep then
    // looks for a new one.
    target = nullptr;
  }
  static void Describe(engine::Description<FlyTowardsEnemy>& d) {
    d.Field("rotateSpeed", &FlyTowardsEnemy::rotateSpeed)
        .Needed("overlapTrigger", &FlyTowardsEnemy::overlapTrigger);
  }

 protected:
  void FixedStep() override {
    if (!projectile) return;
    // Once found, an enemy stays the target until its reference becomes empty, even if it leaves
    // the trigger or another enemy comes closer.
    if (!target) {
      for (engine::Collider* each : overlapTrigger->GetColliders()) {
        auto* enemy = each->Object().Get<IDamageable>();
        // The loop doesn't stop at a match, so the last enemy in the trigger's list that can be
        // attacked becomes the target. Distance plays no part.
        if (enemy && CanBeAttackedBy(*enemy, projectile->HitData().Side())) target = enemy;
      }
    }
    if (!target) return;
    engine::Body& body = projectile->Body();
    engine::Vector2 up = Object().WorldTransform().Direction({0, 1}).Normalized();
    engine::Vector2 wanted = (target->Position() - body.Object().Position()).Normalized();
    // Both vectors have length 1, so their cross product is the sine of the angle between them,
    // and its sign gives the side to turn to. With rotateSpeed 200, an enemy 90 degrees to the
    // side gives a turn of 200, one at 30 degrees gives 100, and one straight ahead gives 0. The
    // turn thus slows down as the projectile comes to face the enemy.
    body.SetAngularVelocity(rotateSpeed * Cross(up, wanted));
  }

 private:
  float rotateSpeed = 200;
  engine::Ref<OverlapTrigger> overlapTrigger;
  engine::Ref<CompositeProjectile> projectile;
  engine::Ref<IDamageable> target;
};
ENGINE_CLASS(FlyTowardsEnemy);

// Brakes the projectile evenly and keeps its direction. It works only between the spawn and
// despawn callbacks, which set and clear the projectile reference that FixedStep checks.
class DecreaseVelocityOverTime : public ProjectilePart {
 public:
  void OnProjectileSpawned(CompositeProjectile& spawned) override { projectile = &spawned; }
  void OnProjectileDespawned(CompositeProjectile&) override { projectile = nullptr; }
  static void Describe(engine::Description<DecreaseVelocityOverTime>& d) {
    d.Field("value", &DecreaseVelocityOverTime::value);
  }

 protected:
  void FixedStep() override {
    if (!projectile) return;
    engine::Vector2 velocity = projectile->Body().Velocity();
    // Stop at 0, or the projectile would fly backwards.
    float speed = std::max(velocity.Length() - value * engine::Clock::StepDelta(), 0.0f);
    // With value 5 and a step of 0.02 seconds, a speed of 10 becomes 9.9.
    projectile->Body().SetVelocity(velocity.Normalized() * speed);
  }

 private:
  float value = 5;  // how much speed is lost each second, in world units per second
  engine::Ref<CompositeProjectile> projectile;
};
ENGINE_CLASS(DecreaseVelocityOverTime);

// Calls an event that is set in the JSON each time the projectile is spawned, so effects can be
// attached without a part of their own.
class CallEventOnSpawn : public ProjectilePart {
 public:
  void OnProjectileSpawned(CompositeProjectile&) override { spawnEvent(); }
  static void Describe(engine::Description<CallEventOnSpawn>& d) {
    d.Field("spawnEvent", &CallEventOnSpawn::spawnEvent);
  }

 private:
  engine::AuthoredEvent<> spawnEvent;
};
ENGINE_CLASS(CallEventOnSpawn);

// Lets the projectile fly through as many enemies as `times` says. The next enemy or the ground
// ends its flight.
class Piercing : public ProjectilePart {
 public:
  // Fill the count again for each flight, since the last one may have used it up.
  void OnProjectileSpawned(CompositeProjectile&) override { currentTimes = times; }
  void OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable& enemy) override;
  void OnProjectileGroundCollided(CompositeProjectile& projectile, engine::Collider&) override {
    projectile.Despawn();
  }
  static void Describe(engine::Description<Piercing>& d);

 private:
  // With 0, the first enemy already ends the flight.
  int times = 0;
  int currentTimes = 0;
};

ENGINE_CLASS(Piercing);

void Piercing::Describe(engine::Description<Piercing>& d) { d.Field("times", &Piercing::times); }
void Piercing::OnProjectileEnemyCollided(CompositeProjectile& projectile, IDamageable&) {
  // Test before counting down. With times 2, the first two enemies take the count from 2 to 0, and
  // the third despawns the projectile.
  if (currentTimes <= 0) return projectile.Despawn();
  --currentTimes;
}

}  // namespace
}  // namespace game
