#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Collider;
class SpriteRenderer;
}  // namespace engine

namespace game {

// The shadow of the figure that it lies in, or its aura's light, on the ground below it. The higher
// the figure is in the air, the smaller and fainter it gets, so that one sees where a jump ends.
class GroundShadow : public engine::Component {
 public:
  static void Describe(engine::Description<GroundShadow>& d);

 protected:
  void Awake() override;
  void LateUpdate() override;

 private:
  float highest = 100;                     // units above the ground, from which there is none
  engine::Ref<engine::Collider> collider;  // of the figure
  engine::Ref<engine::SpriteRenderer> picture;
  float strength = 1;
  engine::Vector2 size;
};

}  // namespace game
