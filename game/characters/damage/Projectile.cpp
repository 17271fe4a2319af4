/*
 * Runs one flight of a pooled projectile at a time. The setters fill the settings and the aiming,
 * then Spawn stores the hit, places the object, sets it moving and marks it as in use. From then
 * on Update counts down the lifetime, FixedStep turns or steers the body, and OnTriggerEnter deals
 * damage or explodes and decides whether the flight goes on. Each end of a flight goes through
 * EndPool, which wipes the settings and the aiming, so they must be configured again before the
 * next Spawn.
 */
#include "game/characters/damage/Projectile.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/HitEffect.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Delays.h"
#include "game/foundation/Pools.h"

namespace game {

ENGINE_CLASS(Projectile);

namespace {

constexpr float autoDistance = 375;
// Projectiles that are thrown or that come back live this many seconds longer.
constexpr float longFlight = 10;

}  // namespace

void Projectile::Describe(engine::Description<Projectile>& d) {
  d.Field("spriteView", &Projectile::spriteView)
      .Field("collider", &Projectile::collider)
      .Needed("body", &Projectile::body)
      .Field("spawnPoint", &Projectile::spawnPoint)
      .Field("despawnDelay", &Projectile::despawnDelay)
      .Field("spawnEvent", &Projectile::spawnEvent)
      .Field("shakePower", &Projectile::shakePower)
      .Field("type", &Projectile::type);
}

Projectile& Projectile::SetDamageable(engine::Ref<engine::Template> hitEffect) {
  type = ProjectileType::Damageable;
  hitEffectTemplate = hitEffect;
  return *this;
}

Projectile& Projectile::SetExplosive(engine::TemplateOf<IExplosion> explosion,
                                     engine::Vector2 scale) {
  type = ProjectileType::Explosive;
  explosionTemplate = explosion;
  settings.explosionScale = scale;
  return *this;
}

Projectile& Projectile::SetPiercing(int times) {
  settings.pierceTimes = times;
  return *this;
}

Projectile& Projectile::SetGhost(bool ghost) {
  settings.ghost = ghost;
  return *this;
}

Projectile& Projectile::SetEffects(EffectFactory effects) {
  settings.buffs = std::move(effects);
  return *this;
}

Projectile& Projectile::SetIgnoreList(IgnoreList list) {
  settings.ignoreList = std::move(list);
  return *this;
}

Projectile& Projectile::SetScatter() {
  settings.scatter = true;
  // Takes effect at once, not in Spawn. Clear makes the body kinematic again, so each scattered
  // flight needs this call anew.
  body->SetKind(engine::BodyKind::Dynamic);
  return *this;
}

Projectile& Projectile::SetReturnable(bool returns, float seconds) {
  settings.returnable = returns;
  settings.returnIn = seconds;
  return *this;
}

Projectile& Projectile::SetFlipOnRotation() {
  settings.flipOnRotation = true;
  return *this;
}

Projectile& Projectile::SetNailed(engine::TemplateOf<NailedEffectV2> nailedEffect) {
  settings.nailedEffect = nailedEffect;
  return *this;
}

Projectile& Projectile::SetNailedEffect_LEGACY(bool nailed) {
  settings.nailedEffectLegacy = nailed;
  return *this;
}

Projectile& Projectile::SetDespawnCallback(std::function<void(engine::Vector2)> callback) {
  settings.despawnCallback = std::move(callback);
  return *this;
}

Projectile& Projectile::WithAiming(float speed, float rotateSpeed, float delay) {
  aiming.Enable(*body, speed, rotateSpeed, delay);
  return *this;
}

float Projectile::GetAutoLifeTime(engine::Vector2 velocity) {
  return autoDistance / velocity.Length();
}

engine::Vector2 Projectile::Tip() const {
  return spawnPoint ? spawnPoint->Position() : Object().Position();
}

void Projectile::Spawn(Character& attacker, float damageMultip, AttackType attackType,
                       DamageType damageType, engine::Vector2 position, engine::Vector2 velocity,
                       std::optional<float> lifeTime) {
  Spawn(HitData(&attacker, damageMultip, attackType, damageType, settings.buffs), position,
        velocity, lifeTime);
}

void Projectile::Spawn(const HitData& hit, engine::Vector2 position, engine::Vector2 velocity,
                       std::optional<float> lifeTime) {
  hitData = hit;
  lifeTimer = lifeTime.value_or(GetAutoLifeTime(velocity));
  // This also lengthens a lifetime that the caller has chosen: 2 seconds become 12. Otherwise the
  // timer could cut off the arc or the way back.
  if (settings.scatter || settings.returnable) lifeTimer += longFlight;
  Object().SetPosition(position);
  SetRotation(velocity);
  Object().SetActive(true);
  body->SetVelocity(velocity);
  inUse = true;
  // Return takes the body's velocity as its starting speed, so the velocity must be set before.
  // Scatter wins over returnable: such a projectile doesn't come back.
  if (settings.returnable && !settings.scatter) StartRoutine(Return());
  spawnEvent();
  collider->SetEnabled(true);
  if (spriteView) spriteView->SetEnabled(true);
}

void Projectile::SetRotation(engine::Vector2 velocity) {
  float angle = AngleOf(velocity);
  Object().SetRotation(angle);
  if (!settings.flipOnRotation) return;
  // A velocity of (-1, 0) gives an angle of 180 and thus a y scale of -1, which keeps the turned
  // picture from standing on its head. The old y scale is lost, whatever it was.
  Object().SetLocalScale({Object().LocalScale().x, std::abs(angle) > 90 ? -1.0f : 1.0f});
}

void Projectile::Update() {
  if (!inUse) return;
  lifeTimer -= Time().Delta();
  if (lifeTimer <= 0) EndPool();
}

void Projectile::FixedStep() {
  if (!inUse) return;
  if (settings.scatter && !aiming.HasTarget()) {
    // A negative x scale turns the vector around, so that a mirrored projectile still points along
    // its flight. The size of the scale doesn't change the angle.
    body->RotateTo(AngleOf(body->Velocity() * Object().LocalScale().x));
  }
  if (aiming.Enabled()) aiming.Step(hitData);
}

void Projectile::OnTriggerEnter(engine::Collider& other) {
  if (!inUse || !collider->Enabled()) return;
  const Touch touch = TouchOf(other, *body, hitData.Side());
  if (!touch) return;
  // Leaving here skips the shake and the pierce count, so an enemy that evades uses up no pierce.
  if (type == ProjectileType::Damageable && !TryDealDamage(touch, other)) return;
  if (type == ProjectileType::Explosive) Explode();
  GlobalEvents::CallShake(shakePower, Object().Position());
  // A ghost leaves before EndsAt is asked, so not even the ground stops it, and its pierce count
  // stays as it is.
  if (settings.ghost) return;
  if (EndsAt(touch)) {
    EndPool();
  } else {
    --settings.pierceTimes;
  }
}

// With SetPiercing(2), the first two targets lower the count to 1 and 0, and the third ends the
// flight. The count is lowered only after this test, so TryDealDamage and OnTriggerEnter get the
// same answer for the same touch.
bool Projectile::EndsAt(const Touch& touch) const {
  return touch.isGround || settings.pierceTimes <= 0;
}

// Returns false when the projectile flies on as if it had hit nothing: the enemy evades, is dead,
// or is on the ignore list.
bool Projectile::TryDealDamage(const Touch& touch, engine::Collider& target) {
  if (touch.enemy) {
    // The list is asked first, so that an enemy on it doesn't take damage again. If the touch is
    // also ground, the method goes on even without a hurt enemy, because the ground must still
    // stop the projectile.
    const bool isHurt =
        !Ignores(settings.ignoreList, *touch.enemy) && touch.enemy->TakeDamage(hitData);
    if (!isHurt && !touch.isGround) return false;
    if (isHurt) AddTo(settings.ignoreList, *touch.enemy);
  }
  if (EndsAt(touch)) Nail(target);
  ShowHit(hitEffectTemplate, settings.ghost ? target.Object().Position() : Tip());
  return true;
}

void Projectile::Nail(engine::Collider& target) {
  engine::Vector2 scale = Object().LocalScale();
  float rotation = Object().Rotation();
  engine::Vector2 position = Object().Position();
  if (settings.nailedEffectLegacy && spriteView) {
    Pooler::GetObject(CharacterFiles::Instance()->NailedEffectTemplate)
        .Spawn(target, spriteView->Sprite(), scale, rotation, position);
  }
  if (settings.nailedEffect) {
    PoolerV3::GetObject(settings.nailedEffect).Spawn(target, scale, rotation, position);
  }
}

// Needs the template from SetExplosive. Describe reads the type but no explosion, so setting the
// type to Explosive in the content isn't enough.
void Projectile::Explode() {
  IExplosion& explosion = GetInstance(explosionTemplate);
  explosion.SetEffects(settings.buffs).SetScale(settings.explosionScale).Spawn(hitData, Tip());
  if (settings.ignoreList) explosion.SetIgnoreList(settings.ignoreList);
}

void Projectile::EndPool() {
  if (!inUse) return;
  // Clear empties the settings and may undo the flip, which can move the tip. So the callback and
  // the tip are fetched first. When the callback runs, the projectile already counts as unused.
  auto despawned = settings.despawnCallback;
  engine::Vector2 tip = Tip();
  Clear();
  if (despawned) despawned(tip);
  DisableAfter(*this, despawnDelay);
}

void Projectile::Clear() {
  inUse = false;
  // Must come before the settings are reset, because they tell whether the scale was flipped.
  if (settings.flipOnRotation) Object().SetLocalScale({Object().LocalScale().x, 1});
  // The type and the templates for the hit effect and the explosion are not part of the settings.
  // They carry over to the next flight unless a setter replaces them.
  settings = {};
  aiming.Disable();
  StopAllRoutines();
  collider->SetEnabled(false);
  if (spriteView) spriteView->SetEnabled(false);
  body->SetKind(engine::BodyKind::Kinematic);
  body->SetVelocity({});
  body->SetAngularVelocity(0);
}

// With returnIn = 1 and a start of (300, 0), it flies at 300 for 0.5 seconds, then slows evenly to
// 0 within 1 second: after half of that the speed is 150. The velocity is computed from the start
// each frame, so other changes to it are overwritten while it slows down.
engine::Routine Projectile::Return() {
  const engine::Vector2 start = body->Velocity();
  const float duration = settings.returnIn;
  co_yield engine::Seconds{duration / 2};
  for (float left = duration; left > 0;) {
    left -= Time().Delta();
    body->SetVelocity(start * std::clamp(left / duration, 0.0f, 1.0f));
    co_yield engine::NextFrame{};
  }

  // The speed passed on is the sum of both parts, not the length of the vector: (30, 40) gives 70,
  // not 50.
  co_yield FlyHome(body, hitData.attacker, std::abs(start.x) + std::abs(start.y), duration);
  EndPool();
}

}  // namespace game
