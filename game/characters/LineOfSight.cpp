#include "game/characters/LineOfSight.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

const engine::Physics& Physics() { return engine::World::Current().Get<engine::Physics>(); }

std::vector<engine::RayHit> GroundBetween(engine::Vector2 from, engine::Vector2 to) {
  return Physics().LineCast(from, to, PhysicalLayers::DefaultLayer, engine::Triggers::Skip);
}

// Whether nothing lies between the two positions, or only one-way platforms.
bool IsOpen(engine::Vector2 from, engine::Vector2 to) {
  return std::ranges::all_of(GroundBetween(from, to),
                             [](const engine::RayHit& hit) { return hit.collider->IsOneWay(); });
}

// The points of a body between which CanReach looks for a free line. The middle comes first because
// it is usually visible, which saves the other tests.
std::array<engine::Vector2, 3> PointsOf(const engine::Collider& body) {
  // How far the upper and the lower point are from the middle, as a fraction of the body's height.
  constexpr float outermost = 0.45f;
  const engine::Rect bounds = body.Bounds();
  const engine::Vector2 up{0, bounds.Height() * outermost};
  return {bounds.Center(), bounds.Center() + up, bounds.Center() - up};
}

IDamageable* FoeIn(const engine::RayHit& hit, Side ofShooter) {
  auto* found = hit.collider->Object().Get<IDamageable>();
  return found && CanBeAttackedBy(*found, ofShooter) ? found : nullptr;
}

}  // namespace

bool CanGo(engine::Vector2 from, engine::Vector2 to) {
  return CanGo(from, to, from, std::numeric_limits<float>::infinity());
}

bool CanGo(engine::Vector2 from, engine::Vector2 to, engine::Vector2 centre, float reach) {
  return std::ranges::all_of(GroundBetween(from, to), [&](const engine::RayHit& hit) {
    if (Distance(hit.point, centre) > reach) return true;
    return hit.collider->IsOneWay() && hit.point.y > from.y;
  });
}

bool CanReach(const Character& attacker, const engine::Collider& target) {
  if (!attacker.Collider()) return true;
  const auto seen = PointsOf(target);
  return std::ranges::any_of(PointsOf(*attacker.Collider()), [&](engine::Vector2 from) {
    return std::ranges::any_of(seen, [&](engine::Vector2 to) { return IsOpen(from, to); });
  });
}

bool CanLob(const Character& thrower, const engine::Collider& target) {
  if (CanReach(thrower, target)) return true;
  const engine::Vector2 from = thrower.Collider()->Bounds().Center();
  const engine::Vector2 to = target.Bounds().Center();
  // The top of the arc: straight above the lower of the two characters, at the height of the higher
  // one.
  const engine::Vector2 over{from.y < to.y ? from.x : to.x, std::max(from.y, to.y)};
  return IsOpen(from, over) && IsOpen(over, to);
}

bool CanShoot(engine::Vector2 from, engine::Vector2 to, float thickness) {
  // Test two parallel lines, as far apart as the projectile is thick. A single line could be free
  // although the projectile would touch something.
  const engine::Vector2 way = (to - from).Normalized();
  const engine::Vector2 aside = engine::Vector2{-way.y, way.x} * (thickness / 2);
  return CanGo(from + aside, to + aside) && CanGo(from - aside, to - aside);
}

IDamageable* FindFoeInLine(engine::Vector2 from, engine::Vector2 size, engine::Vector2 way,
                           Side ofShooter) {
  constexpr float farthest = 500;
  for (const engine::RayHit& hit :
       Physics().BoxCast(from, size, way, farthest, PhysicalLayers::CollideLayers)) {
    if (IDamageable* foe = FoeIn(hit, ofShooter)) return foe;
    // Projectiles fly through characters of the shooter's own side.
    const bool isFriend = hit.collider->Object().Get<IDamageable>();
    if (!isFriend && !hit.collider->IsTrigger()) return nullptr;
  }
  return nullptr;
}

bool IsEdgeAhead(engine::Vector2 from, engine::Vector2 size, float side, Side ofShooter) {
  constexpr float ahead = 48;
  // Ground is a slope, and not a wall, if its normal points up or down by more than this. A slope
  // doesn't stop the shot.
  constexpr float slope = 0.5f;
  constexpr engine::Vector2 margin{0, 4};  // extra height, because no shot flies exactly straight
  const auto hits =
      Physics().BoxCast(from, size + margin, {side, 0}, ahead, PhysicalLayers::CollideLayers);
  float toFoe = ahead;
  for (const engine::RayHit& hit : hits) {
    const IDamageable* foe = FoeIn(hit, ofShooter);
    if (foe) toFoe = std::min(toFoe, std::abs(foe->Position().x - from.x));
  }
  return std::ranges::any_of(hits, [toFoe](const engine::RayHit& hit) {
    return IsGround(hit.collider->Object()) && !hit.collider->IsTrigger() &&
           !hit.collider->IsOneWay() && hit.distance < toFoe && std::abs(hit.normal.y) < slope;
  });
}

}  // namespace game
