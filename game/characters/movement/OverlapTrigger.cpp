/*
 * Finds the colliders inside a shape at the moment of asking. Each query computes the centre and
 * size from the object's current position and scale, so nothing has to be updated when the object
 * moves. A box hands these values, its layer mask and its trigger rule to the physics query, while
 * a combined shape asks its members and merges their answers.
 */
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
ENGINE_CLASS(CombinedOverlapTrigger);

void OverlapTrigger::Describe(engine::Description<OverlapTrigger>& d) {
  d.Property("layers", &OverlapTrigger::LayerList, &OverlapTrigger::SetLayerList)
      .Field("offset", &OverlapTrigger::offset);
}

engine::Vector2 OverlapTrigger::Scale() const { return Object().Scale(); }
// The offset keeps the sign of the scale, so it is mirrored too: offset x 10 at scale x -1 puts
// the centre 10 to the left of the object.
engine::Vector2 OverlapTrigger::Center() const { return Object().Position() + offset * Scale(); }
engine::Vector2 OverlapTrigger::GetAbsoluteSize() const {
  // A mirrored object has a negative scale, but the size has to stay positive: 16 at scale -2
  // gives 32.
  return {Size().x * std::abs(Scale().x), Size().y * std::abs(Scale().y)};
}

engine::Triggers OverlapTrigger::Triggers() const {
  // The comparison is exact. A mask of the ground plus another layer still includes triggers.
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

void CombinedOverlapTrigger::Describe(engine::Description<CombinedOverlapTrigger>& d) {
  d.Field("triggers", &CombinedOverlapTrigger::triggers);
}

std::vector<engine::Collider*> CombinedOverlapTrigger::GetColliders() const {
  std::vector<engine::Collider*> all;
  for (const auto& shape : triggers) {
    if (!shape || !shape->Enabled()) continue;
    for (engine::Collider* found : shape->GetColliders()) {
      // A collider that touches two shapes is found twice but added once, in the order of the
      // first find.
      if (std::ranges::find(all, found) == all.end()) all.push_back(found);
    }
  }
  return all;
}

}  // namespace game
