/*
 * Plays the opening and closing of a window as routines that change its scale and alpha in every
 * frame. The flags opening and closing tell which routine is running, and each public method stops
 * the opposite one before it starts its own.
 */
#include "game/presentation/widgets/windows/UIAnimator.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(UIAnimator);

void UIAnimator::Describe(engine::Description<UIAnimator>& d) {
  d.Field("canvasGroup", &UIAnimator::canvasGroup)
      .Field("offSound", &UIAnimator::offSound)
      .Method("OpenWindow", &UIAnimator::OpenWindow)
      .Method("CloseWindow", &UIAnimator::CloseWindow);
}

void UIAnimator::Awake() {
  if (!canvasGroup) canvasGroup = &Object().GetOrAdd<engine::CanvasGroup>();
}

void UIAnimator::OpenWindow() {
  if (opening) return;
  if (closing) {
    animation.Stop();
    // A stopped routine doesn't reach its last lines, so its flag must be reset here.
    closing = false;
  }
  Object().SetActive(true);
  // The object can still be inactive here because of a parent. Then it opens without an animation.
  if (Object().IsActive()) animation = StartRoutine(Open());
  Sound();
}

void UIAnimator::CloseWindow() {
  if (!Object().IsActive() || closing) return;
  if (opening) {
    animation.Stop();
    opening = false;
  }
  animation = StartRoutine(Close());
  Sound();
}

void UIAnimator::Sound() const {
  if (!offSound) AudioManager::PlayButtonSound();
}

engine::Routine UIAnimator::Open() {
  opening = true;
  float left = 1;
  Pose(1 + tooLarge, 0);
  while (left > 0) {
    co_yield engine::NextFrame{};
    left -= Time().RealDelta() / duration;
    // Here left falls from 1 to 0. After 0.035 of 0.175 seconds it is 0.8, which gives a scale of
    // 1.2 and an alpha of 0.2. The last frame can take it below 0, and std::max then keeps the
    // scale at 1.
    Pose(1 + tooLarge * std::max(left, 0.0f), 1 - left);
  }
  opening = false;
}

engine::Routine UIAnimator::Close() {
  closing = true;
  float left = 1;
  // Closing starts from the full size and alpha, even if it interrupts an opening halfway.
  Pose(1, 1);
  while (left > 0) {
    co_yield engine::NextFrame{};
    left -= Time().RealDelta() / duration;
    Pose(1 + tooLarge * (1 - std::max(left, 0.0f)), left);
  }
  Object().SetLocalScale({1, 1});
  // Reset this before the object is deactivated, so that OnDisable doesn't take it for an
  // interrupted animation.
  closing = false;
  Object().SetActive(false);
}

void UIAnimator::Pose(float scale, float alpha) {
  Object().SetLocalScale({scale, scale});
  canvasGroup->SetAlpha(alpha);
}

void UIAnimator::OnDisable() {
  if (!opening && !closing) return;
  // If a flag stayed set, OpenWindow or CloseWindow would return early the next time.
  opening = closing = false;
  Object().SetActive(false);
}

}  // namespace game
