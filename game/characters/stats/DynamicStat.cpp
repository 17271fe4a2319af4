/*
 * Keeps pools whose maximum is a stat and whose current amount lies between 0 and that maximum.
 * When the stat changes, a pool rescales its amount, stores the new maximum and raises
 * DynamicValueChanged. The energy shield does this a frame later than the others. Spending and
 * regeneration clamp the amount and raise the same event. The shield's own refill and Regen, which
 * fills another pool, depend on regular calls of their Update.
 */
#include "game/characters/stats/DynamicStat.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Template.h"
#include "engine/time/World.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatName.h"
#include "game/foundation/FrameHelpers.h"
#include "game/foundation/Texts.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/visuals/HitParticles.h"

namespace game {
namespace {

constexpr engine::Color resourceColor{0, 0.75f, 1};

// Returns the current amount of a pool after its maximum has changed. The pool stays filled to the
// same fraction. If the old maximum was 0, the pool becomes full.
float Rescaled(float current, float oldMaximum, float newMaximum) {
  // For example, 30 of 60 with a new maximum of 100 becomes 50.
  return (oldMaximum > 0 ? current / oldMaximum : 1) * newMaximum;
}

}  // namespace

// The exact comparison works for the pools below, because clamping gives exactly the maximum and
// rescaling a full pool multiplies the new maximum by exactly 1.
bool IsFull(const IDynamicStat& pool) { return pool.CurrentValue() == pool.MaxValue(); }
// Needs a maximum above 0, as does FlatValueToPer.
float GetCurrentCoef(const IDynamicStat& pool) { return pool.CurrentValue() / pool.MaxValue(); }
float GetCurrentPer(const IDynamicStat& pool) { return GetCurrentCoef(pool) * 100; }
bool HasValue(const IDynamicStat& pool, float amount) { return amount <= pool.CurrentValue(); }
float GetPer(const IDynamicStat& pool, float percent) { return pool.MaxValue() * percent / 100; }
float FlatValueToPer(const IDynamicStat& pool, float amount) {
  return amount / pool.MaxValue() * 100;
}

DynamicStat::DynamicStat(game::StatName name)
    : Stat(name, 0, 0), maxValue(Value()), currentValue(maxValue) {
  ValueChanged.Add(this, &DynamicStat::UpdateDynamicValue);
}

void DynamicStat::UpdateDynamicValue(float newMaximum) {
  // Needs the old maximum, so maxValue may only be overwritten afterwards.
  currentValue = Rescaled(currentValue, maxValue, newMaximum);
  maxValue = newMaximum;
  DynamicValueChanged(currentValue, maxValue);
}

void DynamicStat::Regenerate(float amount) {
  // The sign is dropped, so regeneration can't drain the pool.
  if (currentValue < maxValue) ChangeDynamicValue(std::abs(amount));
}

void DynamicStat::ChangeDynamicValue(float amount) {
  float changed = std::clamp(currentValue + amount, 0.0f, maxValue);
  // Listeners hear nothing if clamping leaves the amount as it was, for example when an empty pool
  // is drained.
  if (changed == currentValue) return;
  currentValue = changed;
  DynamicValueChanged(currentValue, maxValue);
}

bool DynamicStat::TryWaste(float amount) {
  // Takes all or nothing: with 15 left, a cost of 20 fails and changes nothing, while a cost of 15
  // empties the pool.
  if (!HasValue(*this, amount)) return false;
  ChangeDynamicValue(-amount);
  return true;
}

void ShowOn(Character& owner, engine::Ref<engine::Template> effect) {
  if (effect) effect->CreateAt(owner.Object().Position(), &owner.Object());
}

Mana::Mana(engine::Ref<Character> manaOwner)
    : Stat(StatName::Mana, 0, 0), owner(manaOwner), maxValue(Value()), currentValue(maxValue) {
  ValueChanged.Add(this, &Mana::UpdateMaximum);
}

void Mana::UpdateMaximum(float newMaximum) {
  currentValue = Rescaled(currentValue, maxValue, newMaximum);
  maxValue = newMaximum;
  DynamicValueChanged(currentValue, maxValue);
}

void Mana::Regenerate(float amount, bool showText, bool showEffect) {
  // A full pool returns before the text and the effect, so neither appears when there is nothing
  // to fill.
  if (currentValue >= maxValue) return;
  ChangeMana(amount);
  // Without an owner the amount still changes. Only the visuals are left out, because they need a
  // position.
  if (!owner) return;
  if (showText) {
    PopupTextPooler::SpawnFloatingSpriteText(Format("+{0:F0}", amount), resourceColor,
                                             owner->Object().Position());
  }
  if (showEffect) ShowOn(*owner, CharacterFiles::Instance()->RandomManaRegenEffect());
}

void Mana::ChangeMana(float amount) {
  // Any other amount raises the event, even if clamping leaves the mana unchanged.
  if (amount == 0) return;
  currentValue = std::clamp(currentValue + amount, 0.0f, maxValue);
  DynamicValueChanged(currentValue, maxValue);
  if (amount < 0 && owner) {
    SpawnParticles(owner->Object().Position(), {0, 0, 1}, {0.8f, 0, 1});
  }
}

bool Mana::TryWaste(float amount) {
  if (!HasValue(*this, amount)) return false;
  ChangeMana(-amount);
  return true;
}

EnergyShield::EnergyShield(engine::Ref<Character> shieldOwner)
    : Stat(StatName::EnergyShield, 0, 0),
      owner(shieldOwner),
      currentValue(Value()),
      maxValue(currentValue) {
  ChangedEvent.Add(this, &EnergyShield::UpdateMaximumLater);
}

void EnergyShield::UpdateMaximumLater() {
  // Changing equipment removes modifiers and adds them again in the same frame. An update in
  // between could see a maximum of 0, and the shield would then come back full.
  WaitTillNextFrame::Add({this, &EnergyShield::UpdateMaximum});
}

void EnergyShield::UpdateMaximum() {
  // Value is read here and not when the change was reported, so the update uses the stat as it is
  // after the equipment change.
  currentValue = Rescaled(currentValue, maxValue, Value());
  maxValue = Value();
  DynamicValueChanged(currentValue, maxValue);
}

void EnergyShield::TryDecreaseDamage(float& damage) {
  // Comes before the check for an empty shield, so a hit on an empty shield also restarts the wait
  // for regeneration.
  timer = 0;
  if (currentValue == 0) return;
  // The caller's damage is reduced by what the shield absorbs: a shield of 30 against 50 damage
  // drops to 0 and leaves 20.
  float taken = std::min(currentValue, damage);
  currentValue -= taken;
  damage -= taken;
  DynamicValueChanged(currentValue, maxValue);
}

void EnergyShield::Regenerate(float amount) {
  if (currentValue >= maxValue || !owner || owner->Dead()) return;
  // A negative amount counts as 0, so this can't weaken the shield.
  currentValue = std::clamp(currentValue + std::max(amount, 0.0f), 0.0f, maxValue);
  DynamicValueChanged(currentValue, maxValue);
}

void EnergyShield::Restore() {
  currentValue = maxValue;
  DynamicValueChanged(maxValue, maxValue);
}

void EnergyShield::Update() {
  if (!owner || owner->Dead()) return;
  float delta = engine::World::Current().clock.Delta();
  timer += delta;
  // Until more than regenAfter has passed since the last hit, regenTimer stands still.
  if (timer <= regenAfter) return;
  regenTimer += delta;
  if (regenTimer <= regenEvery) return;
  // regenCoef is the fraction of the maximum per second. With a maximum of 200, a coefficient of
  // 0.05 and an interval of 0.5, each tick would add 5.
  Regenerate(maxValue * regenCoef * regenEvery);
  regenTimer = 0;
}

Regen::Regen(game::StatName name, IDynamicStat& filledPool) : Stat(name, 0, 0), pool(filledPool) {}

void Regen::Update(float delta) {
  timer += delta;
  if (timer <= tickFrequency) return;
  timer = 0;
  // Multiplying by the interval makes the stat an amount per second: a value of 3 with an interval
  // of 0.5 would add 1.5 per tick.
  pool.Regenerate(tickFrequency * Value());
}

}  // namespace game
