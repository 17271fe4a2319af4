/*
 * Converts layer masks to lists and back, and answers questions about solid ground by limiting
 * physics queries to the Ground layer.
 */
#include "game/characters/movement/PhysicalLayers.h"

#include "engine/object/SceneObject.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"
#include "game/foundation/GroundSpaceFinder.h"

namespace game {

std::vector<PhysicalLayer> PhysicalLayers::ToList(LayerMask mask) {
  std::vector<PhysicalLayer> layers;
  for (const auto& [layer, name] : engine::NamesOf<PhysicalLayer>()) {
    // Goes through the named layers, not the bits, so a bit without a named layer is missing from
    // the list and is lost if the list becomes a mask again.
    if (mask & MaskOf(layer)) layers.push_back(layer);
  }
  return layers;
}

LayerMask PhysicalLayers::ToMask(const std::vector<PhysicalLayer>& layers) {
  LayerMask mask = 0;
  // A layer that is listed twice sets the same bit again and changes nothing. An empty list gives
  // 0.
  for (PhysicalLayer layer : layers) mask |= MaskOf(layer);
  return mask;
}

bool IsGround(const engine::SceneObject& object) {
  return object.Layer() == static_cast<int>(PhysicalLayer::Ground);
}

bool GamePhysics::IsInsideDefault(engine::Vector2 point) {
  return IsInside(point, PhysicalLayers::DefaultLayer);
}

std::optional<engine::Vector2> GamePhysics::GroundBelow(engine::Vector2 point, float distance) {
  auto hits = engine::World::Current().Get<engine::Physics>().RayCast(
      point, {0, -1}, distance, PhysicalLayers::DefaultLayer, engine::Triggers::Skip);
  return hits.empty() ? std::nullopt : std::optional(hits.front().point);
}

}  // namespace game
