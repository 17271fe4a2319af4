#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"

namespace game {

// Moves leaves in the wind, in small circles around their position.
class Sway : public engine::Component {
 public:
  static void Describe(engine::Description<Sway>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  engine::Vector2 reach{0.7f, 0.35f};  // how far the leaves move to each side, in units
  float duration = 4;                  // seconds for one circle
  engine::Vector2 home;
  float phase = 0;
};

}  // namespace game
