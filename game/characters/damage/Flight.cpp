/*
 * Helpers for the movement and the contacts of flying bodies. On contact, TouchOf sorts out
 * friends and platforms that the body passes, and reports what is left as enemy, ground or both.
 * SteerTowards only sets a turning speed, so it has to be called again as the target or the body
 * moves. FlyHome is a routine that moves the body itself, one physics step at a time.
 */
#include "game/characters/damage/Flight.h"

#include <algorithm>
#include <cmath>

#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

float AngleOf(engine::Vector2 direction) {
  return std::atan2(direction.y, direction.x) / engine::degreesToRadians;
}

bool PassesPlatform(const engine::Collider& platform, const engine::Body& flying) {
  if (!platform.IsOneWay()) return false;
  // A fast body may already be past the middle of the platform when the contact is reported. Its
  // position one physics step earlier shows from which side it came.
  const float risen = flying.Velocity().y * engine::Clock::StepDelta();
  const engine::Vector2 before = flying.Object().Position() - engine::Vector2{0, risen};
  // If the nearest point of the platform was higher than the body, the body came from below. For
  // example, a body at height 12 that rises 10 per step was at 2, below a platform at 8.
  return platform.ClosestPoint(before).y > before.y;
}

void SteerTowards(engine::Body& body, engine::Vector2 target, float rotateSpeed) {
  engine::SceneObject& object = body.Object();
  engine::Vector2 ahead = object.WorldTransform().Direction({1, 0}).Normalized();
  engine::Vector2 wanted = (target - object.Position()).Normalized();
  // The cross product of two unit vectors is the sine of the angle between them, and its sign
  // gives the direction of the turn. At 30 degrees, the body turns at half of rotateSpeed.
  body.SetAngularVelocity(rotateSpeed * Cross(ahead, wanted));
}

Touch TouchOf(const engine::Collider& other, const engine::Body& projectile, Side ownSide) {
  auto* target = other.Object().Get<IDamageable>();
  if (target && IsFriendlyTo(*target, ownSide)) return {};
  if (PassesPlatform(other, projectile)) return {};
  return {target, IsGround(other.Object()) && !other.IsTrigger()};
}

engine::Routine FlyHome(engine::Ref<engine::Body> body, engine::Ref<Character> owner,
                        float fullSpeed, float seconds) {
  constexpr float caughtWithin = 5;
  constexpr float step = engine::Clock::StepDelta();
  // Starts at one step, not at zero, so that the weapon moves at once. Both references are checked
  // again after each wait, because either object may be destroyed meanwhile.
  for (float flown = step; body && owner; flown += step) {
    engine::Vector2 position = body->Object().Position();
    engine::Vector2 way = owner->Object().Position() - position;
    if (way.Length() <= caughtWithin) break;
    // Halfway through `seconds`, the speed is half of fullSpeed. If `seconds` is 0, the division
    // is never reached.
    float speed = flown < seconds ? fullSpeed * flown / seconds : fullSpeed;
    body->MoveTo(position + way.Normalized() * std::min(speed * step, way.Length()));
    co_yield engine::NextStep{};
  }
}

}  // namespace game
