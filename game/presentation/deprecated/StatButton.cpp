/*
 * Turns holding the button into repeated clicks: the pointer handlers only set or clear a flag,
 * and Update does the timing.
 */
#include "game/presentation/deprecated/StatButton.h"

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(StatButton);

void StatButton::Describe(engine::Description<StatButton>& d) { d.Base<engine::Button>(); }

void StatButton::OnPointerDown(const engine::PointerEvent& event) {
  Button::OnPointerDown(event);
  hold = true;
}

void StatButton::OnPointerUp(const engine::PointerEvent& event) {
  Button::OnPointerUp(event);
  hold = false;
}

void StatButton::Update() {
  if (!hold) {
    holdTimer = 0;
    return;
  }
  holdTimer += Time().RealDelta();
  if (holdTimer <= firstWait) return;
  putPointsTimer += Time().RealDelta();
  if (putPointsTimer <= nextWait) return;
  if (Interactable()) Click();
  // Drops any surplus, so an update clicks once at most. With updates of 0.02 s, every third one
  // clicks.
  putPointsTimer = 0;
}

}  // namespace game
