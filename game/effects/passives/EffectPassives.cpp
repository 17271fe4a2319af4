// Passive skills that give effects when something happens to their owner.
#include "engine/content/Describe.h"
#include "game/characters/actors/Character.h"
#include "game/characters/stats/StatTexts.h"
#include "game/core/Localization.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/effects/shields/StackedShields.h"
#include "game/effects/status/EffectAsset.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Chance.h"
#include "game/foundation/FrameHelpers.h"
#include "game/foundation/Texts.h"

namespace game {
namespace {

using EffectAssets = std::vector<engine::Ref<EffectAsset>>;

ENGINE_ENUM(EventAction, int, Attack, Kill, Crit, DamageTaken, Block);
ENGINE_ENUM(Target, int, Owner, Enemy);
ENGINE_ENUM(HitValueType, int, Health, MagicShield);

bool IsActive(const std::shared_ptr<Effect>& effect) {
  return effect && effect->Initialized() && !effect->IsFinished();
}

void End(std::shared_ptr<Effect>& effect) {
  if (effect) effect->ResetDuration();
  effect = nullptr;
}

std::string WithSign(const std::string& sign, const std::string& text) {
  return sign.empty() ? text : "<sprite name=" + sign + "> " + text;
}

// The objects whose numbers a description can show: the passive skill first, then its effects.
std::vector<const engine::Authored*> With(const engine::Authored& passive,
                                          const EffectAssets& effects) {
  std::vector<const engine::Authored*> all{&passive};
  for (const auto& effect : effects) all.push_back(effect.Get());
  return all;
}

// Gives effects, with a certain chance, after an event such as a kill or a critical hit. The
// effects go to the owner or to the enemy that took part in the event.
class EffectOnAction : public PassiveKind<EffectOnAction> {
 public:
  std::string GetDescription() const override {
    std::string text = WithSign(descriptionIconCode, PassiveKind::GetDescription());
    return hasModifierColor ? ColorString(text, NormalModColor) : text;
  }

  static void Describe(engine::Description<EffectOnAction>& d) {
    d.Field("descriptionIconCode", &EffectOnAction::descriptionIconCode)
        .Field("hasModifierColor", &EffectOnAction::hasModifierColor)
        .Field("action", &EffectOnAction::action)
        .Field("target", &EffectOnAction::target)
        .Field("chancePer", &EffectOnAction::chancePer)
        .Field("cooldownDuration", &EffectOnAction::cooldownDuration)
        .Needed("effectBases", &EffectOnAction::effectBases);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    return With(*this, effectBases);
  }

  void OnInitialize() override {
    if (action == EventAction::Kill) {
      Owner().AddKillHandler({this, &EffectOnAction::OnKill});
    } else if (action == EventAction::Attack || action == EventAction::Crit) {
      Listen(Owner().AttackedSomeoneEvent, &EffectOnAction::OnHitDealt);
    } else {
      Listen(Owner().Stats().health.DamageTakenEvent, &EffectOnAction::OnHitTaken);
    }
  }
  void OnTerminate() override { Owner().RemoveKillHandler({this, &EffectOnAction::OnKill}); }

 private:
  void OnKill(Character& victim) { Handle(&victim); }
  void OnHitDealt(const HitResult& hit) {
    if (action == EventAction::Attack || hit.crited) Handle(hit.target.Get());
  }
  void OnHitTaken(const HitResult& hit) {
    if (action == EventAction::DamageTaken || hit.blocked) Handle(hit.attacker.Get());
  }
  void Handle(Character* enemy) {
    if (!cooldown.IsOver(*this) || !Chance(chancePer)) return;
    Character* receiver = target == Target::Enemy ? enemy : &Owner();
    if (!receiver) return;
    cooldown.Start(*this, cooldownDuration);
    for (const auto& effect : effectBases) Give(*receiver, effect->GetEffect());
  }

  std::string descriptionIconCode;
  bool hasModifierColor = false;
  EventAction action = EventAction::Attack;
  Target target = Target::Owner;
  float chancePer = 0;
  float cooldownDuration = 0;
  EffectAssets effectBases;
  PassiveCooldown cooldown;
};
ENGINE_CLASS(EffectOnAction);

// When the owner is hurt, gives it an effect with a small chance. The chance is rolled at most once
// in checkCooldown seconds. After the owner has received the effect, the chance isn't rolled for
// applyCooldown seconds.
class EffectOnDamageTaken : public PassiveKind<EffectOnDamageTaken> {
 public:
  static void Describe(engine::Description<EffectOnDamageTaken>& d) {
    d.Field("checkCooldown", &EffectOnDamageTaken::checkCooldown)
        .Field("applyChance", &EffectOnDamageTaken::applyChance)
        .Field("applyCooldown", &EffectOnDamageTaken::applyCooldown)
        .Field("stackable", &EffectOnDamageTaken::stackable)
        .Needed("effectBase", &EffectOnDamageTaken::effectBase);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    return With(*this, {effectBase});
  }

  void OnInitialize() override {
    Listen(Owner().Stats().health.DamageTakenEvent, &EffectOnDamageTaken::OnHit);
  }

 private:
  void OnHit(const HitResult&) {
    if (!untilApply.IsOver(*this) || !untilCheck.IsOver(*this)) return;
    untilCheck.Start(*this, checkCooldown);
    if (!Chance(applyChance)) return;
    auto effect = effectBase->GetEffect();
    auto isSame = [&](const Effect& other) { return effect->SameKind(other); };
    if (!stackable && Owner().Effectable().HasEffect(isSame)) return;
    Give(Owner(), effect);
    untilApply.Start(*this, applyCooldown);
  }

  float checkCooldown = 1;
  float applyChance = 5;
  float applyCooldown = 10;
  bool stackable = true;
  engine::Ref<EffectAsset> effectBase;
  PassiveCooldown untilCheck;
  PassiveCooldown untilApply;
};
ENGINE_CLASS(EffectOnDamageTaken);

// Gives the owner effects when a hit leaves it with little health, or with little of its energy
// shield.
class EffectOnLowHitValue : public PassiveKind<EffectOnLowHitValue> {
 public:
  static void Describe(engine::Description<EffectOnLowHitValue>& d) {
    d.Field("hitValueType", &EffectOnLowHitValue::hitValueType)
        .Field("perThreshold", &EffectOnLowHitValue::perThreshold)
        .Field("cooldownDuration", &EffectOnLowHitValue::cooldownDuration)
        .Needed("effectBases", &EffectOnLowHitValue::effectBases);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    return With(*this, effectBases);
  }

  void OnInitialize() override {
    Listen(Owner().Stats().health.DamageTakenEvent, &EffectOnLowHitValue::OnHit);
  }

 private:
  void OnHit(const HitResult&) {
    Health& health = Owner().Stats().health;
    // Ignore a deadly hit. Otherwise the cooldown would already run when the owner is resurrected.
    if (health.Dead()) return;
    const IDynamicStat& pool = hitValueType == HitValueType::Health
                                   ? static_cast<const IDynamicStat&>(health)
                                   : health.Shield();
    // Characters without an energy shield have a maximum of 0. Their shield doesn't count as low.
    const bool low = pool.MaxValue() > 0 && GetCurrentPer(pool) < perThreshold;
    if (!low || !cooldown.IsOver(*this)) return;
    cooldown.Start(*this, cooldownDuration);
    for (const auto& effect : effectBases) Give(Owner(), effect->GetEffect());
  }

  HitValueType hitValueType = HitValueType::Health;
  float perThreshold = 40;
  float cooldownDuration = 10;
  EffectAssets effectBases;
  PassiveCooldown cooldown;
};
ENGINE_CLASS(EffectOnLowHitValue);

// Gives the owner an effect for as long as its health is low. The health is checked at intervals.
class EffectOnLowHealthPassive : public PassiveKind<EffectOnLowHealthPassive> {
 public:
  std::string GetDescription() const override {
    return ColorString(WithSign(descriptionIconCode, PassiveKind::GetDescription()),
                       NormalModColor);
  }

  static void Describe(engine::Description<EffectOnLowHealthPassive>& d) {
    d.Field("descriptionIconCode", &EffectOnLowHealthPassive::descriptionIconCode)
        .Field("threshold", &EffectOnLowHealthPassive::threshold)
        .Needed("effectAsset", &EffectOnLowHealthPassive::effectAsset)
        .Field("checkEvery", &EffectOnLowHealthPassive::checkEvery);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    return With(*this, {effectAsset});
  }

  void OnInitialize() override {}
  void OnTerminate() override { End(cachedEffect); }
  void OnUpdate(float deltaTime) override {
    timer -= deltaTime;
    if (timer > 0) return;
    timer = checkEvery;
    Check();
  }

 private:
  void Check() {
    if (GetCurrentPer(Owner().Stats().health) >= threshold) return End(cachedEffect);
    if (cachedEffect) return;
    cachedEffect = effectAsset->GetEffect();
    cachedEffect->SetDurationType(DurationType::Manual);
    Give(Owner(), cachedEffect);
  }

  std::string descriptionIconCode;
  float threshold = 0;  // in percent of the maximum health
  engine::Ref<EffectAsset> effectAsset;
  float checkEvery = 1;
  float timer = 0;
  std::shared_ptr<Effect> cachedEffect;
};
ENGINE_CLASS(EffectOnLowHealthPassive);

// Base of passive skills that give their owner the same effect repeatedly. If the effect is still
// active, it gains a stack.
class GrowingEffectPassive : public PassiveSkill {
 protected:
  template <class Make>
  void Grow(std::shared_ptr<Effect>& cachedEffect, Make make) {
    if (IsActive(cachedEffect)) {
      cachedEffect->TryAddStack();
    } else {
      cachedEffect = make();
      Give(Owner(), cachedEffect);
    }
  }
};

// With a certain chance, a hit of the owner gives the owner an effect, or another stack of the
// effect.
class ApplyEffectOnAttackPassive
    : public PassiveKind<ApplyEffectOnAttackPassive, GrowingEffectPassive> {
 public:
  static void Describe(engine::Description<ApplyEffectOnAttackPassive>& d) {
    d.Field("chance", &ApplyEffectOnAttackPassive::chance)
        .Needed("effectAsset", &ApplyEffectOnAttackPassive::effectAsset);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    return With(*this, {effectAsset});
  }

  void OnInitialize() override {
    Listen(Owner().AttackedSomeoneEvent, &ApplyEffectOnAttackPassive::OnHit);
  }

 private:
  void OnHit(const HitResult&) {
    if (Chance(chance)) Grow(cachedEffect, [this] { return effectAsset->GetEffect(); });
  }

  float chance = 0;
  engine::Ref<EffectAsset> effectAsset;
  std::shared_ptr<Effect> cachedEffect;
};
ENGINE_CLASS(ApplyEffectOnAttackPassive);

// Each critical hit of the owner gives the owner an effect, or another stack of the effect.
class FerocityRunePassive : public PassiveKind<FerocityRunePassive, GrowingEffectPassive> {
 public:
  static void Describe(engine::Description<FerocityRunePassive>& d) {
    d.Needed("effectAsset", &FerocityRunePassive::effectAsset);
  }

 protected:
  std::vector<const engine::Authored*> HoldersOfNumbers() const override {
    return With(*this, {effectAsset});
  }

  void OnInitialize() override {
    Listen(Owner().AttackedSomeoneEvent, &FerocityRunePassive::OnHit);
  }

 private:
  void OnHit(const HitResult& hit) {
    if (hit.crited) Grow(cachedEffect, [this] { return effectAsset->GetEffect(); });
  }

  engine::Ref<EffectAsset> effectAsset;
  std::shared_ptr<Effect> cachedEffect;
};
ENGINE_CLASS(FerocityRunePassive);

// Each critical hit makes further critical hits more likely for a while, and each blocked hit makes
// further blocks more likely.
class Adaptation : public PassiveKind<Adaptation, GrowingEffectPassive> {
 public:
  static void Describe(engine::Description<Adaptation>&) {}

 protected:
  void OnInitialize() override {
    Listen(Owner().AttackedSomeoneEvent, &Adaptation::OnHitDealt);
    Listen(Owner().Stats().health.DamageTakenEvent, &Adaptation::OnHitTaken);
  }

 private:
  void OnHitDealt(const HitResult& hit) {
    if (hit.crited) Adapt(cachedCritEffect, EffectKind::IncreasedCritRating);
  }
  void OnHitTaken(const HitResult& hit) {
    if (hit.blocked) Adapt(cachedBlockEffect, EffectKind::IncreasedDeflectionRating);
  }
  void Adapt(std::shared_ptr<Effect>& effect, EffectKind kind) {
    constexpr float duration = 5;
    constexpr float percent = 4;  // for each stack
    constexpr int stacks = 5;
    Grow(effect, [kind] {
      auto made = MakeEffect(kind, duration, percent);
      made->SetStackable(stacks);
      return made;
    });
  }

  std::shared_ptr<Effect> cachedCritEffect;
  std::shared_ptr<Effect> cachedBlockEffect;
};
ENGINE_CLASS(Adaptation);

// Makes the owner stronger and faster for a while when a hit leaves it with little health.
class Adrenaline : public PassiveKind<Adrenaline> {
 public:
  static void Describe(engine::Description<Adrenaline>& d) {
    d.Field("HealthPerThreshold", &Adrenaline::HealthPerThreshold)
        .Field("CooldownDuration", &Adrenaline::CooldownDuration);
  }

 protected:
  void OnInitialize() override {
    Listen(Owner().Stats().health.DamageTakenEvent, &Adrenaline::OnHit);
  }

 private:
  void OnHit(const HitResult&) {
    constexpr float duration = 5;
    // Ignore a deadly hit. Otherwise the cooldown would already run when the owner is resurrected.
    if (Owner().Dead() || !cooldown.IsOver(*this)) return;
    if (GetCurrentPer(Owner().Stats().health) >= HealthPerThreshold) return;
    cooldown.Start(*this, CooldownDuration);
    Give(Owner(), MakeEffect(EffectKind::Adrenaline, duration));
  }

  float HealthPerThreshold = 50;
  float CooldownDuration = 10;
  PassiveCooldown cooldown;
};
ENGINE_CLASS(Adrenaline);

// Makes the owner immune to further control effects for a moment when it is stunned or frozen.
class ControlResistanceAfterStun : public PassiveKind<ControlResistanceAfterStun> {
 public:
  static void Describe(engine::Description<ControlResistanceAfterStun>&) {}

 protected:
  void OnInitialize() override {
    Listen(Owner().Effectable().EffectAddedEvent, &ControlResistanceAfterStun::OnEffect);
  }

 private:
  void OnEffect(Effect& effect) {
    constexpr float delay = 0.1f;
    constexpr float duration = 2;
    if (!OfKind(EffectKind::Stun)(effect) && !OfKind(EffectKind::Freezing)(effect)) return;
    WaitForIndependent(delay, [self = engine::Ref(this), target = engine::Ref(&Owner())] {
      if (!self || !self->Running() || !target || target != &self->Owner()) return;
      self->Give(*target, MakeEffect(EffectKind::ControlImmunity, duration));
    });
  }
};
ENGINE_CLASS(ControlResistanceAfterStun);

// Gives the owner an ice shield with the first hit that it takes. The shield then grows with
// further hits and melts by itself.
class IceShieldRunePassive : public PassiveKind<IceShieldRunePassive> {
 public:
  std::string GetDescription() const override { return effectAsset->GetDescription(); }

  static void Describe(engine::Description<IceShieldRunePassive>& d) {
    d.Needed("effectAsset", &IceShieldRunePassive::effectAsset);
  }

 protected:
  void OnInitialize() override {
    cachedEffect = effectAsset->GetEffect();
    Listen(Owner().Stats().health.DamageTakenEvent, &IceShieldRunePassive::OnHit);
  }
  void OnTerminate() override { End(cachedEffect); }

 private:
  void OnHit(const HitResult&) {
    if (cachedEffect && !cachedEffect->Initialized()) Give(Owner(), cachedEffect);
  }

  engine::Ref<IceShieldEffectAsset> effectAsset;
  std::shared_ptr<Effect> cachedEffect;
};
ENGINE_CLASS(IceShieldRunePassive);

// Gives the owner a shield that gains a stack at intervals. Hits take the stacks away.
class MagicProtectionPassive : public PassiveKind<MagicProtectionPassive> {
 public:
  std::string GetDescription() const override { return effectAsset->GetDescription(); }

  static void Describe(engine::Description<MagicProtectionPassive>& d) {
    d.Needed("effectAsset", &MagicProtectionPassive::effectAsset)
        .Field("addEffectEvery", &MagicProtectionPassive::addEffectEvery)
        .Field("maxEffectStacks", &MagicProtectionPassive::maxEffectStacks);
  }

 protected:
  void OnInitialize() override { cachedEffect = effectAsset->GetEffect(); }
  void OnTerminate() override { End(cachedEffect); }
  void OnUpdate(float deltaTime) override {
    // The number of stacks only counts while the effect is active: an effect that has ended keeps
    // its last number.
    bool active = cachedEffect->Initialized();
    if (active && cachedEffect->CurrentStacks() >= maxEffectStacks) return;
    timer += deltaTime;
    if (timer <= addEffectEvery) return;
    timer = 0;
    if (active) {
      cachedEffect->TryAddStack();
    } else {
      Give(Owner(), cachedEffect);
    }
  }

 private:
  engine::Ref<MagicProtectionAsset> effectAsset;
  float addEffectEvery = 5;
  int maxEffectStacks = 5;
  float timer = 0;
  std::shared_ptr<Effect> cachedEffect;
};
ENGINE_CLASS(MagicProtectionPassive);

}  // namespace
}  // namespace game
