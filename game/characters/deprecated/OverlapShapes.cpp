/*
 * Answers which colliders lie in a capsule or along a ray, by passing the shape's fields to the
 * physics world. Center, layers and trigger handling come from OverlapTrigger. Each call makes a
 * new query, and no result is kept.
 */
#include "game/characters/deprecated/OverlapShapes.h"

#include "engine/content/Describe.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(OverlapCapsuleTrigger);
ENGINE_CLASS(OverlapRaycastTrigger);

void OverlapCapsuleTrigger::Describe(engine::Description<OverlapCapsuleTrigger>& d) {
  d.Base<OverlapTrigger>()
      .Field("size", &OverlapCapsuleTrigger::size)
      .Field("direction", &OverlapCapsuleTrigger::direction);
}

std::vector<engine::Collider*> OverlapCapsuleTrigger::GetColliders() const {
  return World().Get<engine::Physics>().OverlapCapsule(Center(), GetAbsoluteSize(), direction,
                                                       Layers(), Triggers());
}

// Takes over the shape and offset of a collider, but not its layers, which the caller passes as
// the mask.
void OverlapCapsuleTrigger::SetValues(const engine::CapsuleCollider& collider, LayerMask mask) {
  SetOffset(collider.Offset());
  size = collider.Size();
  direction = collider.Direction();
  SetLayers(mask);
}

void OverlapRaycastTrigger::Describe(engine::Description<OverlapRaycastTrigger>& d) {
  d.Base<OverlapTrigger>()
      .Field("direction", &OverlapRaycastTrigger::direction)
      .Field("distance", &OverlapRaycastTrigger::distance);
}

std::vector<engine::RayHit> OverlapRaycastTrigger::Hits() const {
  // Normalizing comes before scaling, so the length of the direction has no effect: {3, 0} and {1,
  // 0} give the same ray.
  engine::Vector2 way = direction.Normalized() * Scale();
  return World().Get<engine::Physics>().RayCast(Center(), way, distance, Layers(), Triggers());
}

std::vector<engine::Collider*> OverlapRaycastTrigger::GetColliders() const {
  std::vector<engine::Collider*> colliders;
  // Keeps the order of the hits.
  for (const engine::RayHit& hit : Hits()) colliders.push_back(hit.collider);
  return colliders;
}

}  // namespace game
