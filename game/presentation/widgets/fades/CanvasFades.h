// Fades of interface elements between hidden and shown.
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

// A fade is over this close to its goal: the rest of the way isn't seen any more.
constexpr float nearlyFaded = 0.05f;
// Closes a share of the distance to hidden (0) or shown (1). What can hardly be seen lets fingers
// through.
void FadeTowards(engine::CanvasGroup& group, float target, float share);

// Takes a given time. A new fade cancels the running one together with its callback.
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

// Stands still while the game is paused.
class FadeUIScaled : public FadeUI {
 public:
  static void Describe(engine::Description<FadeUIScaled>& d);

 protected:
  float Delta() const override;
};

// Leads towards shown or hidden at a steady pace, in real time, also while its object is inactive;
// the goal can change on the way.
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
  float speed = 1;  // opacity a second
  float targetAlpha = 0;
  bool isRunning = false;
};

// Shows an element while the player stands in its trigger.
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
