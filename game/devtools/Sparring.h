// Put the players' characters under the keyboard, in scenes that have no interface.
#pragma once

#include <vector>

#include "engine/device/InputEvent.h"
#include "game/characters/movement/MoveInput.h"

namespace game {

// Arrow keys, and space to jump.
class KeyMoveInput : public MoveInput {
 public:
  engine::Vector2 GetInput() override;

  static void Describe(engine::Description<KeyMoveInput>&) {}
};

// Casts the skills of the character on its object: the first key the first skill. The camera
// follows the character.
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
