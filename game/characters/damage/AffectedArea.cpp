/*
 * Runs an area that deals damage at intervals to whatever overlaps its trigger. Spawn activates
 * the object and starts a routine, which waits, hits in rounds, waits again and deactivates the
 * object. Deactivation drops the ignore list, so a list must be set anew for each use.
 */
#include "game/characters/damage/AffectedArea.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/core/GlobalEvents.h"

namespace game {

ENGINE_CLASS(AffectedArea);

namespace {

constexpr float shakePower = 3;

}  // namespace

void AffectedArea::Describe(engine::Description<AffectedArea>& d) {
  d.Needed("overlapTrigger", &AffectedArea::overlapTrigger)
      .Field("startDamageIn", &AffectedArea::startDamageIn)
      .Field("endDamageIn", &AffectedArea::endDamageIn)
      .Field("startEvent", &AffectedArea::startEvent)
      .Field("endEvent", &AffectedArea::endEvent);
}

AffectedArea& AffectedArea::SetIgnoreList(IgnoreList list) {
  ignoreList = std::move(list);
  return *this;
}

AffectedArea& AffectedArea::SetPosition(engine::Vector2 position) {
  Object().SetPosition(position);
  return *this;
}

void AffectedArea::Spawn(Character& attacker, float damageMultip, AttackType attackType,
                         DamageType damageType, float hitFrequency, float duration,
                         EffectFactory effects) {
  Spawn(HitData(&attacker, damageMultip, attackType, damageType, std::move(effects)), hitFrequency,
        duration);
}

void AffectedArea::Spawn(const HitData& hit, float hitFrequency, float duration) {
  Object().SetActive(true);
  StartRoutine(Affect(hit, hitFrequency, duration));
}

// Takes the hit by value, because a coroutine keeps only a copy of a reference. The caller's hit
// may be gone when the routine resumes after its first wait. The copy also lets ofArea be set
// without changing the caller's data.
engine::Routine AffectedArea::Affect(HitData hit, float hitFrequency, float duration) {
  hit.ofArea = true;
  startEvent();
  co_yield engine::Seconds{startDamageIn};
  float untilHit = 0;
  // An orphaned hit ends the loop early, but the end event, the final wait and the deactivation
  // still follow.
  while (duration > 0 && !hit.Orphaned()) {
    duration -= Time().Delta();
    // The frame that uses up untilHit does not hit yet; the next one does. Example: with a
    // duration of 1, a hitFrequency of 0.5 and frames of 0.25 seconds, the loop runs four times
    // and hits in the first and fourth.
    if (untilHit > 0) {
      untilHit -= Time().Delta();
    } else {
      untilHit = hitFrequency;
      for (engine::Collider* each : overlapTrigger->GetColliders()) TryDealDamage(hit, *each);
    }
    co_yield engine::NextFrame{};
  }
  endEvent();
  co_yield engine::Seconds{endDamageIn};
  Object().SetActive(false);
}

// Clears the list even if the area ends early. Otherwise the next area that reuses this pooled
// object would spare the same targets.
void AffectedArea::OnDisable() { ignoreList.reset(); }

void AffectedArea::TryDealDamage(const HitData& hit, engine::Collider& target) {
  auto* damageable = target.Object().Get<IDamageable>();
  // Use the side of the hit. It stays known even if the attacker is destroyed.
  if (!damageable || !CanBeAttackedBy(*damageable, hit.Side())) return;
  // The order matters: an ignored target must not reach TakeDamage, and a target that refuses the
  // damage is neither added to the list nor shakes the camera.
  if (Ignores(ignoreList, *damageable) || !damageable->TakeDamage(hit)) return;
  AddTo(ignoreList, *damageable);
  GlobalEvents::CallShake(shakePower, Object().Position());
}

}  // namespace game
