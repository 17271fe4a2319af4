// The controls for the player's thumbs that move the character. Each belongs to the finger that
// pressed it last; keys count as fingers.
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

// Left of its middle the character runs to the left, right of it to the right; the thumb may slide
// across.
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

// Whether a control asks for a jump. A tap counts for a moment, however short it is: also for who
// is about to land, and for the next physics step.
class JumpTap {
 public:
  void Begin(double now);
  void End() { isHeld = false; }
  bool IsHeld() const { return isHeld; }
  bool Counts(double now);

 private:
  bool isHeld = false;
  bool isNew = false;  // and nobody has asked yet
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

// Where a finger pushes the knob of a stick: each axis from -1 to 1, and no longer than 1.
engine::Vector2 PushKnob(const engine::RectTransform& zone, engine::RectTransform& knob,
                         const engine::PointerEvent& event);

// A stick: sideways to run, up to jump. The character only ever sees whole steps.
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
