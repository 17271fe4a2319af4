#pragma once

#include "engine/object/Ref.h"
#include "game/characters/damage/HitData.h"
#include "game/characters/stats/DynamicStat.h"

namespace game {

// The hit points of a character. At 0 the character dies, and only Resurrect brings it back. All
// hits are resolved here, by TakeDamage.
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
  // Heals the owner. showText shows the amount as a floating number, showEffect plays an effect.
  void Regenerate(float amount, bool showText, bool showEffect);
  void ChangeHealth(float amount, Character* attacker);

  // Resolves a hit from beginning to end. Returns false if the owner was dead or evaded the hit.
  bool TakeDamage(HitData hit);
  // Damage that defense, block, evasion and energy shield don't reduce, for example from choking.
  void DealAbsoluteDamage(float damage);
  // Kills the owner at once. Raises no GettingKillingBlow, so nothing can prevent this death.
  void AbsoluteKill();
  void Resurrect();

  // Raised before a hit is resolved. Listeners of the first two events may change its damage,
  // listeners of the third one the whole hit.
  engine::Event<Character*, float&> AdditionalDamageIncrease;
  engine::Event<Character*, float&> AdditionalDamageDecrease;
  engine::Event<HitData&> AdditionalHitDataDecrease;
  // Raised before the owner loses more health than it has left. The float is the change of health,
  // so it is negative. To save the owner, a listener can bring it closer to 0.
  engine::Event<Character*, float&> GettingKillingBlow;

  engine::Event<const HitResult&> DamageTakenEvent;
  engine::Event<> EvadeEvent;
  engine::Event<> BeforeAbsoluteKillEvent;
  engine::Event<Character*> DeathEvent;      // the killer, or null
  engine::Event<Character&> SelfDeathEvent;  // the character that died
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
