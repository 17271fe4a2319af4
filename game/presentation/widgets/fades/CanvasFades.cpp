/*
 * Three ways of fading a canvas group, each in its own loop that changes the opacity once a frame
 * or poll until it arrives. FadeUI takes equal steps and gets its time from Delta in the subclass,
 * AsyncAlphaChanger runs one task that follows targetAlpha, and FadeUIOnTouch takes ever smaller
 * steps through FadeTowards. Only FadeTowards and FadeUIOnTouch also switch the group's input.
 */
#include "game/presentation/widgets/fades/CanvasFades.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/World.h"

namespace game {
namespace {

constexpr float takesInputFrom = 0.25f;

}  // namespace

void FadeTowards(engine::CanvasGroup& group, float target, float share) {
  // For example, opacity 0.2 with target 1 and share 0.5 becomes 0.2 + 0.5 * 0.8 = 0.6. The clamp
  // keeps a long frame from overshooting the target.
  group.SetAlpha(group.Alpha() + std::clamp(share, 0.0f, 1.0f) * (target - group.Alpha()));
  // Both checks use the new opacity. At exactly takesInputFrom, the input stays as it was.
  if (target == 1 && group.Alpha() > takesInputFrom) group.SetTakesInput(true);
  if (target == 0 && group.Alpha() < takesInputFrom) group.SetTakesInput(false);
}

ENGINE_CLASS(FadeUIScaled);
ENGINE_CLASS(AsyncAlphaChanger);
ENGINE_CLASS(FadeUIOnTouch);

void FadeUI::Describe(engine::Description<FadeUI>& d) {
  d.Needed("canvasGroup", &FadeUI::canvasGroup);
}

void FadeUI::StartFadeIn(float duration, Callback onEnd) {
  StopAllRoutines();
  StartRoutine(Fade(0, 1, duration, std::move(onEnd)));
}

void FadeUI::StartFadeOut(float duration, Callback onEnd) {
  StopAllRoutines();
  StartRoutine(Fade(1, 0, duration, std::move(onEnd)));
}

engine::Routine FadeUI::Fade(float from, float to, float duration, Callback onEnd) {
  canvasGroup->SetAlpha(from);
  // `to` is 0 or 1. SetAlpha clamps to this range, so the opacity reaches `to` exactly and the loop
  // ends.
  while (canvasGroup->Alpha() != to) {
    co_yield engine::NextFrame{};
    // A duration of 0 or less finishes in one step, after the first frame. With a duration of 0.5
    // and a Delta of 0.1, each step is 0.2.
    float way = duration > 0 ? Delta() / duration : 1;
    canvasGroup->SetAlpha(canvasGroup->Alpha() + way * (to - from));
  }
  if (onEnd) onEnd();
}

void FadeUIScaled::Describe(engine::Description<FadeUIScaled>& d) { d.Base<FadeUI>(); }
float FadeUIScaled::Delta() const { return Time().Delta(); }

void AsyncAlphaChanger::Describe(engine::Description<AsyncAlphaChanger>& d) {
  d.Needed("canvasGroup", &AsyncAlphaChanger::canvasGroup)
      .Field("speed", &AsyncAlphaChanger::speed)
      .Method("Reveal", &AsyncAlphaChanger::Reveal)
      .Method("Hide", &AsyncAlphaChanger::Hide);
}

void AsyncAlphaChanger::Reveal() {
  targetAlpha = 1;
  TryStart();
}

void AsyncAlphaChanger::Hide() {
  targetAlpha = 0;
  TryStart();
}

void AsyncAlphaChanger::TryStart() {
  // A running task reads targetAlpha anew at each step, so it turns around by itself. A second
  // task would double the speed.
  if (!isRunning) ChangeAlpha(this);
}

void AsyncAlphaChanger::HideInstantly() {
  // Without this, a running ChangeAlpha that was revealing the group would raise the opacity
  // again.
  targetAlpha = 0;
  canvasGroup->SetAlpha(0);
}

engine::Task<> AsyncAlphaChanger::ChangeAlpha(engine::Ref<AsyncAlphaChanger> self) {
  self->isRunning = true;
  while (self->canvasGroup->Alpha() != self->targetAlpha) {
    co_await self->World().NextPoll();
    // The component may have been destroyed during the wait, so check this before using any
    // member.
    if (!self) co_return;
    float way = self->Time().RealDelta() * self->speed;
    engine::CanvasGroup& group = *self->canvasGroup;
    group.SetAlpha(group.Alpha() + (self->targetAlpha == 1 ? way : -way));
  }
  self->isRunning = false;
}

void FadeUIOnTouch::Describe(engine::Description<FadeUIOnTouch>& d) {
  d.Needed("canvasGroup", &FadeUIOnTouch::canvasGroup).Field("speed", &FadeUIOnTouch::speed);
}

void FadeUIOnTouch::Awake() {
  canvasGroup->SetAlpha(0);
  canvasGroup->SetTakesInput(false);
}

void FadeUIOnTouch::StartFade(float target) {
  StopAllRoutines();
  if (Object().IsActive()) StartRoutine(Fade(target));
}

engine::Routine FadeUIOnTouch::Fade(float target) {
  while (std::abs(canvasGroup->Alpha() - target) > nearlyFaded) {
    co_yield engine::NextFrame{};
    FadeTowards(*canvasGroup, target, Time().Delta() * speed);
  }
  // Steps that shrink with the distance hardly ever reach the target, so the loop stops nearby and
  // this call covers the rest.
  FadeTowards(*canvasGroup, target, 1);
}

}  // namespace game
