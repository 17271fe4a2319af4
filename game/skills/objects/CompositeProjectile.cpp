/*
 * Flies a pooled projectile and reports its spawn, touches and despawn to its parts. OnInitialize
 * collects the parts once, Spawn sets up the flight, and Update ends it when lifeTime runs out.
 * OnTriggerEnter sorts a touch into enemy, ground or both. End a flight through Despawn, since it
 * tells the parts before it releases the projectile; the release leads to OnPoolEnd, which resets
 * it for the next shot.
 */
#include "game/skills/objects/CompositeProjectile.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/damage/Flight.h"
#include "game/characters/damage/Projectile.h"

namespace game {

ENGINE_CLASS(CompositeProjectile);

void CompositeProjectile::Describe(engine::Description<CompositeProjectile>& d) {
  d.Needed("collider", &CompositeProjectile::collider)
      .Needed("body", &CompositeProjectile::body)
      .Field("hitEvent", &CompositeProjectile::HitEvent);
}

void CompositeProjectile::OnInitialize() {
  for (auto* part : Object().GetAllInChildren<ProjectilePart>(true)) parts.push_back(part);
  Object().SetActive(false);
  collider->SetEnabled(false);
}

void CompositeProjectile::Spawn(Character& attacker, float damageMultip, AttackType attackType,
                                DamageType damageType, engine::Vector2 position,
                                engine::Vector2 velocity, EffectFactory effects,
                                std::optional<float> newLifeTime) {
  Spawn(game::HitData(&attacker, damageMultip, attackType, damageType, std::move(effects)),
        position, velocity, newLifeTime);
}

void CompositeProjectile::Spawn(const game::HitData& hit, engine::Vector2 position,
                                engine::Vector2 velocity, std::optional<float> newLifeTime) {
  hitData = hit;
  lifeTime = newLifeTime.value_or(Projectile::GetAutoLifeTime(velocity));
  Object().SetPosition(position);
  Object().SetActive(true);
  body->SetVelocity(velocity);
  Object().SetRotation(AngleOf(velocity));
  for (const auto& part : parts) part->OnProjectileSpawned(*this);
  // Enabled last, so that no touch is handled before the parts have heard of the spawn.
  collider->SetEnabled(true);
}

void CompositeProjectile::Update() {
  lifeTime -= Time().Delta();
  if (lifeTime < 0) Despawn();
}

void CompositeProjectile::Despawn() {
  // Several parts may call Despawn during the same touch. Only the first call gets past this line,
  // so the parts are told once.
  if (Released()) return;
  for (const auto& part : parts) part->OnProjectileDespawned(*this);
  Release();
}

void CompositeProjectile::OnPoolEnd() {
  collider->SetEnabled(false);
  // Spawn doesn't reset the callback, so without this line it would also be called for the next
  // shot.
  hitCallback = {};
  Object().SetActive(false);
}

engine::Vector2 CompositeProjectile::GetSize() const { return collider->Bounds().Size(); }

void CompositeProjectile::OnTriggerEnter(engine::Collider& other) {
  // The collider is off from OnPoolEnd until the end of Spawn. Touches reported in that time are
  // dropped.
  if (!collider->Enabled()) return;
  const Touch touch = TouchOf(other, *body, hitData.Side());
  if (!touch) return;
  // One of the parts may end the flight, which clears hitCallback. Copy the callback first: all
  // parts and the callback must be notified in any case.
  if (touch.enemy) {
    const auto callback = hitCallback;
    for (const auto& part : parts) part->OnProjectileEnemyCollided(*this, *touch.enemy);
    if (callback) callback();
  }
  if (touch.isGround) {
    for (const auto& part : parts) part->OnProjectileGroundCollided(*this, other);
  }
  for (const auto& part : parts) part->OnProjectileCollided(*this, other);
  HitEvent();
}

}  // namespace game
