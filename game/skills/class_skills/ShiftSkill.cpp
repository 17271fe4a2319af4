#include "game/skills/class_skills/ShiftSkill.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/time/Clock.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(ShiftSkill);

void ShiftSkill::Describe(engine::Description<ShiftSkill>& d) {
  d.Base<ExtendedSkill>()
      .Field("manaCost", &ShiftSkill::manaCost)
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
  if (&Owner() == Player::Current()) {
    GlobalEvents::CallWarning(Localize("NoEnergy"), engine::Color(1, 0, 0));
  }
  reason = SkillUnavailabilityReason::Other;
  return false;
}

void ShiftSkill::OnBeforeCast() {
  for (Skill* skill : Owner().Skills()) {
    if (skill != this) skill->TryInterrupt();
  }
  CharacterStats().AddModifiers(modifiers);
  CharacterStats().energy.TryWaste(energyPrice);
  game::Walk& walk = Walk();
  walk.SetBlockFlip(*this);
  walk.SetOverrideMovement(*this);
  Owner().Object().SetLayer(static_cast<int>(PhysicalLayer::Dashing));
  walk.SetMaterial(CharacterFiles::Instance()->Zero);
  walk.SetVelocityManually({0, startImpulse > 0 ? startImpulse : 0});
  if (gravityInfluence == GravityInfluence::None) walk.Gravitable().SetGravity(0, *this);
}

engine::Routine ShiftSkill::OnLongAction() {
  const float direction = DirX();
  const auto steps = engine::Clock::StepsIn(baseDuration);
  for (auto step = steps; step > 0 && !Owner().Dead(); --step) {
    bool falls = gravityInfluence == GravityInfluence::Full;
    Walk().SetVelocityManually(
        {distance / baseDuration * direction, falls ? Walk().GetVelocityY() : 0});
    co_yield engine::NextStep{};
  }
}

void ShiftSkill::OnAfterAction() {
  Walk().SetMaterial(CharacterFiles::Instance()->Sticky);
  Walk().SetVelocity({});
}

void ShiftSkill::OnAfterCast() {
  game::Walk& walk = Walk();
  CharacterStats().RemoveModifiers(modifiers);
  walk.SetMaterial(CharacterFiles::Instance()->Sticky);
  walk.SetVelocityManually({});
  walk.ResetBlockFlip(*this);
  walk.ResetOverrideMovement(*this);
  // Who has died on the way lies among the dead already.
  if (!Owner().Dead()) Owner().Object().SetLayer(static_cast<int>(PhysicalLayer::Character));
  walk.Gravitable().RemoveGravity(*this);
}

}  // namespace game
