/*
 * Moves a window's scale and opacity between two values over several frames. OpenWindow and
 * CloseWindow choose the targets, Begin records the starting values, and Move runs from the
 * world's Animate event until the scale is done. The state tells whether Move is registered: it
 * is, unless the state is None.
 */
#include "game/presentation/deprecated/UIAnimatorNew.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(UIAnimatorNew);

void UIAnimatorNew::Describe(engine::Description<UIAnimatorNew>& d) {
  d.Needed("canvasGroup", &UIAnimatorNew::canvasGroup)
      .Method("OpenWindow", &UIAnimatorNew::OpenWindow)
      .Method("CloseWindow", &UIAnimatorNew::CloseWindow);
}

void UIAnimatorNew::OpenWindow() {
  if (state == State::Opening) return;
  Object().SetActive(true);
  // The scale and alpha must be set before Begin, which reads its starting values from the object.
  Object().SetLocalScale({1 + tooLarge, 1 + tooLarge});
  canvasGroup->SetAlpha(0);
  Begin(State::Opening, 1, 1);
}

void UIAnimatorNew::CloseWindow() {
  if (state == State::Closing) return;
  Begin(State::Closing, 1 + tooLarge, 0);
}

void UIAnimatorNew::Begin(State newState, float endScale, float endAlpha) {
  // A running animation is already registered, so reversing it must not add Move again.
  if (state == State::None) World().Animate.Add(this, &UIAnimatorNew::Move);
  state = newState;
  scale = {Object().LocalScale().x, endScale};
  alpha = {canvasGroup->Alpha(), endAlpha};
  elapsed = 0;
  begunIn = Time().Frames();
}

void UIAnimatorNew::Move() {
  if (Time().Frames() == begunIn) return;
  elapsed += Time().RealDelta();
  float size = scale.At(elapsed, scaleDuration);
  Object().SetLocalScale({size, size});
  canvasGroup->SetAlpha(alpha.At(elapsed, opacityDuration));
  // The opacity takes 0.175 s and the scale 0.2 s, so both have reached their ends here.
  if (elapsed < scaleDuration) return;
  World().Animate.Remove(this, &UIAnimatorNew::Move);
  if (state == State::Closing) Object().SetActive(false);
  state = State::None;
}

float UIAnimatorNew::Tween::At(float timeElapsed, float lerpDuration) const {
  if (timeElapsed >= lerpDuration) return end;
  return start +
         (end - start) * std::clamp(GetInterpolation(timeElapsed, lerpDuration), 0.0f, 1.0f);
}

float UIAnimatorNew::GetInterpolation(float timeElapsed, float lerpDuration) {
  float t = timeElapsed / lerpDuration;
  return t * t * (3 - 2 * t);
}

}  // namespace game
