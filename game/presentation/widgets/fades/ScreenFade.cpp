/*
 * Drives the panel's opacity with FadeTowards, either over several frames or at once with the
 * Force methods. Each of these entry points first stops the running routines, so two fades never
 * pull in opposite directions. The panel's active state matters too: OnEnable and OnDisable pass
 * it on to the PointerRouter, so a finished fade-out also ends the dark state.
 */
#include "game/presentation/widgets/fades/ScreenFade.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"
#include "game/presentation/widgets/fades/CanvasFades.h"

namespace game {

ENGINE_CLASS(ScreenFade);

void ScreenFade::Describe(engine::Description<ScreenFade>& d) {
  d.Needed("canvasGroup", &ScreenFade::canvasGroup).Field("speed", &ScreenFade::speed);
}

void ScreenFade::OnEnable() { World().Get<engine::PointerRouter>().SetDark(true); }
void ScreenFade::OnDisable() { World().Get<engine::PointerRouter>().SetDark(false); }

void ScreenFade::StartFadeIn(std::function<void()> onCovered) {
  // The object must be active before a routine can start on it. The opacity isn't reset, so a
  // fade-in that interrupts a fade-out continues from there.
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
  // With speed 10 and frames of 0.02 seconds, each frame covers 0.2 of the remaining distance. A
  // full fade then needs 14 frames, because 0.8 to the power of 14 is about 0.044, which is below
  // nearlyFaded.
  FadeTowards(*canvasGroup, target, Time().RealDelta() * speed);
}

engine::Routine ScreenFade::FadeIn(std::function<void()> onCovered) {
  while (canvasGroup->Alpha() < 1 - nearlyFaded) {
    co_yield engine::NextFrame{};
    Approach(1);
  }
  FadeTowards(*canvasGroup, 1, 1);
  // Wait until the black panel has been drawn, because onCovered may change what lies behind it.
  co_yield engine::NextFrame{};
  co_yield engine::NextFrame{};
  if (onCovered) onCovered();
}

engine::Routine ScreenFade::FadeOut() {
  // Skip two frames. They can take long if something was loaded behind the panel, and then the fade
  // would jump.
  co_yield engine::NextFrame{};
  co_yield engine::NextFrame{};
  while (canvasGroup->Alpha() > nearlyFaded) {
    co_yield engine::EndOfFrame{};
    Approach(0);
  }
  FadeTowards(*canvasGroup, 0, 1);
  co_yield engine::NextFrame{};
  co_yield engine::NextFrame{};
  Object().SetActive(false);
}

}  // namespace game
