// The controls on the screen that move the hero. Each of them follows the finger that pressed it
// last. Keys of a keyboard count as fingers.
#pragma once

#include "engine/canvas/PointerEvents.h"
#include "game/characters/movement/MoveInput.h"

namespace engine {
class Image;
class RectTransform;
class Sprite;
}  // namespace engine

namespace game {

// Shows on its object's image whether a control is pressed.
class PressedLook : public engine::Component {
 public:
  void SetPressed(bool pressed);

  static void Describe(engine::Description<PressedLook>& d);

 private:
  engine::Ref<engine::Sprite> normal;
  engine::Ref<engine::Sprite> pressed;
};

// A slider: the hero runs to the left while a finger is on its left half, and to the right while
// the finger is on its right half. The finger may slide from one half to the other.
class SliderMove : public MoveInputX,
                   public engine::IPointerDown,
                   public engine::IDrag,
                   public engine::IPointerUp {
 public:
  float GetInputX() override { return inputX; }

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<SliderMove>& d);

 protected:
  void OnDisable() override { Show(0); }

 private:
  void Show(float newInput);

  engine::Ref<PressedLook> leftButton;
  engine::Ref<PressedLook> rightButton;
  int finger = 0;
  float inputX = 0;
};

// Tells whether a control asks for a jump. Even a very short tap counts for a moment. Otherwise a
// tap between two physics steps, or just before the hero lands, would be lost.
class JumpTap {
 public:
  void Begin(double now);
  void End() { isHeld = false; }
  bool IsHeld() const { return isHeld; }
  bool Counts(double now);

 private:
  bool isHeld = false;
  bool isNew = false;  // until Counts is called for the first time
  double countsUntil = 0;
};

class JumpButton : public MoveInputY, public engine::IPointerDown, public engine::IPointerUp {
 public:
  float GetInputY() override;

  void OnPointerDown(const engine::PointerEvent&) override;
  void OnPointerUp(const engine::PointerEvent&) override;

  static void Describe(engine::Description<JumpButton>& d);

 protected:
  void OnDisable() override;

 private:
  engine::Ref<PressedLook> look;
  int fingers = 0;
  JumpTap jump;
};

// Moves the knob of a joystick to the finger, but not out of the joystick's zone. Returns how far
// the knob is pushed: from -1 to 1 on each axis, with a length of at most 1.
engine::Vector2 PushKnob(const engine::RectTransform& zone, engine::RectTransform& knob,
                         const engine::PointerEvent& event);

// A joystick: the hero runs when it is pushed to the side, and jumps when it is pushed up. The
// speed doesn't depend on how far it is pushed.
class JoystickMove : public MoveInput,
                     public engine::IPointerDown,
                     public engine::IDrag,
                     public engine::IPointerUp {
 public:
  engine::Vector2 GetInput() override;
  float DirectionX() override { return directionX; }
  void UpdateMove(engine::Vector2 push);

  void OnPointerDown(const engine::PointerEvent& event) override;
  void OnDrag(const engine::PointerEvent& event) override;
  void OnPointerUp(const engine::PointerEvent& event) override;

  static void Describe(engine::Description<JoystickMove>& d);

 protected:
  void OnDisable() override;

 private:
  void LetGo();

  engine::Ref<engine::RectTransform> joystick;
  engine::Ref<engine::RectTransform> handler;
  bool touched = false;
  int finger = 0;
  float directionX = 0;
  JumpTap jump;
};

}  // namespace game
