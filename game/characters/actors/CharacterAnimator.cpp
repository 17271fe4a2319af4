/*
 * Passes requests on to the engine's animator, if there is one. Triggers and direct plays must
 * also fit the character's state, which is asked anew on each call, so nothing here has to be
 * updated when the character dies or is resurrected. Resets, floats and delays skip that test.
 */
#include "game/characters/actors/CharacterAnimator.h"

#include "engine/graphics/animation/Animator.h"
#include "game/characters/actors/Character.h"

namespace game {

bool CharacterAnimator::SettingAnimationIsAllowed(std::string_view name) const {
  if (character.Dead()) return name == "Death" || name == "Resurrect";
  return name != "Death";
}

void CharacterAnimator::SetTrigger(std::string_view name) {
  if (animator && SettingAnimationIsAllowed(name)) animator->SetTrigger(name);
}

void CharacterAnimator::ResetTrigger(std::string_view name) {
  if (animator) animator->ResetTrigger(name);
}

void CharacterAnimator::ResetAllTriggets() {
  if (!animator) return;
  for (const std::string& name : animator->Parameters(engine::AnimatorParameter::Trigger)) {
    animator->ResetTrigger(name);
  }
}

void CharacterAnimator::SetFloat(std::string_view name, float value) {
  if (animator) animator->SetFloat(name, value);
}

void CharacterAnimator::Play(std::string_view state, float from) {
  if (animator && SettingAnimationIsAllowed(state)) animator->Play(state, from);
}

void CharacterAnimator::StrikeIn(float seconds) {
  constexpr float seenBefore = 0.04f;  // show the hit a moment before the damage is dealt
  // For damage in 0.5 seconds, the visible hit is set to 0.46 seconds.
  if (animator) animator->Delay("Hit", seconds - seenBefore);
}

void CharacterAnimator::SetEnabled(bool on) {
  if (animator) animator->SetEnabled(on);
}

}  // namespace game
