/*
 * Keeps a list of the targets inside its trigger and hits each by its own timer. The trigger
 * callbacks add and remove targets, while the routine started by Spawn advances the timers once
 * per frame. Both sides share the hit data and the frequency, which are therefore members. Timers
 * stand still during the waits at the start and end.
 */
#include "game/characters/damage/AsyncAffectedArea.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/HitEffect.h"
#include "game/core/GlobalEvents.h"

namespace game {

ENGINE_CLASS(AsyncAffectedArea);

void AsyncAffectedArea::Describe(engine::Description<AsyncAffectedArea>& d) {
  d.Field("startDamageIn", &AsyncAffectedArea::startDamageIn)
      .Field("endDamageIn", &AsyncAffectedArea::endDamageIn)
      .Field("hitEffectTemplate", &AsyncAffectedArea::hitEffectTemplate)
      .Field("hitShake", &AsyncAffectedArea::hitShake)
      .Field("startEvent", &AsyncAffectedArea::StartEvent)
      .Field("endEvent", &AsyncAffectedArea::EndEvent);
}

AsyncAffectedArea& AsyncAffectedArea::SetPosition(engine::Vector2 position) {
  Object().SetPosition(position);
  return *this;
}

void AsyncAffectedArea::Spawn(Character& attacker, float damageMultip, AttackType attackType,
                              DamageType damageType, float hitFrequency, float duration,
                              EffectFactory effects) {
  Spawn(HitData(&attacker, damageMultip, attackType, damageType, std::move(effects)), hitFrequency,
        duration);
}

void AsyncAffectedArea::Spawn(const HitData& hit, float hitFrequency, float duration) {
  // Set the hit data and the frequency before activating the object, because OnTriggerEnter uses
  // them to tell friends from enemies and to choose the first timer value.
  hitData = hit;
  hitData.ofArea = true;
  frequency = hitFrequency;
  Object().SetActive(true);
  StartRoutine(Affect(duration));
}

void AsyncAffectedArea::OnTriggerEnter(engine::Collider& other) {
  auto* damageable = other.Object().Get<IDamageable>();
  if (!damageable || IsFriendlyTo(*damageable, hitData.Side())) return;
  engine::Ref<IDamageable> entered = damageable;
  // A target with several colliders can enter more than once, but gets only one entry and thus one
  // timer.
  if (std::ranges::find(targets, entered, &Target::damageable) != targets.end()) return;
  // The random start spreads the first hits. Example: with a frequency of 2 and a start at 1.5,
  // the first hit is due after 0.5 seconds in the loop.
  targets.push_back({entered, engine::SharedRandom().Range(0.0f, frequency)});
}

void AsyncAffectedArea::OnTriggerExit(engine::Collider& other) {
  engine::Ref<IDamageable> left = other.Object().Get<IDamageable>();
  std::erase_if(targets, [&left](const Target& each) { return each.damageable == left; });
}

engine::Routine AsyncAffectedArea::Affect(float duration) {
  StartEvent();
  co_yield engine::Seconds{startDamageIn};
  while (duration > 0) {
    // Waits before counting, so that each round uses the time of a new frame.
    co_yield engine::NextFrame{};
    duration -= Time().Delta();
    HitWhoIsDue();
  }
  EndEvent();
  co_yield engine::Seconds{endDamageIn};
  Object().SetActive(false);
}

void AsyncAffectedArea::HitWhoIsDue() {
  std::vector<engine::Ref<IDamageable>> due;
  for (Target& each : targets) {
    each.time += Time().Delta();
    if (each.time < frequency) continue;
    // Time beyond the frequency is dropped. Example: with a frequency of 1, a timer at 0.9 and a
    // frame of 0.2 seconds give 1.1, which is a hit, and the timer restarts at 0, not 0.1.
    each.time = 0;
    due.push_back(each.damageable);
  }
  // Hit the targets in a second loop, because the death of a target can change `targets`.
  for (const auto& each : due) {
    // An earlier hit in this loop may have destroyed this target, so the reference is checked
    // again.
    if (each) TryDealDamage(*each);
  }
}

void AsyncAffectedArea::TryDealDamage(IDamageable& target) {
  // Read the position before the damage, since the target may not survive it and the effect still
  // needs a place.
  engine::Vector2 position = target.Position();
  if (!target.TakeDamage(hitData)) return;
  GlobalEvents::CallShake(hitShake, Object().Position());
  ShowHit(hitEffectTemplate, position);
}

}  // namespace game
