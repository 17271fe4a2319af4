#include "game/characters/movement/PhysicalLayers.h"

#include <algorithm>

#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {
namespace {

constexpr int layerCount = 32;

struct Meeting {
  PhysicalLayer layer;
  std::vector<PhysicalLayer> only;
};

}  // namespace

void PhysicalLayers::SetUp(engine::Physics& physics) {
  using enum PhysicalLayer;
  // All others take notice of everything.
  const std::vector<Meeting> meetings = {
      {Attack, {Ground, Hittable, Character}},
      {Sensor, {Hittable, Character}},
      {Blocker, {Character, Dashing}},
      {Corpse, {Ground, Water}},
      {Dashing, {Ground, Water, Interactable, Blocker}},
  };
  for (const auto& [layer, only] : meetings) {
    for (int other = 0; other < layerCount; ++other) {
      bool meets = std::ranges::find(only, static_cast<PhysicalLayer>(other)) != only.end();
      if (!meets) physics.SetMeet(static_cast<int>(layer), other, false);
    }
  }
  // Fighters run through each other.
  physics.SetMeet(static_cast<int>(Character), static_cast<int>(Character), false);
}

std::vector<PhysicalLayer> PhysicalLayers::ToList(LayerMask mask) {
  std::vector<PhysicalLayer> layers;
  for (const auto& [layer, name] : engine::NamesOf<PhysicalLayer>()) {
    if (mask & MaskOf(layer)) layers.push_back(layer);
  }
  return layers;
}

LayerMask PhysicalLayers::ToMask(const std::vector<PhysicalLayer>& layers) {
  LayerMask mask = 0;
  for (PhysicalLayer layer : layers) mask |= MaskOf(layer);
  return mask;
}

bool GamePhysics::IsInsideDefault(engine::Vector2 point) {
  return !engine::World::Current()
              .Get<engine::Physics>()
              .OverlapPoint(point, PhysicalLayers::DefaultLayer, engine::Triggers::Skip)
              .empty();
}

bool GamePhysics::NoObstacles(engine::Vector2 start, engine::Vector2 end) {
  auto hits = engine::World::Current().Get<engine::Physics>().Line(
      start, end, PhysicalLayers::DefaultLayer, engine::Triggers::Skip);
  return std::ranges::all_of(hits, [start](const engine::RayHit& hit) {
    return hit.collider->IsOneWay() && hit.point.y > start.y;
  });
}

}  // namespace game
