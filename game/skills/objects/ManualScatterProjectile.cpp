/*
 * Throws a projectile in an arc that comes down at a given point. Spawn works out the start
 * velocity, and gravity does the rest. Touches that count for its side go to triggerCalback, which
 * decides what happens; without its help, the flight ends when secondsLeft runs out. OnPoolEnd
 * clears the callback and the side for the next use.
 */
#include "game/skills/objects/ManualScatterProjectile.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Gravity.h"
#include "engine/time/Clock.h"
#include "game/characters/damage/Flight.h"

namespace game {

ENGINE_CLASS(ManualScatterProjectile);

void ManualScatterProjectile::Describe(engine::Description<ManualScatterProjectile>& d) {
  d.Needed("body", &ManualScatterProjectile::body)
      .Field("spawnEvent", &ManualScatterProjectile::SpawnEvent);
}

engine::Vector2 ManualScatterProjectile::CalculateVelocity(engine::Vector2 start,
                                                           engine::Vector2 end,
                                                           float gravityScale) {
  engine::Vector2 way = end - start;
  const float pull = std::abs(engine::gravity) * gravityScale;
  // The time a fall from rest over the length of the way would take, so a longer way gets a longer
  // and higher flight.
  const float time = std::sqrt(2 * way.Length() / pull);
  // When start and end are the same, the time is 0 and the division below would fail.
  if (time <= 0) return {};
  // The first part covers the way, the second makes up for the fall. With a way of (100, 0) and a
  // pull of 200, time is 1 and the velocity (100, 100). After 1 s, x is 100 and y is 100 - 200 / 2
  // = 0.
  return way / time + engine::Vector2{0, pull / 2 * time};
}

void ManualScatterProjectile::Spawn(engine::Vector2 start, engine::Vector2 end, float gravityScale,
                                    float newLifetime, game::Side ownSide, TriggerCalback onTouch) {
  secondsLeft = newLifetime;
  side = ownSide;
  triggerCalback = std::move(onTouch);
  Object().SetPosition(start);
  Object().SetActive(true);
  body->SetGravityScale(gravityScale);
  body->SetVelocity(CalculateVelocity(start, end, gravityScale));
  SpawnEvent();
}

void ManualScatterProjectile::Update() {
  secondsLeft -= Time().Delta();
  if (secondsLeft < 0) Release();
}

void ManualScatterProjectile::OnTriggerEnter(engine::Collider& other) {
  if (!TouchOf(other, *body, side)) return;
  // Call a copy: the callback may release the projectile, which clears triggerCalback.
  if (auto touched = triggerCalback) touched(other, Object().Position());
}

void ManualScatterProjectile::OnPoolEnd() {
  triggerCalback = {};
  side = game::Side::None;
  Object().SetActive(false);
}

}  // namespace game
