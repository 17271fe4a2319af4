/*
 * Moves side panels in two ways: one slides frame by frame in a routine, the other is driven by
 * animator triggers and a short lock on clicks.
 */
#include "game/ui/deprecated/SidePanels.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/foundation/Delays.h"

namespace game {
namespace {

constexpr float openPlace = 0;
constexpr float closedPlace = 95;
// How long AvatarHideScript ignores clicks. The time of ButtonsPanel follows from distance and
// speed instead.
constexpr float secondsToMove = 0.2f;

}  // namespace

ENGINE_CLASS(ButtonsPanel);
ENGINE_CLASS(AvatarHideScript);

void ButtonsPanel::Describe(engine::Description<ButtonsPanel>& d) {
  d.Needed("panel", &ButtonsPanel::panel)
      .Needed("panelButton", &ButtonsPanel::panelButton)
      .Field("speed", &ButtonsPanel::speed)
      .Field("closedSprite", &ButtonsPanel::closedSprite)
      .Field("openedSprite", &ButtonsPanel::openedSprite)
      .Method("OnClick", &ButtonsPanel::OnClick);
}

void ButtonsPanel::OnClick() {
  // A running slide must end first, or two routines would pull the panel in opposite directions.
  // The new one starts from wherever the panel is.
  StopAllRoutines();
  opened = !opened;
  StartRoutine(Slide(opened ? openPlace : closedPlace));
}

engine::Routine ButtonsPanel::Slide(float target) {
  float place = panel->AnchoredPosition().x;
  while (place != target) {
    float way = Time().Delta() * speed;
    // The clamp makes the panel land exactly on the target, which ends the loop. At speed 100, a
    // frame of 0.02 seconds moves it by 2, so 95 becomes 93, and 1 becomes 0 rather than -1.
    place = place > target ? std::max(place - way, target) : std::min(place + way, target);
    panel->SetAnchoredPosition({place, panel->AnchoredPosition().y});
    co_yield engine::NextFrame{};
  }
  panel->SetAnchoredPosition({target, 0});
  // The picture changes only when a slide reaches its end, not when a click interrupts it.
  panelButton->SetSprite(opened ? openedSprite : closedSprite);
}

void AvatarHideScript::Describe(engine::Description<AvatarHideScript>& d) {
  d.Needed("anim", &AvatarHideScript::anim)
      .Method("Reveal", &AvatarHideScript::Reveal)
      .Method("HideOrShow", &AvatarHideScript::HideOrShow);
}

void AvatarHideScript::Reveal() {
  Object().SetActive(true);
  anim->Object().SetActive(true);
  // Unlike HideOrShow, this ignores the lock on clicks.
  Show(true);
}

void AvatarHideScript::HideOrShow() {
  if (allowClick) Show(!shown);
}

void AvatarHideScript::Show(bool show) {
  shown = show;
  anim->SetTrigger(show ? "Show" : "Hide");
  Object().SetLocalRotation(show ? 0 : 180);
  allowClick = false;
  WaitFor(*this, secondsToMove, [this] { AllowClickVoid(); });
}

}  // namespace game
