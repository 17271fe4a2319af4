#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Animates the opening and closing of a window in real time, without a sound. A window that is
// still opening can be closed: it then shrinks from the size that it has reached. The animation
// goes on while a parent of the window is inactive, so that the window never stays half open.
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

  // Returns the progress of the animation from 0 to 1. The progress is slow at the beginning and at
  // the end, and fast in between.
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
  std::int64_t begunIn = 0;  // the number of the frame in which the animation began
};

}  // namespace game
