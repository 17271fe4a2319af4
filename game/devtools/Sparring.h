// Components that let a developer control a hero with the keyboard, in scenes that have no user
// interface.
#pragma once

#include <vector>

#include "engine/device/InputEvent.h"
#include "game/characters/movement/MoveInput.h"

namespace game {

// Moves with the left and right arrow keys, and jumps with the up arrow or space.
class KeyMoveInput : public MoveInput {
 public:
  engine::Vector2 GetInput() override;

  static void Describe(engine::Description<KeyMoveInput>&) {}
};

// Lets keys cast the skills of the character to which this component belongs: the first key casts
// the first skill, and so on. Also makes the camera follow that character.
class SkillKeys : public engine::Component {
 public:
  static void Describe(engine::Description<SkillKeys>& d);

 protected:
  void Start() override;
  void Update() override;

 private:
  std::vector<engine::Key> keys;
};

}  // namespace game
