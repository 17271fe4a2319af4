/*
 * Runs one use of a pooled explosion, from its placement until it goes back to the pool. The
 * chained setters configure the use, and Spawn starts it with a fresh hit list. From then on,
 * FixedStep counts physics steps, checks the trigger at intervals and releases the object when its
 * lifetime is over. OnPoolEnd clears what the setters and Spawn left behind, so that nothing
 * carries over into the next use.
 */
#include "game/characters/damage/ExplosionV2.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

ENGINE_CLASS(ExplosionV2);

void ExplosionV2::Describe(engine::Description<ExplosionV2>& d) {
  d.Needed("overlapTrigger", &ExplosionV2::overlapTrigger)
      .Field("lifetime", &ExplosionV2::lifetime)
      .Field("triggerDelay", &ExplosionV2::triggerDelay)
      .Field("triggerDuration", &ExplosionV2::triggerDuration)
      .Field("triggerUpdateFrequency", &ExplosionV2::triggerUpdateFrequency)
      .Field("spawnEvent", &ExplosionV2::SpawnEvent)
      .Field("hitEvent", &ExplosionV2::HitEvent)
      .Field("despawnEvent", &ExplosionV2::DespawnEvent);
}

ExplosionV2& ExplosionV2::SetEffects(EffectFactory hitEffects) {
  effects = std::move(hitEffects);
  return *this;
}

ExplosionV2& ExplosionV2::SetScale(engine::Vector2 scale) {
  Object().SetLocalScale(scale);
  return *this;
}

ExplosionV2& ExplosionV2::SetIgnoreList(IgnoreList list) {
  ignoreList = std::move(list);
  return *this;
}

ExplosionV2& ExplosionV2::SetHitCallback(std::function<void()> callback) {
  hitCallback = std::move(callback);
  return *this;
}

engine::Vector2 ExplosionV2::GetSize() const { return overlapTrigger->Size(); }

void ExplosionV2::Spawn(Character& attacker, float damageMultip, AttackType attackType,
                        DamageType damageType, engine::Vector2 position) {
  // The effects are copied into the hit here, so SetEffects must be called earlier. The other
  // Spawn uses only the effects that its hit already has.
  Spawn(HitData(&attacker, damageMultip, attackType, damageType, effects), position);
}

void ExplosionV2::Spawn(const HitData& hit, engine::Vector2 position) {
  hitData = hit;
  hitList = std::make_shared<IgnoreList::element_type>();
  age = 0;
  Object().SetPosition(position);
  Object().SetActive(true);
  SpawnEvent();
}

void ExplosionV2::FixedStep() {
  using engine::Clock;
  if (Released() || !hitList) return;
  ++age;
  if (age >= Clock::StepsIn(lifetime)) return Release();
  // Zero on the first step after the delay. With a delay of 2 steps, a duration of 6 and an
  // interval of 2, the checks happen at ages 3, 5 and 7.
  std::int64_t open = age - Clock::StepsIn(triggerDelay) - 1;
  if (open < 0 || open >= Clock::StepsIn(triggerDuration)) return;
  // The number of physics steps from one check to the next.
  std::int64_t every = std::max<std::int64_t>(Clock::StepsIn(triggerUpdateFrequency), 1);
  if (open % every == 0) HitWhoIsInside();
}

void ExplosionV2::HitWhoIsInside() {
  for (engine::Collider* each : overlapTrigger->GetColliders()) {
    auto* target = each->Object().Get<IDamageable>();
    if (!target || IsFriendlyTo(*target, hitData.Side())) continue;
    if (Ignores(hitList, *target) || Ignores(ignoreList, *target)) continue;
    target->TakeDamage(hitData);
    // Targets that evaded are added too, so they aren't tried again. The hit list works even
    // without an ignore list, while adding to the ignore list makes other holders of the same list
    // skip this target.
    AddTo(hitList, *target);
    AddTo(ignoreList, *target);
    if (hitCallback) hitCallback();
    HitEvent();
  }
}

void ExplosionV2::OnPoolEnd() {
  hitData = {};
  effects = {};
  hitCallback = {};
  ignoreList.reset();
  hitList.reset();
  DespawnEvent();
  Object().SetLocalScale({1, 1});
  Object().SetActive(false);
}

}  // namespace game
