// The physics layers, and the sizes with which ranged attacks search for targets. Which layers
// collide with each other is set in content/physics/layers.json.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace engine {
class SceneObject;
}

namespace game {

// The layers that need an explanation:
// - Ground: everything solid that characters stand on or run into.
// - Head: collides only with water, to find out when a character needs air.
// - Hittable: destructible objects that aren't characters.
// - Sensor: triggers by which monsters notice enemies.
// - Blocker: walls that let the characters of their own side pass.
// - Corpse: dead characters and other debris.
// - Dashing: characters during a dash, when nothing can hit them.
ENGINE_ENUM(PhysicalLayer, int, Ground, Water = 4, Head, Hittable = 7, Character = 8, Drop, Attack,
            Sensor = 11, Interactable = 12, Blocker = 13, Corpse = 16, Dashing = 24);

using LayerMask = std::uint32_t;
constexpr LayerMask MaskOf(PhysicalLayer layer) { return LayerMask{1} << static_cast<int>(layer); }

struct PhysicalLayers {
  static constexpr LayerMask DefaultLayer = MaskOf(PhysicalLayer::Ground);
  static constexpr LayerMask CharacterLayer = MaskOf(PhysicalLayer::Character);
  // AttackLayers are the layers of everything that can be hit. CollideLayers also include the
  // ground, which can stop a projectile.
  static constexpr LayerMask AttackLayers = CharacterLayer | MaskOf(PhysicalLayer::Hittable);
  static constexpr LayerMask CollideLayers = AttackLayers | DefaultLayer;

  // Content files (JSON) contain a mask as a list of layers. ToList and ToMask convert between the
  // mask and that list.
  static std::vector<PhysicalLayer> ToList(LayerMask mask);
  static LayerMask ToMask(const std::vector<PhysicalLayer>& layers);
};

bool IsGround(const engine::SceneObject& object);

struct PhysicalSizes {
  static constexpr engine::Vector2 ArrowSize{1, 1};
  static constexpr engine::Vector2 BaseCheckAreaSize{5, 100};
  static constexpr engine::Vector2 BigCheckAreaSize{5, 200};
};

struct GamePhysics {
  // Whether the point lies inside solid ground.
  static bool IsInsideDefault(engine::Vector2 point);
  // Returns the point where the ground begins below the given point. Empty if there is no ground
  // within the distance.
  static std::optional<engine::Vector2> GroundBelow(engine::Vector2 point, float distance);
};

}  // namespace game
