#include "game/skills/objects/ReturnableBlade.h"

#include <cmath>
#include <limits>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/Obstacles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/effects/kinds/EffectRow.h"

namespace game {

ENGINE_CLASS(ReturnableBlade);
ENGINE_CLASS(SpinningBlade);

void ReturnableBlade::Describe(engine::Description<ReturnableBlade>& d) {
  d.Needed("body", &ReturnableBlade::body)
      .Needed("collider", &ReturnableBlade::collider)
      .Field("spawnEvent", &ReturnableBlade::spawnEvent)
      .Field("returnEvent", &ReturnableBlade::ReturnEvent);
}

void ReturnableBlade::Spawn(engine::Vector2 position, Character& thrower, float damage,
                            EffectSequence forth, EffectSequence back) {
  owner = &thrower;
  damageMultip = damage;
  forthEffects = std::move(forth);
  backEffects = std::move(back);
  Object().SetPosition(position);
  Object().SetActive(true);
  spawnEvent();
  StartRoutine(Fly());
}

void ReturnableBlade::Begin(ReturnableState way, ReturnableDamageMode harmless) {
  state = way;
  // Switch the trigger off and on again, so that an enemy who stands where the blade turns is hit
  // on the way back, too.
  collider->SetEnabled(false);
  collider->SetEnabled(damageMode != harmless);
}

// Seconds that the blade slows down on the way out, and speeds up on the way back.
float ReturnableBlade::Ramp() const { return std::abs(distance / forthSpeed) * 0.66f; }

engine::Routine ReturnableBlade::Fly() {
  const float duration = std::abs(distance / forthSpeed);
  const float ramp = Ramp();
  Begin(ReturnableState::FlyingForth, ReturnableDamageMode::Back);
  body->SetVelocity({forthSpeed, 0});
  co_yield engine::Seconds{duration * 0.33f};
  for (float left = ramp; left > 0; left -= Time().Delta()) {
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
  StopAllRoutines();
  StartRoutine(Return());
}

void ReturnableBlade::OnTriggerEnter(engine::Collider& other) {
  auto* target = other.Object().Get<IDamageable>();
  if (state == ReturnableState::None || !target || !owner) return;
  if (!CanBeAttackedBy(*target, owner->Side())) return;
  if (!CanReach(*owner, other)) return;
  auto& effects = state == ReturnableState::FlyingForth ? forthEffects : backEffects;
  HitData hit(owner, damageMultip, AttackType::Range, DamageType::Physic, effects);
  if (target->TakeDamage(hit) && hitCallback) hitCallback();
}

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

void SpinningBlade::Describe(engine::Description<SpinningBlade>& d) {
  d.Needed("body", &SpinningBlade::body)
      .Field("speed", &SpinningBlade::speed)
      .Field("forwardTime", &SpinningBlade::forwardTime)
      .Field("stayTime", &SpinningBlade::stayTime)
      .Field("dealDamageEvery", &SpinningBlade::dealDamageEvery)
      .Field("knockPower", &SpinningBlade::knockPower)
      .Field("knockBackDuration", &SpinningBlade::knockBackDuration)
      .Field("spawnEvent", &SpinningBlade::spawnEvent);
}

void SpinningBlade::Spawn(Character& thrower, float damage, float dirX, engine::Vector2 position) {
  owner = &thrower;
  damageMultip = damage;
  speed = std::abs(speed) * dirX;
  // With this, the first physics step already hits those whom the blade touches.
  damageTimer = std::numeric_limits<float>::max();
  Object().SetPosition(position);
  Object().SetActive(true);
  spawnEvent();
  StartRoutine(Forward());
}

engine::Routine SpinningBlade::Forward() {
  for (float timer = 0; timer < forwardTime; timer += Time().Delta()) {
    body->SetVelocity({targets.empty() ? speed : 0, 0});
    co_yield engine::NextFrame{};
  }
  Despawn();
}

void SpinningBlade::StayAndReturn() {
  StopAllRoutines();
  StartRoutine(Stay());
}

engine::Routine SpinningBlade::Stay() {
  body->SetVelocity({});
  co_yield engine::Seconds{stayTime};
  co_yield FlyHome(body, owner, std::abs(speed), 0);
  Despawn();
}

void SpinningBlade::OnTriggerEnter(engine::Collider& other) {
  auto* target = other.Object().Get<IDamageable>();
  if (target && owner && CanBeAttackedBy(*target, owner->Side())) targets.push_back(target);
}

void SpinningBlade::OnTriggerExit(engine::Collider& other) {
  engine::Ref<IDamageable> target = other.Object().Get<IDamageable>();
  auto left = std::ranges::find(targets, target);
  if (target && left != targets.end()) targets.erase(left);
}

void SpinningBlade::FixedStep() {
  damageTimer += engine::Clock::StepDelta();
  if (damageTimer <= dealDamageEvery || !owner) return;
  damageTimer = 0;
  // Iterate over a copy: the list changes when a target dies.
  for (const auto& target : std::vector(targets)) {
    if (target) DealDamage(*target);
  }
}

void SpinningBlade::DealDamage(IDamageable& target) {
  EffectRow push = KnockBackFrom(&owner->Object(), knockPower);
  push.duration = knockBackDuration;
  target.TakeDamage(
      HitData(owner, damageMultip, AttackType::Range, DamageType::Physic, MakeSequence({push})));
}

void SpinningBlade::OnPoolEnd() {
  targets.clear();
  Object().SetActive(false);
}

}  // namespace game
