#pragma once

#include <functional>
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "game/characters/damage/IExplosion.h"

namespace game {

// An explosion. For a short time, it hits each enemy that gets into its trigger. After that, only
// its animation is left, until the object deactivates itself.
class Explosion : public engine::Component, public IExplosion {
 public:
  Explosion& SetEffects(EffectFactory hitEffects) override;
  Explosion& SetScale(engine::Vector2 scale) override;
  Explosion& SetIgnoreList(IgnoreList list) override;
  Explosion& SetHitCallback(std::function<void()> callback) override;
  // Also changes later explosions, because the pool reuses this object with the new lifetime.
  void OverrideLifetime(float lifetime) { disableObjectIn = lifetime; }
  engine::Vector2 GetSize() const { return GetAimingSize(collider.Get()); }

  void Spawn(const HitData& hit, engine::Vector2 position) override;
  void Spawn(Character& attacker, float damageMultip, AttackType attackType, DamageType damageType,
             engine::Vector2 position) override;

  engine::AuthoredEvent<> SpawnEvent;

  static void Describe(engine::Description<Explosion>& d);

 protected:
  void Update() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  void Disable();

  engine::Ref<engine::Collider> collider;
  float disableColliderIn = 0.3f;
  float disableObjectIn = 1;
  float shakePower = 0;
  std::string soundKey = "Explosion";

  HitData hitData;
  EffectFactory effects;
  std::function<void()> hitCallback;
  IgnoreList ignoreList;
  float age = 0;
};

}  // namespace game
