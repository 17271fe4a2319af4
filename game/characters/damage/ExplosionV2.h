#pragma once

#include "engine/content/AuthoredEvent.h"
#include "game/characters/ILocation.h"
#include "game/characters/damage/IExplosion.h"

namespace game {

class OverlapTrigger;

// An explosion that checks several times who is inside its shape. Hits each enemy only once. The
// checks can begin later than the animation.
class ExplosionV2 : public LocationPoolable, public IExplosion {
 public:
  ExplosionV2& SetEffects(EffectFactory hitEffects) override;
  ExplosionV2& SetScale(engine::Vector2 scale) override;
  ExplosionV2& SetIgnoreList(IgnoreList list) override;
  ExplosionV2& SetHitCallback(std::function<void()> callback) override;
  // Also changes later explosions, because the pool reuses this object with the new lifetime.
  void OverrideLifetime(float newLifetime) { lifetime = newLifetime; }
  engine::Vector2 GetSize() const;

  void Spawn(const HitData& hit, engine::Vector2 position) override;
  void Spawn(Character& attacker, float damageMultip, AttackType attackType, DamageType damageType,
             engine::Vector2 position) override;

  engine::AuthoredEvent<> SpawnEvent;
  engine::AuthoredEvent<> HitEvent;
  engine::AuthoredEvent<> DespawnEvent;

  static void Describe(engine::Description<ExplosionV2>& d);

 protected:
  void OnPoolEnd() override;
  void FixedStep() override;

 private:
  void HitWhoIsInside();

  engine::Ref<OverlapTrigger> overlapTrigger;
  float lifetime = 0.3f;
  float triggerDelay = 0;
  float triggerDuration = 0.3f;
  float triggerUpdateFrequency = 0.05f;

  HitData hitData;
  EffectFactory effects;
  std::function<void()> hitCallback;
  IgnoreList ignoreList;
  IgnoreList hitList;
  std::int64_t age = 0;  // in physics steps
};

}  // namespace game
