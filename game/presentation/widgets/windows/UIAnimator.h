#pragma once

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// Animates the opening and closing of a window in real time. An opening window fades in, and
// shrinks from slightly too large to its own size. A closing window grows and fades out. Also plays
// the sound of a button. Opening interrupts closing, and closing interrupts opening. If a parent of
// the window is deactivated during an animation, the window is closed afterwards.
class UIAnimator : public engine::Component {
 public:
  static constexpr float duration = 0.175f;  // seconds
  static constexpr float tooLarge = 0.25f;

  // By default the canvas group on the same object.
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
