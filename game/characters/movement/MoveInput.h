// The input that tells a character's Walk where to go.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

// Tells Walk in every physics step where the player or the AI wants the character to go. x is from
// -1 (left) to 1 (right). For a character that walks, y above 0 means to jump or to swim up. For
// one that flies, y is its vertical direction.
class MoveInput : public engine::Component {
 public:
  virtual engine::Vector2 GetInput() = 0;
  // Returns only the x of the input. Call this instead of GetInput between two physics steps:
  // GetInput may use up a tap on the jump button, and Walk would then miss the jump.
  virtual float DirectionX() { return GetInput().x; }
  static void Describe(engine::Description<MoveInput>&) {}
};

class MoveInputX : public engine::Component {
 public:
  virtual float GetInputX() = 0;
  static void Describe(engine::Description<MoveInputX>&) {}
};

class MoveInputY : public engine::Component {
 public:
  virtual float GetInputY() = 0;
  static void Describe(engine::Description<MoveInputY>&) {}
};

// Combines two controls on the screen, one for x and one for y. The controls are visible while this
// component is enabled.
class DefaultPlayerInput : public MoveInput {
 public:
  engine::Vector2 GetInput() override;
  float DirectionX() override { return moveInputX ? moveInputX->GetInputX() : 0; }

  static void Describe(engine::Description<DefaultPlayerInput>& d);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  void Show(bool shown);

  engine::Ref<MoveInputX> moveInputX;
  engine::Ref<MoveInputY> moveInputY;
};

}  // namespace game
