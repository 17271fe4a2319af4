/*
 * Runs a barrel from its first hit to its explosion. TakeDamage and Ignite both light the fuse
 * through Burn, which starts a routine that waits and then calls Explode. Two flags keep the
 * order: "triggered" lets the fuse be lit once, and "exploded" ends the barrel's part in the
 * fight.
 */
#include "game/world/mechanisms/ExplosiveBarrel.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/RequireComponent.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Routines.h"
#include "game/characters/damage/ExplosionV2.h"
#include "game/effects/kinds/EffectSpec.h"
#include "game/world/hazards/HazardDamage.h"
#include "game/world/locations/Location.h"
#include "game/world/locations/LocationManager.h"

namespace game {

ENGINE_CLASS(ExplosiveBarrel);

void ExplosiveBarrel::Events::Describe(engine::Description<Events>& d) {
  d.Field("Initialize", &Events::Initialize)
      .Field("Hit", &Events::Hit)
      .Field("Triggered", &Events::Triggered)
      .Field("Explode", &Events::Explode);
}

void ExplosiveBarrel::Describe(engine::Description<ExplosiveBarrel>& d) {
  d.Field("Side", &ExplosiveBarrel::side)
      .Needed("rigidbody", &ExplosiveBarrel::rigidbody)
      .Field("damage", &ExplosiveBarrel::damage)
      .Field("explosionDelay", &ExplosiveBarrel::explosionDelay)
      .Needed("explosionTemplate", &ExplosiveBarrel::explosionTemplate)
      .Needed("spawnPoint", &ExplosiveBarrel::spawnPoint)
      .Field("events", &ExplosiveBarrel::events)
      .Method("Ignite", &ExplosiveBarrel::Ignite);
}

void ExplosiveBarrel::Initialize(Location& ownLocation) {
  location = &ownLocation;
  events.Initialize(ownLocation);
}

engine::Vector2 ExplosiveBarrel::Position() const {
  return RequireComponent<engine::Collider>(*this).Bounds().Center();
}
void ExplosiveBarrel::Remove() { Object().Destroy(); }

bool ExplosiveBarrel::TakeDamage(const HitData& hit) {
  if (exploded) return false;
  constexpr float fireIsFaster = 3;
  // Only the hit that lights the fuse decides how long it burns. With a delay of 3 seconds, fire
  // makes it 1 second, but a fire hit on a burning barrel changes nothing except its movement.
  if (!std::exchange(triggered, true)) {
    Burn(hit.damageType == DamageType::Fire ? explosionDelay / fireIsFaster : explosionDelay);
  }
  events.Hit();
  KnockBack(hit.Center());
  return true;
}

void ExplosiveBarrel::Ignite() {
  if (!std::exchange(triggered, true)) Burn(explosionDelay);
}

void ExplosiveBarrel::Burn(float delay) {
  StartRoutine(WaitAndExplode(delay));
  events.Triggered(1 / delay);
}

engine::Routine ExplosiveBarrel::WaitAndExplode(float delay) {
  co_yield engine::Seconds{delay};
  Explode();
}

void ExplosiveBarrel::KnockBack(engine::Vector2 center) {
  constexpr float push = 50;
  auto& random = engine::SharedRandom();
  const float aside = push * random.Range(1.0f, 2.0f);
  const float up = push * random.Range(1.0f, 2.0f);
  // Sets the velocity instead of adding to it, so quick hits don't add up. A barrel to the left of
  // the hit flies left, otherwise right, with 50 to 100 units per second sideways and the same
  // range upwards.
  rigidbody->SetVelocity({Position().x < center.x ? -aside : aside, up});
}

void ExplosiveBarrel::Explode() {
  // The flag is set before the explosion appears, so that TakeDamage turns down a hit from the
  // barrel's own explosion.
  if (std::exchange(exploded, true)) return;
  // Has to come before the HitData below, which takes its damage from this value.
  TryCalculateDamage();
  ExplosionV2& explosion = PoolerV3::GetObject(explosionTemplate);
  HitData hit(
      damage, DamageType::Fire, nullptr,
      MakeEffectFactory({{EffectKind::Stun, 2}, KnockBackFrom(&explosion.Object(), {200, 200})}));
  hit.ofTrap = true;
  hit.center = Object().Position();
  explosion.Spawn(hit, spawnPoint->Position());
  Object().SetActive(false);
  events.Explode();
  RequireRespawnEvent();
}

void ExplosiveBarrel::TryCalculateDamage() {
  // A barrel that was created after the location was initialized, such as a thrown one, doesn't
  // know its location yet.
  if (!location) location = LocationManager::Instance()->CurrentLocation();
  if (!damage.IsBase()) damage.SetValue(HazardDamage(damage, *location));
}

}  // namespace game
