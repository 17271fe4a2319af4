#pragma once

#include "engine/object/Component.h"

namespace game {

// Makes the canvas on its object fit the screen. On wide screens, the canvas keeps the height for
// which content was made; on others, it keeps the width. Also reacts to changes of the window's
// size.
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
