/*
 * Two effects that reduce the damage their target takes, by an amount that depends on their
 * stacks. Both change the damage in AdditionalDamageDecrease and react to the hit in
 * DamageTakenEvent. They work in opposite directions: a hit adds a stack to the ice shield, which
 * melts when hits stay away, but takes a stack from the magic protection. The assets hold the
 * settings, create the effects and write their descriptions.
 */
#include "game/effects/shields/StackedShields.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/EffectsPoints.h"
#include "game/core/Localization.h"
#include "game/effects/visuals/WorldEffect.h"
#include "game/foundation/Texts.h"

namespace game {

ENGINE_CLASS(IceShieldWorldEffect);
ENGINE_CLASS(IceShieldEffectAsset);
ENGINE_CLASS(MagicProtectionAsset);

namespace {

// Seconds without a hit until an ice shield loses a stack.
constexpr float meltingTime = 5;

// Returns a text such as "5/10/15%".
std::string JoinPercents(const std::vector<float>& percents) {
  std::string text;
  for (float percent : percents) text += (text.empty() ? "" : "/") + Format("{0}", percent);
  return text + "%";
}

}  // namespace

void IceShieldWorldEffect::Describe(engine::Description<IceShieldWorldEffect>& d) {
  d.Field("visualStacks", &IceShieldWorldEffect::visualStacks);
}

// Counts down while going through the objects. With a count of 2 and four objects, the first two
// are shown and the others hidden. A count of 0 hides all, and a count above the number of objects
// shows all.
void IceShieldWorldEffect::ShowStacks(int count) {
  for (const auto& stack : visualStacks) stack->SetActive(count-- > 0);
}

void IceShieldEffectAsset::Describe(engine::Description<IceShieldEffectAsset>& d) {
  d.Field("icon", &IceShieldEffectAsset::icon)
      .Field("worldEffectTemplate", &IceShieldEffectAsset::worldEffectTemplate)
      .Field("stackResistPer", &IceShieldEffectAsset::stackResistPer)
      .Field("shownStackResistPer", &IceShieldEffectAsset::shownStackResistPer)
      .Field("maxStacks", &IceShieldEffectAsset::maxStacks);
}

std::shared_ptr<Effect> IceShieldEffectAsset::GetEffect() const {
  return std::make_shared<IceShield>(*this);
}

// Lists the total for each number of stacks: 5 per stack and 3 stacks give "5/10/15%". The numbers
// come from shownStackResistPer, while Reduce calculates with stackResistPer, so changing one
// doesn't change the other.
std::string IceShieldEffectAsset::GetDescription() const {
  std::vector<float> percents;
  for (int stacks = 1; stacks <= maxStacks; ++stacks) {
    percents.push_back(shownStackResistPer * static_cast<float>(stacks));
  }
  return Format(Localize("ice_shield_rune_passiveDescription"), JoinPercents(percents));
}

IceShield::IceShield(const IceShieldEffectAsset& shieldAsset) : asset(&shieldAsset) {
  SetDuration(1).SetDurationType(game::DurationType::Manual);
  SetStackable(shieldAsset.maxStacks).SetIcon(shieldAsset.icon);
}

// The handlers for damage are added before the template is checked, so a shield without a world
// effect still protects. Death and resurrection matter only for the visible ice.
void IceShield::OnInitialize(Character& target, Character*) {
  timer = 0;
  target.Stats().health.AdditionalDamageDecrease.Add(this, &IceShield::Reduce);
  target.Stats().health.DamageTakenEvent.Add(this, &IceShield::OnHit);
  if (!asset->worldEffectTemplate) return;
  engine::SceneObject& center = target.GetEffectSpawnPoint(EffectPointType::Center);
  worldEffect = &asset->worldEffectTemplate.CreateAt(center.Position(), &center);
  target.Stats().health.DeathEvent.Add(this, &IceShield::ShowStacks);
  target.Stats().health.RessurectEvent.Add(this, &IceShield::ShowStacks);
  ShowStacks();
}

void IceShield::OnTerminate(Character& target, Character*) {
  target.Stats().health.AdditionalDamageDecrease.Remove(this, &IceShield::Reduce);
  target.Stats().health.DamageTakenEvent.Remove(this, &IceShield::OnHit);
  target.Stats().health.DeathEvent.Remove(this, &IceShield::ShowStacks);
  target.Stats().health.RessurectEvent.Remove(this, &IceShield::ShowStacks);
  if (worldEffect) worldEffect->Object().Destroy();
  // ShowStacks tests this pointer, so it must not keep pointing to the destroyed object.
  worldEffect = nullptr;
}

// The stacks add up before they are applied. With 5 percent per stack and 3 stacks, the factor is
// 0.85, and 100 damage becomes 85. The sum must not exceed 100 percent, or the damage would become
// negative.
void IceShield::Reduce(Character*, float& damage) {
  damage *= 1 - asset->stackResistPer * static_cast<float>(CurrentStacks()) / 100;
}

// The timer restarts even if the shield already has all its stacks, so steady hits keep it from
// melting.
void IceShield::OnHit(const HitResult&) {
  timer = 0;
  TryAddStack();
}

// Removes at most one stack per call, and the timer starts again from 0 each time. Without hits, 3
// stacks therefore last about 15 seconds. The timer stands still while there are no stacks.
void IceShield::OnUpdate(float delta) {
  if (CurrentStacks() <= 0) return;
  timer += delta;
  if (timer < meltingTime) return;
  timer = 0;
  TryRemoveStack();
}

void IceShield::ShowStacks() {
  // Hide the ice while the owner is dead. The shield itself stays, since the owner may be
  // resurrected.
  if (worldEffect) worldEffect->ShowStacks(Target()->Dead() ? 0 : CurrentStacks());
}

void MagicProtectionAsset::Describe(engine::Description<MagicProtectionAsset>& d) {
  d.Field("icon", &MagicProtectionAsset::icon)
      .Field("worldEffectTemplate", &MagicProtectionAsset::worldEffectTemplate)
      .Field("damageReductionStacks", &MagicProtectionAsset::damageReductionStacks);
}

std::shared_ptr<Effect> MagicProtectionAsset::GetEffect() const {
  return std::make_shared<MagicProtectionEffect>(*this);
}

std::string MagicProtectionAsset::GetDescription() const {
  std::vector<float> percents;
  // These values are shares, not percents as in the ice shield: 0.1 is shown as 10.
  for (float share : damageReductionStacks) percents.push_back(share * 100);
  return Format(Localize("magic_protection_rune_passiveDescription"), JoinPercents(percents));
}

MagicProtectionEffect::MagicProtectionEffect(const MagicProtectionAsset& asset)
    : damageReductionStacks(asset.damageReductionStacks) {
  SetDuration(1).SetDurationType(game::DurationType::Manual);
  // The list has one entry for each possible number of stacks, so its length is also the limit.
  // This keeps the index in Reduce within the list.
  SetStackable(static_cast<int>(damageReductionStacks.size())).SetIcon(asset.icon);
  SetVisualEffectTemplate(asset.worldEffectTemplate);
}

void MagicProtectionEffect::OnInitialize(Character& target, Character*) {
  target.Stats().health.AdditionalDamageDecrease.Add(this, &MagicProtectionEffect::Reduce);
  target.Stats().health.DamageTakenEvent.Add(this, &MagicProtectionEffect::OnHit);
}

void MagicProtectionEffect::OnTerminate(Character& target, Character*) {
  target.Stats().health.AdditionalDamageDecrease.Remove(this, &MagicProtectionEffect::Reduce);
  target.Stats().health.DamageTakenEvent.Remove(this, &MagicProtectionEffect::OnHit);
}

// Each entry is the whole reduction for that number of stacks, not an addition to the one before.
// With 0.1, 0.2 and 0.3 and 2 stacks, 100 damage becomes 80. Without stacks, the index would be
// -1, which the cast would turn into a huge number.
void MagicProtectionEffect::Reduce(Character*, float& damage) {
  if (CurrentStacks() <= 0) return;
  damage *= 1 - damageReductionStacks[static_cast<std::size_t>(CurrentStacks() - 1)];
}

// After a hit with 2 stacks, the next one is reduced by the first entry, and the one after that
// not at all, unless new stacks are added.
void MagicProtectionEffect::OnHit(const HitResult&) { TryRemoveStack(); }

}  // namespace game
