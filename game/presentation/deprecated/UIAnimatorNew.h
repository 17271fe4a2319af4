#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Lets a window grow in and out softly, in real time and without a sound. Closing starts from
// where the window is. Goes on while a parent hides the window, so that it never stays half open.
class UIAnimatorNew : public engine::Component {
 public:
  enum class State { None, Opening, Closing };

  static constexpr float scaleDuration = 0.2f;  // seconds
  static constexpr float opacityDuration = 0.175f;
  static constexpr float tooLarge = 0.25f;

  engine::Ref<engine::CanvasGroup> canvasGroup;

  void OpenWindow();
  void CloseWindow();
  State GetState() const { return state; }

  // Slow at both ends, from 0 to 1 while the time goes from 0 to the duration.
  static float GetInterpolation(float timeElapsed, float lerpDuration);

  static void Describe(engine::Description<UIAnimatorNew>& d);

 private:
  void Begin(State newState, float endScale, float endAlpha);
  void Move();

  struct Tween {
    float start = 0;
    float end = 0;
    float At(float timeElapsed, float lerpDuration) const;
  };

  State state = State::None;
  Tween scale;
  Tween alpha;
  float elapsed = 0;
  std::int64_t begunIn = 0;  // the frame
};

}  // namespace game
