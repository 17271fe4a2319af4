// Components that set parameters of an animator from values of a character. No content file (JSON)
// uses them at present.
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

// Keeps a parameter of the animator equal to a stat of the character. The stat must already exist
// when this component starts.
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

// Sets the animator's parameter "Ground" to whether the ground checker on the same object finds
// ground.
class AnimatorUpdateGrounded : public engine::Component {
 public:
  static void Describe(engine::Description<AnimatorUpdateGrounded>&) {}

 protected:
  void Awake() override;

 private:
  void UpdateValue(bool grounded);
};

}  // namespace game
