/*
 * Hurls the caster along a straight line at a target, or along Dir() without one, and damages what
 * its trigger touches. OnLongAction picks distance and direction once, then drives the body by
 * velocity step by step. The collider is on from the start of that routine until OnAfterAction,
 * and OnTriggerEnter checks it before dealing damage.
 */
#include "game/skills/class_skills/LungeFlyingSkill.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/movement/Walk.h"

namespace game {

ENGINE_CLASS(LungeFlyingSkill);

LungeFlyingSkill::LungeFlyingSkill() {
  animatorTriggerName = "LungeStart";
  damageMultip = 3;
  baseManaCost = 25;
  shakePower = 6;
}

void LungeFlyingSkill::Describe(engine::Description<LungeFlyingSkill>& d) {
  d.Base<AttackSkill>()
      .Field("baseLungeDuration", &LungeFlyingSkill::baseLungeDuration)
      .Field("lungeDistanceMin", &LungeFlyingSkill::lungeDistanceMin)
      .Field("lungeDistanceMax", &LungeFlyingSkill::lungeDistanceMax)
      .Field("targetSeeker", &LungeFlyingSkill::targetSeeker)
      .Needed("collider", &LungeFlyingSkill::collider);
}

float LungeFlyingSkill::ActionDuration() const {
  // At attack speed 200 the base 0.2 becomes 0.1. The velocity doubles with it, so a faster caster
  // still covers the same distance.
  return baseLungeDuration * 100 / CharacterStats().attackSpeed.Value();
}

void LungeFlyingSkill::OnInitialized() { collider->SetEnabled(false); }

void LungeFlyingSkill::OnBeforeCast() { TakeOver().Facing(); }

engine::Vector2 LungeFlyingSkill::Direction() const {
  Character* target = targetSeeker ? targetSeeker->TargetEnemy() : nullptr;
  if (!target) return Dir();
  // Normalizing keeps the gap to the target out of the speed, which depends on the drawn distance
  // and the duration alone.
  return (target->Object().Position() - Owner().Object().Position()).Normalized();
}

engine::Routine LungeFlyingSkill::OnLongAction() {
  TakeOver().Movement().Slippery().ControlImmunity().AfterImage();
  collider->SetEnabled(true);
  const float distance = engine::SharedRandom().Range(lungeDistanceMin, lungeDistanceMax);
  // Computed once, so a target that moves later isn't followed. With a duration of 0.2, the
  // distances 75 and 150 give speeds of 375 and 750.
  const engine::Vector2 velocity = Direction() * (distance / ActionDuration());
  // The velocity is set anew in each step, and the death of the caster ends the loop early.
  for (auto step = engine::Clock::StepsIn(ActionDuration()); step > 0 && !Owner().Dead(); --step) {
    Walk().SetVelocityManually(velocity);
    co_yield engine::NextStep{};
  }
  // Reached after a full flight and after a death alike, so the caster doesn't keep the lunge's
  // speed.
  Walk().SetVelocityManually({});
}

void LungeFlyingSkill::OnAfterAction() { collider->SetEnabled(false); }

void LungeFlyingSkill::OnTriggerEnter(engine::Collider& other) {
  if (collider->Enabled()) TryDealDamage(other);
}

}  // namespace game
