#pragma once

#include "engine/object/Ref.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/stats/DynamicStat.h"

namespace game {

// Hit points. At 0 their owner dies, and only Resurrect brings it back. Every hit ends here.
class Health : public Stat, public IDynamicStat {
 public:
  Health(engine::Ref<Character> healthOwner, EnergyShield& ownShield);

  float CurrentValue() const override { return currentValue; }
  float MaxValue() const override { return Value(); }
  bool Dead() const { return dead; }
  bool Alive() const { return !dead; }
  EnergyShield& Shield() const { return shield; }
  float GetHealthPer(float percent) const { return maxValue * percent / 100; }

  void Regenerate(float amount) override { Regenerate(amount, false, false); }
  // Passers-by see it as a number, as an effect, or not at all.
  void Regenerate(float amount, bool showText, bool showEffect);
  void ChangeHealth(float amount, Character* attacker);

  // The whole resolution of a hit. False when the owner was dead or evaded it.
  bool TakeDamage(HitData hit);
  // Past all defences.
  void DealAbsoluteDamage(float damage);
  // Nothing saves from this one.
  void AbsoluteKill();
  void Resurrect();

  // May change the damage, or the whole hit, before it is resolved.
  engine::Event<Character*, float&> AdditionalDamageIncrease;
  engine::Event<Character*, float&> AdditionalDamageDecrease;
  engine::Event<HitData&> AdditionalHitDataDecrease;
  // May make the loss of a deadly blow smaller.
  engine::Event<Character*, float&> GettingKillingBlow;

  engine::Event<const HitResult&> DamageTakenEvent;
  engine::Event<> EvadeEvent;
  engine::Event<> BeforeAbsoluteKillEvent;
  engine::Event<Character*> DeathEvent;      // the killer, if there is one
  engine::Event<Character&> SelfDeathEvent;  // the dead
  engine::Event<> RessurectEvent;

 private:
  void UpdateMaximum(float newMaximum);
  void Die(Character* killer);

  engine::Ref<Character> owner;
  EnergyShield& shield;
  float maxValue;
  float currentValue;
  bool dead = false;
};

}  // namespace game
