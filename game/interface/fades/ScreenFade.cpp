/*
 * Covers the screen with a panel and uncovers it again, over several frames or at once. Each new
 * call stops the routine that is running, so the latest one wins, and a fade-in that is cut short
 * never calls its onCovered. The fades are timed by real time, not by game time.
 */
#include "game/interface/fades/ScreenFade.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {
namespace {

// From here on the rest of the way isn't seen any more.
constexpr float nearly = 0.05f;
constexpr float takesInputFrom = 0.25f;

}  // namespace

ENGINE_CLASS(ScreenFade);

void ScreenFade::Describe(engine::Description<ScreenFade>& d) {
  d.Field("canvasGroup", &ScreenFade::canvasGroup).Field("speed", &ScreenFade::speed);
}

void ScreenFade::StartFadeIn(std::function<void()> onCovered) {
  // A finished FadeOut has left the object inactive.
  Object().SetActive(true);
  StopAllRoutines();
  StartRoutine(FadeIn(std::move(onCovered)));
}

void ScreenFade::StartFadeOut() {
  StopAllRoutines();
  StartRoutine(FadeOut());
}

void ScreenFade::ForceFullFadeIn() {
  StopAllRoutines();
  canvasGroup->SetAlpha(1);
  canvasGroup->SetTakesInput(true);
  Object().SetActive(true);
}

void ScreenFade::ForceFullFadeOut() {
  StopAllRoutines();
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
  Object().SetActive(false);
}

void ScreenFade::Approach(float target) {
  // The limit of 1 keeps a long frame from overshooting: at a speed of 4, half a second gives 2,
  // and the panel just reaches its target.
  float way = std::clamp(Time().RealDelta() * speed, 0.0f, 1.0f);
  canvasGroup->SetAlpha(canvasGroup->Alpha() + way * (target - canvasGroup->Alpha()));
}

engine::Routine ScreenFade::FadeIn(std::function<void()> onCovered) {
  // Each step covers a share of what is left, so the loop ends at 0.95 and the rest is set below.
  while (canvasGroup->Alpha() < 1 - nearly) {
    co_yield engine::NextFrame{};
    Approach(1);
    if (canvasGroup->Alpha() > takesInputFrom) canvasGroup->SetTakesInput(true);
  }
  canvasGroup->SetAlpha(1);
  canvasGroup->SetTakesInput(true);
  // Two more frames let the full cover reach the screen before the callback does its work.
  co_yield engine::NextFrame{};
  co_yield engine::NextFrame{};
  if (onCovered) onCovered();
}

engine::Routine ScreenFade::FadeOut() {
  // What was loaded behind the panel may make the first frames long.
  co_yield engine::NextFrame{};
  co_yield engine::NextFrame{};
  while (canvasGroup->Alpha() > nearly) {
    co_yield engine::EndOfFrame{};
    Approach(0);
    if (canvasGroup->Alpha() < takesInputFrom) canvasGroup->SetTakesInput(false);
  }
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
  co_yield engine::NextFrame{};
  co_yield engine::NextFrame{};
  Object().SetActive(false);
}

}  // namespace game
