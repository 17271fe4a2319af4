#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "game/foundation/GameTime.h"

namespace game {

// Moves its object smoothly from startPosition to endPosition whenever it is enabled. Both are
// relative to the parent.
class PositionAnimator : public engine::Component {
 public:
  static void Describe(engine::Description<PositionAnimator>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  engine::Vector2 startPosition;
  engine::Vector2 endPosition;
  float speed = 100;  // the fraction of the remaining way that it moves per second
  TimeScale timeScale = TimeScale::Normal;
};

}  // namespace game
