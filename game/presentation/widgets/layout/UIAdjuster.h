#pragma once

#include "engine/object/Component.h"

namespace game {

// Lets the canvas on its object keep the height it is made for on wide screens, and its width on
// others, also when a window changes its shape.
class UIAdjuster : public engine::Component {
 public:
  static constexpr float wideScreen = 1.7f;  // width by height

  static void Describe(engine::Description<UIAdjuster>&) {}

 protected:
  void Awake() override;

 private:
  void Adjust();
};

}  // namespace game
