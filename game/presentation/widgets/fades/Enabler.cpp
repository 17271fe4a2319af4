/*
 * Switches a panel on or off and leaves the visible transition to an exchangeable EnablingLogic.
 * Enabler keeps the handle of the current routine and stops it before each change, so at most one
 * transition runs. Fade implements the transition as a linear change of opacity, and its callback
 * lets Enabler deactivate the panel at the end.
 */
#include "game/presentation/widgets/fades/Enabler.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Fade);
ENGINE_CLASS(Enabler);

void Fade::Describe(engine::Description<Fade>& d) { d.Field("duration", &Fade::duration); }

engine::Routine Fade::Enabling(engine::Ref<engine::SceneObject>,
                               engine::Ref<engine::CanvasGroup> canvasGroup, Callback onEnd) const {
  return Run(canvasGroup, 0, 1, duration, std::move(onEnd));
}

engine::Routine Fade::Disabling(engine::Ref<engine::SceneObject>,
                                engine::Ref<engine::CanvasGroup> canvasGroup,
                                Callback onEnd) const {
  return Run(canvasGroup, 1, 0, duration, std::move(onEnd));
}

// Static and with parameters passed by value, so the coroutine keeps its own copies and needs no
// Fade object. With a duration of 0.2 and frames of 0.05 seconds, it takes four steps of 0.25.
engine::Routine Fade::Run(engine::Ref<engine::CanvasGroup> canvasGroup, float from, float to,
                          float duration, Callback onEnd) {
  canvasGroup->SetAlpha(from);
  while (canvasGroup->Alpha() != to) {
    co_yield engine::NextFrame{};
    float step = canvasGroup->Time().RealDelta() / duration;
    canvasGroup->SetAlpha(canvasGroup->Alpha() + (to > from ? step : -step));
  }
  if (onEnd) onEnd();
}

void Enabler::Describe(engine::Description<Enabler>& d) {
  d.Needed("canvasGroup", &Enabler::canvasGroup)
      .Field("enablingLogic", &Enabler::enablingLogic)
      .Method("Enable", &Enabler::Enable)
      .Method("Disable", &Enabler::Disable);
}

void Enabler::Enable() {
  // A Disable routine that went on would deactivate the panel at its end.
  running.Stop();
  canvasGroup->SetTakesInput(true);
  Object().SetActive(true);
  if (!Object().IsActive()) return;
  running = StartRoutine(enablingLogic->Enabling(&Object(), canvasGroup, nullptr));
}

void Enabler::Disable() {
  running.Stop();
  // Input ends at once, so the player can't press anything on a panel that is disappearing.
  canvasGroup->SetTakesInput(false);
  // An inactive object can't run the routine, so skip the fade and its callback.
  if (!Object().IsActive()) return Object().SetActive(false);
  running = StartRoutine(
      enablingLogic->Disabling(&Object(), canvasGroup, [this] { Object().SetActive(false); }));
}

}  // namespace game
