#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class WorldText;
}

namespace game {

// A text that belongs to an object of a scene. Whenever it is enabled, it jumps up by Offset, then
// rises, fades out and deactivates its object. The object stays where the text has ended, so move
// it back before you enable it again.
class FloatingTextSimple : public engine::Component {
 public:
  float MoveSpeed = 30;  // upwards, in world units per second
  engine::Vector2 Offset{0, 20};

  static void Describe(engine::Description<FloatingTextSimple>& d);

 protected:
  void OnEnable() override;
  void Update() override;
  void OnDisable() override;

 private:
  engine::Ref<engine::WorldText> text;
  float fullAlpha = 1;
  int steps = 0;
  float timerToAnimate = 0;  // seconds since the last step of the animation
  float held = 0;            // seconds for which the text has kept its size before it fades
};

}  // namespace game
