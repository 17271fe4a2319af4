/*
 * Fixes a projectile to the collider that it hit and takes it away after lifeTime seconds or when
 * the target dies, whichever comes first. Both classes place it with Stick, then listen to the
 * target's DeathEvent and count down in Update. NailedEffect cleans up in End and returns itself
 * to the Pooler's object, while NailedEffectV2 ends through Release and cleans up in OnPoolEnd.
 */
#include "game/characters/looks/NailedEffect.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/looks/Arrowhead.h"
#include "game/presentation/sound/SoundPlayers.h"

namespace game {

ENGINE_CLASS(NailedEffect);
ENGINE_CLASS(NailedEffectV2);

namespace {

constexpr float lifeTime = 5;

// Attaches the projectile to the target. Returns false if it can't stick there.
bool Stick(engine::SceneObject& projectile, engine::Collider& target, engine::Vector2 scale,
           float rotation, engine::Vector2 position) {
  // An arrowhead may correct the position or refuse the target. The search runs along the
  // projectile's own x axis, which is (1, 0) at rotation 0. A refusal returns before anything on
  // the projectile has changed. Without an arrowhead, the given position is used as it is.
  if (const auto* head = projectile.Get<Arrowhead>()) {
    const engine::Vector2 way = engine::Transform2D::From({}, rotation, {1, 1}).x;
    const auto hold = head->FindHold(target, way, position);
    if (!hold) return false;
    position = *hold;
  }
  projectile.SetLocalScale(scale);
  projectile.SetRotation(rotation);
  projectile.SetPosition(position);
  projectile.SetParent(&target.Object());
  if (auto* sound = projectile.Get<SoundPlayerBase>()) sound->Play();
  return true;
}

}  // namespace

void NailedEffect::Spawn(engine::Collider& collider, engine::Ref<engine::Sprite> sprite,
                         engine::Vector2 scale, float rotation, engine::Vector2 spawnPosition) {
  spriteRenderer->SetSprite(sprite);
  // The pool reuses inactive objects. This object may be inactive only because the monster in which
  // it sticks was deactivated. In that case, stop listening to the death of that monster.
  if (damageable) damageable->DeathEvent().Remove(this, &NailedEffect::End);
  // Cleared before Stick, so that End() doesn't remove the old listener a second time if the
  // projectile finds no hold.
  damageable = nullptr;
  if (!Stick(Object(), collider, scale, rotation, spawnPosition)) return End();
  damageable = collider.Object().Get<IDamageable>();
  // This check has to come after Stick, which plays the sound. That way a killing hit is still
  // heard, although the projectile vanishes at once.
  if (damageable && !damageable->IsAlive()) return End();
  // A target without IDamageable has no death to listen to, so there only the countdown ends the
  // effect.
  if (damageable) damageable->DeathEvent().Add(this, &NailedEffect::End);
  secondsLeft = lifeTime;
  Object().SetActive(true);
}

void NailedEffect::Update() {
  secondsLeft -= Time().Delta();
  if (secondsLeft <= 0) End();
}

void NailedEffect::End() {
  // Stop listening first. Otherwise the death of the old target could end this object after it has
  // been reused for another one. If that death is what calls End(), the listener is removed while
  // the event is being raised.
  if (damageable) damageable->DeathEvent().Remove(this, &NailedEffect::End);
  damageable = nullptr;
  spriteRenderer->SetSprite(nullptr);
  Object().SetActive(false);
  // Leaves the target, so that the object no longer depends on the target's fate. Without a
  // Pooler, it stays where it is, inactive.
  if (Pooler* pool = Pooler::Instance()) Object().SetParent(&pool->Object());
}

void NailedEffectV2::Spawn(engine::Collider& collider, engine::Vector2 scale, float rotation,
                           engine::Vector2 spawnPosition) {
  if (!Stick(Object(), collider, scale, rotation, spawnPosition)) return Release();
  damageable = collider.Object().Get<IDamageable>();
  if (damageable && !damageable->IsAlive()) return Release();
  if (damageable) damageable->DeathEvent().Add(this, &NailedEffectV2::Release);
  secondsLeft = lifeTime;
  Object().SetActive(true);
}

void NailedEffectV2::Update() {
  secondsLeft -= Time().Delta();
  if (secondsLeft <= 0) Release();
}

void NailedEffectV2::OnPoolEnd() {
  // Spawn doesn't drop an old listener itself, so it has to be dropped here before the object is
  // used again.
  if (damageable) damageable->DeathEvent().Remove(this, &NailedEffectV2::Release);
  damageable = nullptr;
  Object().SetActive(false);
}

void NailedEffect::Describe(engine::Description<NailedEffect>& d) {
  d.Needed("spriteRenderer", &NailedEffect::spriteRenderer);
}

}  // namespace game
