#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Collider;
class SpriteRenderer;
}  // namespace engine

namespace game {

// Shows the shadow of a character, or the light of its aura, on the ground below. The higher the
// character is in the air, the smaller and fainter the shadow. This lets the player see where a
// jump will end.
class GroundShadow : public engine::Component {
 public:
  static void Describe(engine::Description<GroundShadow>& d);

 protected:
  void Awake() override;
  void LateUpdate() override;

 private:
  float highest = 100;  // from this height above the ground on, in units, there is no shadow
  engine::Ref<engine::Collider> collider;  // collider of the character
  engine::Ref<engine::SpriteRenderer> picture;
  float strength = 1;
  engine::Vector2 size;
};

}  // namespace game
