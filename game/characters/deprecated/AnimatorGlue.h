// Tell a character's animations about it, as content wires them.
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

// The stat must be one that the character has from the beginning.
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

// "Ground", from the ground checker beside it.
class AnimatorUpdateGrounded : public engine::Component {
 public:
  static void Describe(engine::Description<AnimatorUpdateGrounded>&) {}

 protected:
  void Awake() override;

 private:
  void UpdateValue(bool grounded);
};

}  // namespace game
