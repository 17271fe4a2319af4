#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// The black panel that covers the whole screen while a place is exchanged. Fades in real time, so
// also while the game is paused. Only the last request counts: its predecessor's callback is
// dropped.
class ScreenFade : public engine::Component {
 public:
  // Tells when the screen is fully covered and has been drawn so.
  void StartFadeIn(std::function<void()> onCovered = {});
  // Back to the game. The panel must be active.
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
