// Components that set parameters of an animator from values of a character. No content uses them at
// present.
#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/characters/stats/StatName.h"

namespace engine {
class Animator;
}

namespace game {

class Character;
class IBoolGiver;

class AnimatorSetBool : public engine::Component {
 public:
  static void Describe(engine::Description<AnimatorSetBool>& d);

 protected:
  void Start() override;

 private:
  void UpdateValue(bool value);

  engine::Ref<engine::Animator> animator;
  std::string boolName;
  engine::Ref<IBoolGiver> boolGiver;
};

// Follows a stat. The character must have that stat from the beginning.
class AnimatorUpdateFloatOnStatChange : public engine::Component {
 public:
  static void Describe(engine::Description<AnimatorUpdateFloatOnStatChange>& d);

 protected:
  void Start() override;

 private:
  void UpdateValue(float value);

  engine::Ref<engine::Animator> animator;
  StatName statName{};
  std::string floatName;
  engine::Ref<Character> character;
};

// Sets the parameter "Ground" by the ground checker on the same object.
class AnimatorUpdateGrounded : public engine::Component {
 public:
  static void Describe(engine::Description<AnimatorUpdateGrounded>&) {}

 protected:
  void Awake() override;

 private:
  void UpdateValue(bool grounded);
};

}  // namespace game
