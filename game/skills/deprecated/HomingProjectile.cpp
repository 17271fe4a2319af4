/*
 * Flies a projectile that steers towards an enemy, and falls in an arc while it has none. The
 * builder fills in the values, Start() sets it moving along its own x axis, and each FixedStep()
 * keeps or seeks a target. OnTriggerEnter() ends the flight at an enemy or the ground, if the
 * lifetime hasn't done so before. Seeking and hitting share ValidDamageable(), so both accept the
 * same enemies.
 */
#include "game/skills/deprecated/HomingProjectile.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Gravity.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

ENGINE_CLASS(HomingProjectile);

void HomingProjectile::Describe(engine::Description<HomingProjectile>& d) {
  d.Needed("body", &HomingProjectile::body)
      .Needed("targetTrigger", &HomingProjectile::targetTrigger)
      .Field("rotateSpeed", &HomingProjectile::rotateSpeed)
      .Field("speed", &HomingProjectile::speed)
      .Field("gravityScale", &HomingProjectile::gravityScale)
      .Field("lifetime", &HomingProjectile::lifetime);
}

// Start() reads the rotation, speed and lifetime, so they must be set before it runs.
HomingProjectile& HomingProjectile::Builder::Build() const {
  HomingProjectile& projectile = made.CreateAt(position);
  projectile.Object().SetRotation(rotation);
  projectile.speed = speed;
  projectile.rotateSpeed = rotateSpeed;
  projectile.gravityScale = gravityScale;
  projectile.lifetime = lifetimeSec;
  projectile.hitData = hitData;
  return projectile;
}

void HomingProjectile::Start() {
  body->SetVelocity(Object().WorldTransform().Direction({1, 0}).Normalized() * speed);
  Object().DestroyIn(lifetime);
}

bool HomingProjectile::HasValidTarget() const {
  return target && target->IsAlive() && target->Reachable();
}

IDamageable* HomingProjectile::ValidDamageable(const engine::Collider& collider) const {
  auto* found = collider.Object().Get<IDamageable>();
  bool isValid =
      found && CanBeAttackedBy(*found, hitData.Side()) && found->IsAlive() && found->Reachable();
  return isValid ? found : nullptr;
}

void HomingProjectile::SeekForTarget() {
  std::vector<IDamageable*> enemies;
  for (engine::Collider* each : targetTrigger->GetColliders()) {
    if (auto* found = ValidDamageable(*each)) enemies.push_back(found);
  }
  if (enemies.empty()) return;
  // Relies on Range leaving out its upper bound: three enemies give 0, 1 or 2. The early return
  // above keeps an empty list from being indexed.
  int chosen = engine::SharedRandom().Range(0, static_cast<int>(enemies.size()));
  target = enemies[static_cast<std::size_t>(chosen)];
}

void HomingProjectile::FixedStep() {
  if (!HasValidTarget()) SeekForTarget();
  if (HasValidTarget()) {
    body->SetVelocity(Object().WorldTransform().Direction({1, 0}).Normalized() * speed);
    SteerTowards(*body, target->Position(), rotateSpeed);
    return;
  }
  // The sign of the x scale turns the angle round for a mirrored projectile.
  body->RotateTo(AngleOf(body->Velocity() * Object().LocalScale().x));
  body->AddImpulse({0, engine::gravity * gravityScale * engine::Clock::StepDelta()});
  // Stops any turn left over from steering, so that the rotation follows the arc alone.
  body->SetAngularVelocity(0);
}

void HomingProjectile::OnTriggerEnter(engine::Collider& other) {
  // One hit is enough: further touches after Destroy() must not deal damage again.
  if (Object().IsBeingDestroyed()) return;
  const Touch touch = TouchOf(other, *body, hitData.Side());
  IDamageable* enemy = touch ? ValidDamageable(other) : nullptr;
  if (enemy) enemy->TakeDamage(hitData);
  if (enemy || touch.isGround) Object().Destroy();
}

}  // namespace game
