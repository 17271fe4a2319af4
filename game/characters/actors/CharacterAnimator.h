#pragma once

#include <string_view>

#include "engine/object/Ref.h"

namespace engine {
class Animator;
}

namespace game {

class Character;

// Controls the animations of a character. Ignores animations that don't fit the character's state:
// a dead character can only play "Death" and "Resurrect", a living one can't play "Death". Does
// nothing if there is no animator.
class CharacterAnimator {
 public:
  CharacterAnimator(const Character& ownCharacter, engine::Ref<engine::Animator> ownAnimator)
      : character(ownCharacter), animator(ownAnimator) {}

  bool SettingAnimationIsAllowed(std::string_view name) const;
  void SetTrigger(std::string_view name);
  void ResetTrigger(std::string_view name);
  void ResetAllTriggets();
  void SetFloat(std::string_view name, float value);
  // `from` is the point in the animation at which to begin, from 0 (start) to 1 (end).
  void Play(std::string_view state, float from = 0);
  // Slows the attack animation down so that its visible hit comes in this many seconds, when the
  // damage is dealt.
  void StrikeIn(float seconds);
  void SetEnabled(bool on);

 private:
  const Character& character;
  engine::Ref<engine::Animator> animator;
};

}  // namespace game
