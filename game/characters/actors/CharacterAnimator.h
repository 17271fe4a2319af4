#pragma once

#include <string_view>

#include "engine/object/Ref.h"

namespace engine {
class Animator;
}

namespace game {

class Character;

// A character's animations, without those that don't fit: the dead do nothing but die and rise
// again, and the living don't die. Without an animator nothing happens.
class CharacterAnimator {
 public:
  CharacterAnimator(const Character& ownCharacter, engine::Ref<engine::Animator> ownAnimator)
      : character(ownCharacter), animator(ownAnimator) {}

  bool SettingAnimationIsAllowed(std::string_view name) const;
  void SetTrigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  void ResetAllTriggets();
  void SetFloat(std::string_view name, float value);
  // "from" is a share of the state's length.
  void Play(std::string_view state, float from = 0);
  // A weapon stays raised until the blow that comes in so many seconds.
  void StrikeIn(float seconds);
  void SetEnabled(bool on);

 private:
  const Character& character;
  engine::Ref<engine::Animator> animator;
};

}  // namespace game
