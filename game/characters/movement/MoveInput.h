// Where a character wants to go: asked by its Walk in every physics step.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace game {

// x from -1 to 1. For who walks, y above 0 means jumping, or swimming up; for who flies it is the
// way up and down.
class MoveInput : public engine::Component {
 public:
  virtual engine::Vector2 GetInput() = 0;
  // Its x alone, for whoever needs that between two steps.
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

// Put together from two controls of the screen, which show while this is in use.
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
