#pragma once

#include "game/characters/stats/StatModifier.h"
#include "game/effects/status/Effect.h"
#include "game/effects/status/EffectAsset.h"

namespace engine {
class SceneObject;
}

namespace game {

// The kinds of status effects. The table in StatusEffect.cpp says what each kind does. Where a kind
// has a strength, this is a percentage, with these exceptions:
// - Healing, HealOnce: health points
// - Bleeding, Burning, Poisoning: a factor on the caster's damage
// - ShadowCover: a factor on the damage that the character takes
// - KnockBack: the speed to the side
ENGINE_ENUM(EffectKind, int, Healing, HealingPer, HealOnce, HealOncePer, BerserkerRage,
            Invisibility, ShadowCover, ControlImmunity, Shift, ThirstForBlood, BattleFrenzy, Rage,
            Adrenaline, RushOfEnergy, Premonition, ShieldRestoration, IncreasedCritRating,
            IncreasedDeflectionRating, SpeedAura, DamageImmunity, DamageReflectionAura, Bleeding,
            Burning, Poisoning, Weakness, ColdWeakness, LightningWeakness, PhysicalWeakness,
            DefenseReducement, Electrification, Fear, KillSummoned, Stun, Freezing,
            EthernalFreezing, Frost, Numbness, Slowness, Deceleration, KnockBack, Blindness);

// An effect of one of these kinds, ready to be applied to a character:
//
//   target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 2), &caster);
//
// Before applying the effect, a caller can add what only this effect has, such as further
// behaviours, stacks or another visual.
class StatusEffect : public Effect {
 public:
  // The frequency is the number of seconds between two heals, for kinds that heal over time.
  StatusEffect(EffectKind effectKind, float duration, float effectStrength, float frequency = 1);

  EffectKind Kind() const { return kind; }
  bool SameKind(const Effect& other) const override;
  game::SingleResolution SingleResolution() const override;
  float Strength() const override { return strength; }
  bool RemoveOnDeath() const override;

 private:
  EffectKind kind;
  float strength;
};

// Whether effects of this kind depend on their strength. If so, the JSON has to set a strength.
bool NeedsStrength(EffectKind kind);
std::shared_ptr<StatusEffect> MakeEffect(EffectKind kind, float duration, float strength = 0,
                                         float frequency = 1);
// Pass this as the duration of MakeKnockBack to let the effect last as long as the upward speed
// keeps the target in the air.
constexpr float durationOfPush = -1;
// Makes an effect that pushes the target away from the centre. If the centre is null, pushes the
// target away from the caster.
std::shared_ptr<StatusEffect> MakeKnockBack(engine::Vector2 speed,
                                            engine::Ref<engine::SceneObject> center,
                                            bool ignorePartialResist = false,
                                            float duration = durationOfPush);
// Matches all effects of this kind. Use it with Effectable::RemoveEffects and HasEffect.
std::function<bool(const Effect&)> OfKind(EffectKind kind);
void EndInvisibility(Character& character);

// Changes stats for a while, and shows the given icon.
class StatChangeEffect : public Effect {
 public:
  StatChangeEffect(float duration, const std::vector<StatModifier>& modifiers,
                   engine::Ref<engine::Sprite> icon);
};

// Increases the defence for a while, in points or by a percentage.
class DefenseIncreasement : public Effect {
 public:
  DefenseIncreasement(float duration, float value, ModifierType type);
};

// The stat change that a potion brings. Callers add a tag for the kind of potion. With that tag, a
// new potion of the same kind can end the effect of the last one.
class PotionStatIncreased : public Effect {
 public:
  PotionStatIncreased(float duration, const std::vector<StatModifier>& modifiers,
                      engine::Ref<engine::Sprite> icon, engine::Ref<engine::Sprite> background);
};

class StatChangeAsset : public EffectAsset {
 public:
  std::shared_ptr<Effect> GetEffect() const override;

  static void Describe(engine::Description<StatChangeAsset>& d);

 private:
  engine::Ref<engine::Sprite> icon;
  float duration = 0;
  int stacks = 0;
  std::vector<StatModifier> statModifiers;
};

}  // namespace game
