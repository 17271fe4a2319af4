#include "game/characters/movement/OverlapTrigger.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(OverlapTriggerBase);
ENGINE_CLASS(OverlapTrigger);
ENGINE_CLASS(OverlapBoxTrigger);
ENGINE_CLASS(OverlapCapsuleTrigger);
ENGINE_CLASS(OverlapRaycastTrigger);
ENGINE_CLASS(CombinedOverlapTrigger);

void OverlapTrigger::Describe(engine::Description<OverlapTrigger>& d) {
  d.Property("layers", &OverlapTrigger::LayerList, &OverlapTrigger::SetLayerList)
      .Field("offset", &OverlapTrigger::offset);
}

engine::Vector2 OverlapTrigger::Scale() const { return Object().Scale(); }
engine::Vector2 OverlapTrigger::Center() const { return Object().Position() + offset * Scale(); }
engine::Vector2 OverlapTrigger::GetAbsoluteSize() const {
  return {Size().x * std::abs(Scale().x), Size().y * std::abs(Scale().y)};
}

engine::Triggers OverlapTrigger::Triggers() const {
  return layerMask == PhysicalLayers::DefaultLayer ? engine::Triggers::Skip
                                                   : engine::Triggers::Include;
}

void OverlapBoxTrigger::Describe(engine::Description<OverlapBoxTrigger>& d) {
  d.Base<OverlapTrigger>().Field("size", &OverlapBoxTrigger::size);
}

std::vector<engine::Collider*> OverlapBoxTrigger::GetColliders() const {
  return World().Get<engine::Physics>().OverlapBox(Center(), GetAbsoluteSize(), Layers(),
                                                   Triggers());
}

void OverlapBoxTrigger::SetValues(const engine::BoxCollider& collider, LayerMask mask) {
  SetOffset(collider.Offset());
  SetSize(collider.Size());
  SetLayers(mask);
}

void OverlapCapsuleTrigger::Describe(engine::Description<OverlapCapsuleTrigger>& d) {
  d.Base<OverlapTrigger>()
      .Field("size", &OverlapCapsuleTrigger::size)
      .Field("direction", &OverlapCapsuleTrigger::direction);
}

std::vector<engine::Collider*> OverlapCapsuleTrigger::GetColliders() const {
  return World().Get<engine::Physics>().OverlapCapsule(Center(), GetAbsoluteSize(), direction,
                                                       Layers(), Triggers());
}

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
  engine::Vector2 way = direction.Normalized() * Scale();
  return World().Get<engine::Physics>().Ray(Center(), way, distance, Layers(), Triggers());
}

std::vector<engine::Collider*> OverlapRaycastTrigger::GetColliders() const {
  std::vector<engine::Collider*> colliders;
  for (const engine::RayHit& hit : Hits()) colliders.push_back(hit.collider);
  return colliders;
}

void CombinedOverlapTrigger::Describe(engine::Description<CombinedOverlapTrigger>& d) {
  d.Field("triggers", &CombinedOverlapTrigger::triggers);
}

std::vector<engine::Collider*> CombinedOverlapTrigger::GetColliders() const {
  std::vector<engine::Collider*> all;
  for (const auto& shape : triggers) {
    if (!shape || !shape->Enabled()) continue;
    for (engine::Collider* found : shape->GetColliders()) {
      if (std::ranges::find(all, found) == all.end()) all.push_back(found);
    }
  }
  return all;
}

}  // namespace game
