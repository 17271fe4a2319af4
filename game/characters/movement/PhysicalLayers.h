// Which physics layer is for what, and the sizes with which ranged attacks look for targets.
#pragma once

#include <cstdint>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Geometry.h"

namespace engine {
class Physics;
}

namespace game {

ENGINE_ENUM(PhysicalLayer, int,
            Ground,             // all that one stands on and runs into
            Water = 4,          // triggers that make things swim
            Hittable = 7,       // what breaks, but is no character
            Character = 8,      //
            Attack = 10,        // projectiles, blasts
            Sensor = 11,        // triggers by which monsters notice enemies
            Interactable = 12,  //
            Blocker = 13,       // walls that let their own side pass
            Corpse = 16,        // the dead and other debris
            Dashing = 24        // a character that nothing can hit for a moment
);

using LayerMask = std::uint32_t;
constexpr LayerMask MaskOf(PhysicalLayer layer) { return LayerMask{1} << static_cast<int>(layer); }

struct PhysicalLayers {
  static constexpr LayerMask DefaultLayer = MaskOf(PhysicalLayer::Ground);
  static constexpr LayerMask CharacterLayer = MaskOf(PhysicalLayer::Character);
  // What can be hit, and the same with what may be in the way.
  static constexpr LayerMask AttackLayers = CharacterLayer | MaskOf(PhysicalLayer::Hittable);
  static constexpr LayerMask CollideLayers = AttackLayers | DefaultLayer;

  // Decides which layers take notice of each other. Once, before anything moves.
  static void SetUp(engine::Physics& physics);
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
  // Whether nothing solid lies between the two. One-way platforms count only for what comes from
  // above them.
  static bool NoObstacles(engine::Vector2 start, engine::Vector2 end);
};

}  // namespace game
