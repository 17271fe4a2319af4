#pragma once

#include "engine/object/Component.h"

namespace game {

// Makes the canvas on its object fit the screen, also when the window changes its size. On wide
// screens, the canvas keeps the height for which it was designed. On all others, it keeps the
// width.
class UIAdjuster : public engine::Component {
 public:
  static constexpr float wideScreen = 1.7f;  // width divided by height

  static void Describe(engine::Description<UIAdjuster>&) {}

 protected:
  void Awake() override;

 private:
  void Adjust();
};

}  // namespace game
