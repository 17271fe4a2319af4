#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// The black panel that covers the whole screen while the hero moves to another location. It fades
// in real time, so also while the game is paused. A new fade cancels the running one, whose
// callback isn't called then.
class ScreenFade : public engine::Component {
 public:
  // Calls onCovered after a fully black screen has been drawn.
  void StartFadeIn(std::function<void()> onCovered = {});
  // Shows the game again. The panel must be active.
  void StartFadeOut();
  void ForceFullFadeIn();
  void ForceFullFadeOut();

  static void Describe(engine::Description<ScreenFade>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Routine FadeIn(std::function<void()> onCovered);
  engine::Routine FadeOut();
  void Approach(float target);

  engine::Ref<engine::CanvasGroup> canvasGroup;
  float speed = 10;
};

}  // namespace game
