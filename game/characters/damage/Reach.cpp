/*
 * Tests whether a blow has a free path by drawing lines from three points of the attacker to three
 * points of the target. One open line is enough, so the search stops at the first and needs nine
 * at worst.
 */
#include "game/characters/damage/Reach.h"

#include <algorithm>
#include <array>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {
namespace {

// The middle first: mostly one look is enough.
std::array<engine::Vector2, 3> PointsOf(const engine::Collider& body) {
  // For a height of 2, the outer points lie 0.9 from the middle, just inside the edges.
  constexpr float outermost = 0.45f;  // of the height, from the middle
  const engine::Rect bounds = body.Bounds();
  const engine::Vector2 up{0, bounds.Height() * outermost};
  return {bounds.Center(), bounds.Center() + up, bounds.Center() - up};
}

bool IsOpen(engine::Vector2 from, engine::Vector2 to) {
  const auto hits = engine::World::Current().Get<engine::Physics>().Line(
      from, to, PhysicalLayers::DefaultLayer, engine::Triggers::Skip);
  // No hits at all also count as open.
  return std::ranges::all_of(hits,
                             [](const engine::RayHit& hit) { return hit.collider->IsOneWay(); });
}

}  // namespace

bool CanReach(const Character& attacker, const engine::Collider& target) {
  // Without a collider there are no points to look from, so nothing blocks the attacker.
  if (!attacker.Collider()) return true;
  const auto seen = PointsOf(target);
  return std::ranges::any_of(PointsOf(*attacker.Collider()), [&](engine::Vector2 from) {
    return std::ranges::any_of(seen, [&](engine::Vector2 to) { return IsOpen(from, to); });
  });
}

}  // namespace game
