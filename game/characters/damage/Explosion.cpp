/*
 * Hits targets as they enter its collider, which stays on only for a limited time. Spawn stores
 * the hit, resets the age and switches the collider and object on. Update then switches off first
 * the collider and later the object, according to the two configured times. Disable clears what
 * the setters stored, so they must be called again before each Spawn.
 */
#include "game/characters/damage/Explosion.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/IDamageable.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/sound/AudioManager.h"

namespace game {

ENGINE_CLASS(Explosion);

void Explosion::Describe(engine::Description<Explosion>& d) {
  d.Field("collider", &Explosion::collider)
      .Field("disableColliderIn", &Explosion::disableColliderIn)
      .Field("disableObjectIn", &Explosion::disableObjectIn)
      .Field("shakePower", &Explosion::shakePower)
      .Field("soundKey", &Explosion::soundKey)
      .Field("spawnEvent", &Explosion::SpawnEvent);
}

Explosion& Explosion::SetEffects(EffectFactory hitEffects) {
  effects = std::move(hitEffects);
  return *this;
}

Explosion& Explosion::SetScale(engine::Vector2 scale) {
  Object().SetLocalScale(scale);
  return *this;
}

Explosion& Explosion::SetIgnoreList(IgnoreList list) {
  ignoreList = std::move(list);
  return *this;
}

Explosion& Explosion::SetHitCallback(std::function<void()> callback) {
  hitCallback = std::move(callback);
  return *this;
}

void Explosion::Spawn(Character& attacker, float damageMultip, AttackType attackType,
                      DamageType damageType, engine::Vector2 position) {
  // Copies the effects into the hit here, so SetEffects must come before this call. The other
  // overload uses the effects already in its hit.
  Spawn(HitData(&attacker, damageMultip, attackType, damageType, effects), position);
}

void Explosion::Spawn(const HitData& hit, engine::Vector2 position) {
  hitData = hit;
  age = 0;
  Object().SetPosition(position);
  // Update switched the collider off during the previous use, so it must be switched on again.
  collider->SetEnabled(true);
  if (!soundKey.empty()) AudioManager::PlaySound(soundKey, position);
  Object().SetActive(true);
  if (shakePower > 0) GlobalEvents::CallShake(shakePower, position);
  SpawnEvent();
}

void Explosion::OnTriggerEnter(engine::Collider& other) {
  auto* target = other.Object().Get<IDamageable>();
  if (!target || IsFriendlyTo(*target, hitData.Side()) || Ignores(ignoreList, *target)) return;
  // The result is not checked: even a target that refuses the damage goes on the ignore list and
  // triggers the callback. The callback runs once for each accepted entry, not once per explosion.
  target->TakeDamage(hitData);
  AddTo(ignoreList, *target);
  if (hitCallback) hitCallback();
}

void Explosion::Update() {
  age += Time().Delta();
  // Example: with times of 0.1 and 1, nothing new is hit after 0.1 seconds, but the object stays
  // active until 1 second has passed.
  if (age >= disableColliderIn) collider->SetEnabled(false);
  if (age >= disableObjectIn) Disable();
}

// Resets the scale, callback, effects and ignore list, so that they don't carry over to the next
// explosion that uses this object.
void Explosion::Disable() {
  hitData = {};
  effects = {};
  hitCallback = {};
  ignoreList.reset();
  Object().SetLocalScale({1, 1});
  Object().SetActive(false);
}

}  // namespace game
