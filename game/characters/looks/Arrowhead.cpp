#include "game/characters/looks/Arrowhead.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/foundation/Rectangles.h"

namespace game {

ENGINE_CLASS(Arrowhead);
ENGINE_CLASS(StuckArrowOffset);

void Arrowhead::Describe(engine::Description<Arrowhead>& d) {
  d.Field("length", &Arrowhead::length);
}

void StuckArrowOffset::Describe(engine::Description<StuckArrowOffset>& d) {
  d.Field("beyondShape", &StuckArrowOffset::beyondShape);
}

std::optional<engine::Vector2> Arrowhead::FindHold(const engine::Collider& struck,
                                                   engine::Vector2 way,
                                                   engine::Vector2 place) const {
  if (!IsGround(struck.Object())) {
    const auto* stuckOffset = struck.Object().Get<StuckArrowOffset>();
    const engine::Vector2 out{stuckOffset ? stuckOffset->beyondShape * -way.x : 0, 0};
    return HoldIn(struck.Bounds(), way, place) + out;
  }
  constexpr float depth = 5;  // how deep the tip goes in; small, because one-way platforms are thin
  constexpr float behind = 20;
  // Colliders taller than this are the invisible walls at the ends of a location.
  constexpr float highest = 4000;
  if (struck.Bounds().Height() > highest) return std::nullopt;
  const auto hits = World().Get<engine::Physics>().RayCast(
      place - way * behind, way, behind + length, engine::Physics::Mask(struck.Object().Layer()));
  const auto hit = std::ranges::find(hits, &struck, &engine::RayHit::collider);
  if (hit == hits.end()) return std::nullopt;
  return hit->distance > 0 ? hit->point + way * (depth - length) : place;
}

// Moves the projectile towards the middle of the body. The collider of a goblin, for example, is
// taller than its sprite, so an arrow could seem to hang in the air above its head.
engine::Vector2 Arrowhead::HoldIn(const engine::Rect& body, engine::Vector2 way,
                                  engine::Vector2 place) const {
  const engine::Vector2 maxOffset{body.Width() / 4, body.Height() / 8};
  const engine::Vector2 point = place + way * length;
  return place + Clamp(point, body.Center() - maxOffset, body.Center() + maxOffset) - point;
}

}  // namespace game
