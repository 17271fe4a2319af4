#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "game/foundation/GameTime.h"

namespace game {

// Whenever its object is enabled, moves it smoothly from startPosition to endPosition. Both
// positions are relative to the object's parent.
class PositionAnimator : public engine::Component {
 public:
  static void Describe(engine::Description<PositionAnimator>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  engine::Vector2 startPosition;
  engine::Vector2 endPosition;
  // The object covers `speed` times the remaining distance per second, so it slows down towards the
  // end.
  float speed = 100;
  TimeScale timeScale = TimeScale::Normal;
};

}  // namespace game
