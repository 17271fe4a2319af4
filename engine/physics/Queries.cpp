/*
 * Answers which colliders overlap an area or lie in the path of a moving shape. The public methods
 * turn their arguments into a convex shape, and for casts a way to move it, and pass them to
 * Overlap or CastAll. These two first bring the simulation up to date with moved objects, then let
 * FindNear pick candidates by bounds, and test each piece exactly. FindNear's result lives in a
 * shared member, so nothing inside their loops may call it again.
 */
#include <algorithm>

#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Simulation.h"

namespace engine {
namespace {

auto IsAsked(std::uint32_t layers, Triggers triggers) {
  return [=](const Collider& collider) {
    if (!(Physics::Mask(collider.Object().Layer()) & layers)) return false;
    return triggers == Triggers::Include || !collider.IsTrigger();
  };
}

}  // namespace

std::vector<Collider*> Physics::Overlap(const Convex& shape, std::uint32_t layers,
                                        Triggers triggers) const {
  FollowObjects();
  std::vector<Collider*> found;
  for (const auto& [collider, piece] : FindNear(shape.Bounds(), IsAsked(layers, triggers))) {
    // FindNear sorts by collider, so pieces of one collider are neighbours. Comparing with the
    // last find is enough to avoid duplicates.
    if (!found.empty() && found.back() == collider) continue;
    if (Distance(shape, *piece) == 0) found.push_back(collider);
  }
  return found;
}

std::vector<Collider*> Physics::OverlapBox(Vector2 center, Vector2 size, std::uint32_t layers,
                                           Triggers triggers) const {
  return Overlap(Convex::Box(Rect::FromCenter(center, size)), layers, triggers);
}

std::vector<Collider*> Physics::OverlapCapsule(Vector2 center, Vector2 size, std::uint32_t layers,
                                               Triggers triggers) const {
  return OverlapCapsule(center, size, CapsuleDirection::Vertical, layers, triggers);
}

std::vector<Collider*> Physics::OverlapCapsule(Vector2 center, Vector2 size,
                                               CapsuleDirection direction, std::uint32_t layers,
                                               Triggers triggers) const {
  return Overlap(Convex::Capsule(center, size, direction), layers, triggers);
}

std::vector<Collider*> Physics::OverlapPoint(Vector2 point, std::uint32_t layers,
                                             Triggers triggers) const {
  // A circle of radius 0 is a point.
  return Overlap(Convex::Circle(point, 0), layers, triggers);
}

std::vector<RayHit> Physics::CastAll(const Convex& shape, Vector2 way, std::uint32_t layers,
                                     Triggers triggers) const {
  FollowObjects();
  std::vector<RayHit> hits;
  // The shape moves in a straight line, so the box around its first and last position covers the
  // whole path.
  Rect area = shape.Bounds().Including(shape.Moved(way).Bounds());
  for (const auto& [collider, piece] : FindNear(area, IsAsked(layers, triggers))) {
    auto hit = Cast(shape, way, *piece);
    if (!hit) continue;
    RayHit found{collider, hit->point, hit->normal, hit->fraction * way.Length()};
    // Keeps the nearest piece of each collider: after a hit at 12, one at 7 replaces it.
    if (hits.empty() || hits.back().collider != collider) {
      hits.push_back(found);
    } else if (found.distance < hits.back().distance) {
      hits.back() = found;
    }
  }
  // Being stable, the sort leaves hits at equal distance in the order of their colliders.
  if (hits.size() > 1) std::ranges::stable_sort(hits, {}, &RayHit::distance);
  return hits;
}

std::vector<RayHit> Physics::RayCast(Vector2 from, Vector2 direction, float length,
                                     std::uint32_t layers, Triggers triggers) const {
  // Only the direction's angle counts: (3, 4) with length 10 becomes the way (6, 8).
  return CastAll(Convex::Circle(from, 0), direction.Normalized() * length, layers, triggers);
}

std::vector<RayHit> Physics::LineCast(Vector2 from, Vector2 to, std::uint32_t layers,
                                      Triggers triggers) const {
  return CastAll(Convex::Circle(from, 0), to - from, layers, triggers);
}

std::vector<RayHit> Physics::BoxCast(Vector2 center, Vector2 size, Vector2 direction, float length,
                                     std::uint32_t layers, Triggers triggers) const {
  return CastAll(Convex::Box(Rect::FromCenter(center, size)), direction.Normalized() * length,
                 layers, triggers);
}

}  // namespace engine
