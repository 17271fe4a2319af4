/*
 * Moves a pooled blade and deals its repeated damage. Spawn starts the Forward routine, which ends
 * in Despawn unless StayAndReturn replaces it with Stay. The trigger callbacks keep the list of
 * enemies in reach; Forward reads it to decide whether to halt, and FixedStep reads it to deal
 * damage.
 */
#include "game/skills/deprecated/SpinningBlade.h"

#include <cmath>
#include <limits>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/effects/kinds/EffectSpec.h"

namespace game {

ENGINE_CLASS(SpinningBlade);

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
  // The blade is used again, so speed may still be negative from the last throw. With -150 and
  // dirX 1, the absolute value gives 150 again. dirX should be 1 or -1, because its size would
  // stay in speed for later throws.
  speed = std::abs(speed) * dirX;
  // Makes the blade hit the enemies that it touches in the very first physics step.
  damageTimer = std::numeric_limits<float>::max();
  Object().SetPosition(position);
  Object().SetActive(true);
  spawnEvent();
  StartRoutine(Forward());
}

engine::Routine SpinningBlade::Forward() {
  for (float timer = 0; timer < forwardTime; timer += Time().Delta()) {
    // The timer goes on while the blade halts at an enemy, so a halt shortens the way but not the
    // flight time.
    body->SetVelocity({targets.empty() ? speed : 0, 0});
    co_yield engine::NextFrame{};
  }
  Despawn();
}

void SpinningBlade::StayAndReturn() {
  // Forward must stop first, or it would set the velocity again in the next frame and despawn the
  // blade early.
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
  // An object that can't take damage gives an empty target, which must not remove an entry from
  // the list.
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
  EffectSpec push = KnockBackFrom(&owner->Object(), knockPower);
  push.duration = knockBackDuration;
  target.TakeDamage(HitData(owner, damageMultip, AttackType::Range, DamageType::Physic,
                            MakeEffectFactory({push})));
}

void SpinningBlade::OnPoolEnd() {
  // Targets left over from this flight would make the blade halt at once in the next one.
  targets.clear();
  Object().SetActive(false);
}

}  // namespace game
