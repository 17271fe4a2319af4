/*
 * Steers a flying body towards an enemy found by the body's own trigger. Enable must succeed
 * before Step is called, because Step uses the stored body and trigger unchecked. Each step first
 * uses up the delay, then searches if there is no valid target, and finally sets speed and
 * turning.
 */
#include "game/characters/damage/AimingModule.h"

#include <algorithm>

#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/foundation/collections/Lists.h"

namespace game {

bool AimingModule::Enable(engine::Body& flyingBody, float speed, float turnSpeed,
                          float delayBefore) {
  // Clears the target and timers of an earlier flight. If no trigger is found below, the module
  // therefore stays disabled.
  Disable();
  trigger = flyingBody.Object().GetInChildren<OverlapTrigger>(true);
  if (!trigger) {
    engine::LogError("Aiming is not supported");
    return false;
  }
  body = &flyingBody;
  moveSpeed = speed;
  rotateSpeed = turnSpeed;
  delay = delayBefore;
  enabled = true;
  return true;
}

bool AimingModule::HasTarget() const { return target && target->IsAlive() && target->Reachable(); }

void AimingModule::Step(const HitData& hit) {
  constexpr float seekEvery = 0.2f;
  constexpr float step = engine::Clock::StepDelta();
  if (delay > 0) {
    delay -= step;
    return;
  }
  // The timer starts at 0, so the first search comes in the first step after the delay. It stands
  // still while there is a target, so after a loss the next search follows about 0.2 seconds
  // later.
  if (!HasTarget()) {
    seekTimer -= step;
    if (seekTimer <= 0) {
      Seek(hit);
      seekTimer = seekEvery;
    }
  }
  // Stops the turn that was begun for a lost target. The velocity stays as it is.
  if (!HasTarget()) return body->SetAngularVelocity(0);
  // The velocity follows the direction the body faces, so turning the body is enough to bend its
  // path.
  body->SetVelocity(body->Object().WorldTransform().Direction({1, 0}).Normalized() * moveSpeed);
  SteerTowards(*body, target->Position(), rotateSpeed);
}

void AimingModule::Seek(const HitData& hit) {
  std::vector<IDamageable*> enemies;
  for (engine::Collider* each : trigger->GetColliders()) {
    auto* found = each->Object().Get<IDamageable>();
    if (found && CanBeAttackedBy(*found, hit.Side()) && found->IsAlive() && found->Reachable()) {
      enemies.push_back(found);
    }
  }
  // Aim at objects such as crates only if there is no other enemy.
  const auto isThing = [](const IDamageable* each) { return each->IsDestructible(); };
  // Example: of two crates and one monster, only the monster stays; two crates alone both stay.
  // For an empty list all_of is true, so nothing is erased.
  if (!std::ranges::all_of(enemies, isThing)) std::erase_if(enemies, isThing);
  if (!enemies.empty()) target = GetRandomElement(enemies);
}

}  // namespace game
