// Shapes for area checks that no content file (JSON) uses at present. OverlapTrigger.h contains the
// shapes that are in use.
#pragma once

#include <vector>

#include "engine/object/Geometry.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace engine {
class CapsuleCollider;
enum class CapsuleDirection;
struct RayHit;
}  // namespace engine

namespace game {

class OverlapCapsuleTrigger : public OverlapTrigger {
 public:
  std::vector<engine::Collider*> GetColliders() const override;
  engine::Vector2 Size() const override { return size; }
  void SetValues(const engine::CapsuleCollider& collider, LayerMask mask);

  static void Describe(engine::Description<OverlapCapsuleTrigger>& d);

 private:
  engine::Vector2 size{16, 32};
  engine::CapsuleDirection direction{};  // vertical
};

// Finds the colliders that a ray hits, the nearest first.
class OverlapRaycastTrigger : public OverlapTrigger {
 public:
  std::vector<engine::Collider*> GetColliders() const override;
  std::vector<engine::RayHit> Hits() const;

  static void Describe(engine::Description<OverlapRaycastTrigger>& d);

 private:
  engine::Vector2 direction{1, 0};
  float distance = 16;
};

}  // namespace game
