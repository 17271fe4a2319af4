// Which physics layer is for what, and the sizes with which ranged attacks look for targets. Which
// layers take notice of each other stands in content/physics/layers.json.
#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace game {

// Ground is all that one stands on and runs into. Hittable is what breaks but is no character.
// Heads meet nothing but water. Sensors are triggers by which monsters notice enemies; blockers,
// walls that let their own side pass; corpses, the dead and other debris. Nothing can hit who is
// dashing.
ENGINE_ENUM(PhysicalLayer, int, Ground, Water = 4, Head, Hittable = 7, Character = 8, Drop, Attack,
            Sensor = 11, Interactable = 12, Blocker = 13, Corpse = 16, Dashing = 24);

using LayerMask = std::uint32_t;
constexpr LayerMask MaskOf(PhysicalLayer layer) { return LayerMask{1} << static_cast<int>(layer); }

struct PhysicalLayers {
  static constexpr LayerMask DefaultLayer = MaskOf(PhysicalLayer::Ground);
  static constexpr LayerMask CharacterLayer = MaskOf(PhysicalLayer::Character);
  // What can be hit, and the same with what may be in the way.
  static constexpr LayerMask AttackLayers = CharacterLayer | MaskOf(PhysicalLayer::Hittable);
  static constexpr LayerMask CollideLayers = AttackLayers | DefaultLayer;

  // As content lists them.
  static std::vector<PhysicalLayer> ToList(LayerMask mask);
  static LayerMask ToMask(const std::vector<PhysicalLayer>& layers);
};

struct PhysicalSizes {
  static constexpr engine::Vector2 ArrowSize{1, 1};
  static constexpr engine::Vector2 BaseCheckAreaSize{5, 100};
  static constexpr engine::Vector2 BigCheckAreaSize{5, 200};
};

struct GamePhysics {
  // Whether there is solid ground at this point.
  static bool IsInsideDefault(engine::Vector2 point);
  // The ground below this point; none when it is farther away than that.
  static std::optional<engine::Vector2> GroundBelow(engine::Vector2 point, float distance);
};

}  // namespace game
