// Fighters for trying out movement and skills, without anything that a whole game needs.
#pragma once

#include <string>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/content/Template.h"
#include "engine/device/InputEvent.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/MoveInput.h"

namespace game {

class Background;
class PetCharacter;

// Has the numbers that content gives it and the skills that lie below it. With keys, the player
// casts them: the first key the first skill, and the camera follows. It may bring a pet.
class SparringFighter : public Character {
 public:
  std::vector<Skill*> Skills() const override;

  static void Describe(engine::Description<SparringFighter>& d);

 protected:
  void Wake() override;
  void Start() override;
  void Update() override;

 private:
  std::vector<StatModifier> numbers;
  std::vector<engine::Key> keys;
  engine::TemplateOf<PetCharacter> pet;
};

// Shows a place's landscape behind the scene.
class SparringGround : public engine::Component {
 public:
  static void Describe(engine::Description<SparringGround>& d);

 protected:
  void Start() override;

 private:
  engine::TemplateOf<Background> backdrop;
};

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
