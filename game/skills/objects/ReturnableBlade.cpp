/*
 * Moves a thrown blade out and back and deals its damage on the way. Spawn starts Fly, which slows
 * the blade down and goes on to Return; FixedStep can cut Fly short and start Return itself. The
 * state tells OnTriggerEnter which effects to use, and both ways set it through Begin. Speeds,
 * distance and damage mode belong before Spawn, because the flight is worked out from them.
 */
#include "game/skills/objects/ReturnableBlade.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/IDamageable.h"

namespace game {

ENGINE_CLASS(ReturnableBlade);

void ReturnableBlade::Describe(engine::Description<ReturnableBlade>& d) {
  d.Needed("body", &ReturnableBlade::body)
      .Needed("collider", &ReturnableBlade::collider)
      .Field("spawnEvent", &ReturnableBlade::spawnEvent)
      .Field("returnEvent", &ReturnableBlade::ReturnEvent);
}

void ReturnableBlade::Spawn(engine::Vector2 position, Character& thrower, float damage,
                            EffectFactory forth, EffectFactory back) {
  owner = &thrower;
  damageMultip = damage;
  forthEffects = std::move(forth);
  backEffects = std::move(back);
  Object().SetPosition(position);
  Object().SetActive(true);
  spawnEvent();
  StartRoutine(Fly());
}

// "harmless" is the damage mode in which this way does no damage. With mode Forth, the way out
// passes Back and the trigger is on; the way back passes Forth and it stays off. Both equals
// neither, so it is on twice.
void ReturnableBlade::Begin(ReturnableState way, ReturnableDamageMode harmless) {
  state = way;
  // Switch the trigger off and on again, so that an enemy who stands where the blade turns is hit
  // on the way back, too.
  collider->SetEnabled(false);
  collider->SetEnabled(damageMode != harmless);
}

// Returns how many seconds the blade takes to slow down on the way out. It takes as long to speed
// up on the way back.
float ReturnableBlade::Ramp() const { return std::abs(distance / forthSpeed) * 0.66f; }

engine::Routine ReturnableBlade::Fly() {
  // With distance 10 and speed -5 this is 2 seconds: 0.66 at full speed, then 1.32 of slowing
  // down.
  const float duration = std::abs(distance / forthSpeed);
  const float ramp = Ramp();
  Begin(ReturnableState::FlyingForth, ReturnableDamageMode::Back);
  body->SetVelocity({forthSpeed, 0});
  co_yield engine::Seconds{duration * 0.33f};
  for (float left = ramp; left > 0; left -= Time().Delta()) {
    // Falls evenly from forthSpeed towards 0 and keeps its sign, so a blade thrown to the left
    // slows down to the left.
    body->SetVelocity({forthSpeed * left / ramp, 0});
    co_yield engine::NextFrame{};
  }
  co_yield Return();
}

engine::Routine ReturnableBlade::Return() {
  body->SetVelocity({});
  Begin(ReturnableState::FlyingBack, ReturnableDamageMode::Forth);
  ReturnEvent();
  co_yield FlyHome(body, owner, std::abs(backSpeed), Ramp());
  Release();
}

void ReturnableBlade::FixedStep() {
  if (state != ReturnableState::FlyingForth || !owner || CanReach(*owner, *collider)) return;
  // Fly must end first, or it would go on setting the velocity and later start a second Return.
  StopAllRoutines();
  StartRoutine(Return());
}

void ReturnableBlade::OnTriggerEnter(engine::Collider& other) {
  auto* target = other.Object().Get<IDamageable>();
  if (state == ReturnableState::None || !target || !owner) return;
  if (!CanBeAttackedBy(*target, owner->Side())) return;
  // An enemy behind a wall is not hit, even if the blade's trigger reaches through to him.
  if (!CanReach(*owner, other)) return;
  auto& effects = state == ReturnableState::FlyingForth ? forthEffects : backEffects;
  HitData hit(owner, damageMultip, AttackType::Range, DamageType::Physic, effects);
  if (target->TakeDamage(hit) && hitCallback) hitCallback();
}

// With state None, late touches do nothing. Damage mode and callback are reset for the next
// thrower, but speeds and distance keep their last values, so each user has to set them.
void ReturnableBlade::OnPoolEnd() {
  state = ReturnableState::None;
  damageMode = ReturnableDamageMode::Both;
  owner = nullptr;
  damageMultip = 0;
  forthEffects = backEffects = {};
  hitCallback = {};
  collider->SetEnabled(false);
  Object().SetActive(false);
}

}  // namespace game
