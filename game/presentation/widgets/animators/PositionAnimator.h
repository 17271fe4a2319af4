#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "game/foundation/GameTime.h"

namespace game {

// Glides from one place to another below its parent whenever it is enabled.
class PositionAnimator : public engine::Component {
 public:
  static void Describe(engine::Description<PositionAnimator>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  engine::Vector2 startPosition;
  engine::Vector2 endPosition;
  float speed = 100;  // shares of the rest of the way, a second
  TimeScale timeScale = TimeScale::Normal;
};

}  // namespace game
