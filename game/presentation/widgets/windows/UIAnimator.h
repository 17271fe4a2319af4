#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Lets a window grow in from slightly too large while it fades in, and out again, in real time.
// Plays the button's sound, too. Opening interrupts closing, and the other way round. A window
// that is hidden by its parent in the middle of either ends closed.
class UIAnimator : public engine::Component {
 public:
  static constexpr float duration = 0.175f;  // seconds
  static constexpr float tooLarge = 0.25f;

  // None: the one on its own object.
  engine::Ref<engine::CanvasGroup> canvasGroup;
  bool offSound = false;

  void OpenWindow();
  void CloseWindow();
  bool IsOpening() const { return opening; }
  bool IsClosing() const { return closing; }

  static void Describe(engine::Description<UIAnimator>& d);

 protected:
  void Awake() override;
  void OnDisable() override;

 private:
  engine::Routine Open();
  engine::Routine Close();
  void Pose(float scale, float alpha);
  void Sound() const;

  bool opening = false;
  bool closing = false;
  engine::RoutineHandle animation;
};

}  // namespace game
