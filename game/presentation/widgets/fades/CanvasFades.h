// Fades elements of the user interface in and out.
#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"
#include "engine/time/Task.h"
#include "game/foundation/Interaction.h"

namespace engine {
class CanvasGroup;
}

namespace game {

// A fade that is this close to its target counts as finished, because nobody sees the difference.
constexpr float nearlyFaded = 0.05f;
// Moves the group's opacity towards the target, which is 0 or 1, by the fraction `share` of the
// remaining distance. A group that is hardly visible takes no input, so taps reach what lies behind
// it.
void FadeTowards(engine::CanvasGroup& group, float target, float share);

// Fades its canvas group within a given time. A new fade cancels the running one, whose callback
// isn't called then.
class FadeUI : public engine::Component {
 public:
  using Callback = std::function<void()>;

  void StartFadeIn(float duration, Callback onEnd = {});
  void StartFadeOut(float duration, Callback onEnd = {});

  static void Describe(engine::Description<FadeUI>& d);

 protected:
  virtual float Delta() const = 0;

 private:
  engine::Routine Fade(float from, float to, float duration, Callback onEnd);

  engine::Ref<engine::CanvasGroup> canvasGroup;
};

// A FadeUI that runs in game time, so it stands still while the game is paused.
class FadeUIScaled : public FadeUI {
 public:
  static void Describe(engine::Description<FadeUIScaled>& d);

 protected:
  float Delta() const override;
};

// Fades its canvas group at a constant speed in real time, even while its object is inactive.
// Reveal and Hide can change the direction at any time.
class AsyncAlphaChanger : public engine::Component {
 public:
  void Reveal();
  void Hide();
  void TryStart();
  void HideInstantly();

  static void Describe(engine::Description<AsyncAlphaChanger>& d);

 private:
  static engine::Task<> ChangeAlpha(engine::Ref<AsyncAlphaChanger> self);

  engine::Ref<engine::CanvasGroup> canvasGroup;
  float speed = 1;  // opacity per second
  float targetAlpha = 0;
  bool isRunning = false;
};

// Shows an element while the hero touches the trigger on this object.
class FadeUIOnTouch : public engine::Component, public ITouchable {
 public:
  void Touch(Player&) override { StartFade(1); }
  void Untouch(Player&) override { StartFade(0); }

  static void Describe(engine::Description<FadeUIOnTouch>& d);

 protected:
  void Awake() override;

 private:
  void StartFade(float target);
  engine::Routine Fade(float target);

  engine::Ref<engine::CanvasGroup> canvasGroup;
  float speed = 10;
};

}  // namespace game
