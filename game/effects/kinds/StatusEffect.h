#pragma once

#include "game/characters/stats/StatModifier.h"
#include "game/effects/status/Effect.h"
#include "game/effects/status/EffectAsset.h"

namespace engine {
class SceneObject;
}

namespace game {

// What the game's effects are; StatusEffect.cpp says what each does. Where the strength is a share,
// it is in per cent; that of bleeding, burning and poisoning multiplies the caster's damage, that
// of a knock-back is the speed to the side.
ENGINE_ENUM(EffectKind, int, Healing, HealingPer, HealOnce, HealOncePer, BerserkerRage,
            Invisibility, ShadowCover, ControlImmunity, Shift, ThirstForBlood, BattleFrenzy, Rage,
            Adrenaline, RushOfEnergy, Premonition, ShieldRestoration, IncreasedCritRating,
            IncreasedDeflectionRating, SpeedAura, DamageImmunity, DamageReflectionAura, Bleeding,
            Burning, Poisoning, Weakness, ColdWeakness, LightningWeakness, PhysicalWeakness,
            DefenseReducement, Electrification, Fear, KillSummoned, Stun, Freezing,
            EthernalFreezing, Frost, Numbness, Slowness, Deceleration, KnockBack, Blindness);

// An effect of one of these kinds, ready to be applied:
//
//   target.Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, 2), &caster);
//
// What only single ones have can be added before that: extra behaviours, stacks, another visual.
class StatusEffect : public Effect {
 public:
  // The frequency is that of healing: the seconds between two heals.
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

// Whether the kind does nothing, or less than it should, without a strength.
bool NeedsStrength(EffectKind kind);
std::shared_ptr<StatusEffect> MakeEffect(EffectKind kind, float duration, float strength = 0,
                                         float frequency = 1);
// Pushes away from the centre, or from the caster without one. The speed upwards also says how long
// that lasts, unless a duration is given.
constexpr float durationOfPush = -1;
std::shared_ptr<StatusEffect> MakeKnockBack(engine::Vector2 speed,
                                            engine::Ref<engine::SceneObject> center,
                                            bool ignorePartialResist = false,
                                            float duration = durationOfPush);
// For Effectable's RemoveEffects and HasEffect.
std::function<bool(const Effect&)> OfKind(EffectKind kind);

// Other stats for a while, with an icon of its own.
class StatChangeEffect : public Effect {
 public:
  StatChangeEffect(float duration, const std::vector<StatModifier>& modifiers,
                   engine::Ref<engine::Sprite> icon);
};

// More defence, in points or as a share of what is there.
class DefenseIncreasement : public Effect {
 public:
  DefenseIncreasement(float duration, float value, ModifierType type);
};

// Other stats from a potion. Text tags say which kind it is, by which a new one takes the place of
// the last.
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
