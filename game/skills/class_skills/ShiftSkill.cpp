/*
 * Performs a dash that is paid with energy. CanBeUsed only compares the energy with the price;
 * OnBeforeCast spends it, after interrupting the caster's other skills, and sets up the body.
 * OnLongAction then hands the distance and duration to Carry.
 */
#include "game/skills/class_skills/ShiftSkill.h"

#include "engine/content/Describe.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(ShiftSkill);

void ShiftSkill::Describe(engine::Description<ShiftSkill>& d) {
  d.Base<ExtendedSkill>()
      .Field("distance", &ShiftSkill::distance)
      .Field("startImpulse", &ShiftSkill::startImpulse)
      .Field("baseDuration", &ShiftSkill::baseDuration)
      .Field("gravityInfluence", &ShiftSkill::gravityInfluence)
      .Field("modifiers", &ShiftSkill::modifiers);
}

void ShiftSkill::OnInitialized() {
  castEffectedByStats = false;
  cooldownEffectedByStats = false;
}

bool ShiftSkill::CanBeUsed(SkillUnavailabilityReason& reason) const {
  if (!Skill::CanBeUsed(reason)) return false;
  if (HasValue(CharacterStats().energy, energyPrice)) return true;
  // Other casters are refused without a message on the screen.
  if (&Owner() == Player::Current()) {
    GlobalEvents::CallWarning(Localize("NoEnergy"), engine::Color(1, 0, 0));
  }
  reason = SkillUnavailabilityReason::Other;
  return false;
}

void ShiftSkill::OnBeforeCast() {
  for (Skill* skill : Owner().Skills()) {
    // Skips itself, or the dash would try to interrupt its own cast.
    if (skill != this) skill->TryInterrupt();
  }
  CharacterStats().energy.TryWaste(energyPrice);
  TakeOver().Movement().Facing().Slippery().Layer(PhysicalLayer::Dashing).Modifiers(modifiers);
  TakeOver().AfterImage();
  // Sideways speed is dropped in any case: an impulse of 120 gives {0, 120}, and -50 gives {0, 0}.
  Walk().SetVelocityManually({0, startImpulse > 0 ? startImpulse : 0});
  if (gravityInfluence == GravityInfluence::None) TakeOver().Gravity(0);
}

engine::Routine ShiftSkill::OnLongAction() {
  // None and Half both pass false here. They differ in that OnBeforeCast has set gravity to 0 for
  // None.
  return Carry(distance, baseDuration, gravityInfluence == GravityInfluence::Full);
}

}  // namespace game
