/*
 * Turns pointer events into movement input that is polled. The pointer handlers only store a
 * state, such as a direction or a held jump, and GetInputX, GetInputY and GetInput read it later,
 * so events and reads may come at different rates. Reading a jump changes it, because
 * JumpTap::Counts uses up the mark of a new tap. Disabling a control clears its state, so that it
 * doesn't keep moving the hero.
 */
#include "game/ui/controls/MoveControls.h"

#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"

namespace game {
namespace {

// How far the joystick must be pushed to run and to jump. 1 is the edge of its area.
constexpr float runsFrom = 0.15f;
// Higher than runsFrom, so a push mostly to the side runs without jumping: (0.5, 0.3) only runs,
// (0.1, 0.5) only jumps.
constexpr float jumpsFrom = 0.45f;

}  // namespace

ENGINE_CLASS(PressedLook);
ENGINE_CLASS(SliderMove);
ENGINE_CLASS(JumpButton);
ENGINE_CLASS(JoystickMove);

void PressedLook::Describe(engine::Description<PressedLook>& d) {
  d.Field("normal", &PressedLook::normal).Field("pressed", &PressedLook::pressed);
}

void PressedLook::SetPressed(bool isPressed) {
  RequireComponent<engine::Image>(*this).SetSprite(isPressed ? pressed : normal);
}

void SliderMove::Describe(engine::Description<SliderMove>& d) {
  d.Field("leftButton", &SliderMove::leftButton).Field("rightButton", &SliderMove::rightButton);
}

void SliderMove::OnPointerDown(const engine::PointerEvent& event) {
  finger = event.pointer;
  Show(event.position.x > Object().Position().x ? 1 : -1);
}

// An inputX of 0 means that no finger holds the slider, so a drag that goes on after OnDisable
// can't start the hero again. Otherwise the side is chosen anew, as for a press.
void SliderMove::OnDrag(const engine::PointerEvent& event) {
  if (inputX != 0 && event.pointer == finger) OnPointerDown(event);
}

void SliderMove::OnPointerUp(const engine::PointerEvent& event) {
  if (event.pointer == finger) Show(0);
}

void SliderMove::Show(float newInput) {
  inputX = newInput;
  if (leftButton) leftButton->SetPressed(inputX < 0);
  if (rightButton) rightButton->SetPressed(inputX > 0);
}

void JumpTap::Begin(double now) {
  constexpr double shortest = 0.15;  // seconds for which even a very short tap counts
  isHeld = isNew = true;
  countsUntil = now + shortest;
}

// The exchange comes first so that the mark is cleared even while the tap is held. A tap from
// 10.00 to 10.02 counts until 10.15; if the first call comes only at 10.30, it still returns true,
// once.
bool JumpTap::Counts(double now) {
  return std::exchange(isNew, false) || isHeld || now < countsUntil;
}

void JumpButton::Describe(engine::Description<JumpButton>& d) {
  d.Field("look", &JumpButton::look);
}

float JumpButton::GetInputY() { return jump.Counts(Time().Time()) ? 1 : 0; }

void JumpButton::OnPointerDown(const engine::PointerEvent&) {
  ++fingers;
  jump.Begin(Time().Time());
  if (look) look->SetPressed(true);
}

// The jump ends when the last finger lifts. The count stops at 0 in case a finger lifts after
// OnDisable has already reset it.
void JumpButton::OnPointerUp(const engine::PointerEvent&) {
  fingers = std::max(fingers - 1, 0);
  if (fingers > 0) return;
  jump.End();
  if (look) look->SetPressed(false);
}

void JumpButton::OnDisable() {
  fingers = 0;
  jump = {};
  if (look) look->SetPressed(false);
}

// Dividing by half the size makes the zone's edge 1 on both axes, so neither side of the zone may
// be 0. In a zone of 200 by 100, a finger at (150, 0) gives (1.5, 0), which is shortened to (1, 0)
// and puts the knob at (100, 0).
engine::Vector2 PushKnob(const engine::RectTransform& zone, engine::RectTransform& knob,
                         const engine::PointerEvent& event) {
  engine::Vector2 half = zone.Size() * 0.5f;
  engine::Vector2 local = zone.ScreenToLocal(event.position);
  engine::Vector2 push{local.x / half.x, local.y / half.y};
  if (float length = push.Length(); length > 1) push = push * (1 / length);
  knob.SetAnchoredPosition({push.x * half.x, push.y * half.y});
  return push;
}

void JoystickMove::Describe(engine::Description<JoystickMove>& d) {
  d.Needed("joystick", &JoystickMove::joystick).Field("handler", &JoystickMove::handler);
}

void JoystickMove::OnPointerDown(const engine::PointerEvent& event) {
  touched = true;
  finger = event.pointer;
  OnDrag(event);
}

void JoystickMove::OnDrag(const engine::PointerEvent& event) {
  if (touched && event.pointer == finger) UpdateMove(PushKnob(*joystick, *handler, event));
}

void JoystickMove::OnPointerUp(const engine::PointerEvent& event) {
  if (event.pointer == finger) LetGo();
}

void JoystickMove::UpdateMove(engine::Vector2 push) {
  if (!touched) return;
  directionX = push.x > runsFrom ? 1 : push.x < -runsFrom ? -1 : 0;
  if (push.y <= jumpsFrom) {
    jump.End();
  } else if (!jump.IsHeld()) {
    jump.Begin(Time().Time());
  }
}

engine::Vector2 JoystickMove::GetInput() {
  return {directionX, jump.Counts(Time().Time()) ? 1.0f : 0.0f};
}

void JoystickMove::OnDisable() {
  LetGo();
  // LetGo only ends the hold. This also drops a tap that would still count for a moment.
  jump = {};
}

void JoystickMove::LetGo() {
  touched = false;
  directionX = 0;
  jump.End();
  if (handler) handler->SetAnchoredPosition({});
}

}  // namespace game
