/*
 * Keeps a character's current health in step with its maximum, and turns hits into events, life
 * steal and death. Regenerate, DealAbsoluteDamage and AbsoluteKill go through ChangeHealth, which
 * keeps the health within its range, raises DynamicValueChanged and calls Die at 0. From then on
 * the dead flag blocks healing, hits and further deaths until Resurrect clears it.
 */
#include "game/characters/stats/Health.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/presentation/texts/FloatingText.h"

namespace game {
namespace {

constexpr engine::Color healingColor{0, 1, 0};

}  // namespace

// The minimum of 1 keeps maxValue above 0, so that UpdateMaximum can divide by it.
Health::Health(engine::Ref<Character> healthOwner, EnergyShield& ownShield)
    : Stat(StatName::Health, 0, 1),
      owner(healthOwner),
      shield(ownShield),
      maxValue(Value()),
      currentValue(maxValue) {
  ValueChanged.Add(this, &Health::UpdateMaximum);
}

void Health::UpdateMaximum(float newMaximum) {
  // Divide by the old maximum before it is replaced: 30 of 100 becomes 60 of 200.
  float share = newMaximum > 0 ? currentValue / maxValue : 0;
  currentValue = share * newMaximum;
  maxValue = newMaximum;
  DynamicValueChanged(currentValue, maxValue);
}

void Health::Regenerate(float amount, bool showText, bool showEffect) {
  if (amount <= 0 || currentValue >= maxValue || dead) return;
  ChangeHealth(amount, nullptr);
  if (!owner) return;
  if (showText) {
    PopupTextPooler::SpawnFloatingNumber(amount, healingColor, owner->Object().Position());
  }
  if (showEffect) ShowOn(*owner, CharacterFiles::Instance()->RandomHealthRegenEffect());
}

void Health::ChangeHealth(float amount, Character* attacker) {
  if (dead) return;
  float changed = currentValue + amount;
  // An infinite amount comes from AbsoluteKill and skips the event. Otherwise a listener may
  // change the amount through the reference: with 50 health and -60, raising it to -49 leaves 1.
  // That is why the sum is computed again below.
  if (!std::isinf(amount) && changed < 0 && GettingKillingBlow.HasListeners()) {
    GettingKillingBlow(attacker, amount);
    if (dead) return;
    changed = currentValue + amount;
  }
  currentValue = std::clamp(changed, 0.0f, maxValue);
  DynamicValueChanged(currentValue, maxValue);
  // A listener of DynamicValueChanged may have killed the owner already.
  if (currentValue == 0 && !dead) Die(attacker);
}

void Health::Die(Character* killer) {
  // Set this before raising the events, so that a listener that changes health again can't cause a
  // second death.
  dead = true;
  if (killer) killer->KilledSomeone(*owner);
  DeathEvent(killer);
  SelfDeathEvent(*owner);
}

bool Health::TakeDamage(HitData hit) {
  if (dead) return false;
  AdditionalDamageIncrease(hit.attacker.Get(), hit.damage);
  AdditionalDamageDecrease(hit.attacker.Get(), hit.damage);
  AdditionalHitDataDecrease(hit);
  if (hit.attacker) hit.attacker->AttackSomeone(*owner, hit);

  HitResult result = Apply(hit, *owner);
  if (result.evaded) {
    EvadeEvent();
    return false;
  }
  if (result.attacker && !result.reflected) {
    Stats& attacker = result.attacker->Stats();
    // Life steal heals with each hit. Show only amounts of at least this fraction of the maximum
    // health.
    constexpr float leastShownAmount = 0.01f;
    // lifeSteal is a percentage: 5 with 200 damage heals 10. Reflected hits don't get here, so
    // they heal nobody.
    const float stolen = attacker.lifeSteal.Value() * result.damage / 100;
    attacker.health.Regenerate(stolen, stolen >= leastShownAmount * attacker.health.MaxValue(),
                               false);
  }
  DamageTakenEvent(result);
  if (result.attacker) result.attacker->AttackedSomeone(result);
  GlobalEvents::CallDamageDealt(result.damage, result.attacker.Get());
  return true;
}

void Health::DealAbsoluteDamage(float damage) {
  // This goes through ChangeHealth, so a listener of GettingKillingBlow can still prevent the
  // death.
  ChangeHealth(-damage, nullptr);
  HitResult result;
  result.damage = damage;
  result.threat = damage;
  result.damageType = DamageType::Cold;
  result.reflected = true;
  DamageTakenEvent(result);
}

void Health::AbsoluteKill() {
  if (dead) return;
  BeforeAbsoluteKillEvent();
  ChangeHealth(-std::numeric_limits<float>::infinity(), nullptr);
}

void Health::Resurrect() {
  // Clear this first, so that listeners of the events below already see a living character.
  dead = false;
  currentValue = maxValue;
  DynamicValueChanged(maxValue, maxValue);
  shield.Restore();
  RessurectEvent();
}

}  // namespace game
