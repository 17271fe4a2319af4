// Behaviours that many kinds of effects share. KindBehaviours.h has those of a few kinds.
#pragma once

#include <memory>
#include <vector>

#include "engine/object/Ref.h"
#include "game/characters/Side.h"
#include "game/characters/damage/DamageType.h"
#include "game/characters/stats/StatModifier.h"
#include "game/effects/status/EffectBehaviour.h"

namespace game {

class PassiveSkill;
class PassiveSkillAsset;
class Stats;

// Deals damage over time: with each tick, a multiple of the caster's damage. This goes on when the
// caster is dead or destroyed. An effect that never had a caster deals no damage.
class Dot : public EffectBehaviour {
 public:
  Dot(float frequency, float damageMultiplier, DamageType type)
      : tickFrequency(frequency), multiplier(damageMultiplier), damageType(type) {}

  void Initialize(Character& target, Character* caster) override;
  void Update(Character& target, Character* caster, float delta, int currentStacks) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  float tickFrequency;
  float multiplier;
  DamageType damageType;
  float timer = 0;
  std::shared_ptr<const Stats> casterStats;
  Side casterSide = Side::None;
};

// Heals, or restores the energy shield, again and again while the effect lasts.
class HealOverTime : public EffectBehaviour {
 public:
  // What an amount means: health points, a percentage of the maximum health, or a percentage of the
  // maximum energy shield.
  enum class Kind { Health, HealthPer, ShieldPer };

  HealOverTime(Kind what, float frequency, float amount);

  void Update(Character& target, Character* caster, float delta, int currentStacks) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  Kind kind;
  float tickFrequency;
  float heal;
  float timer;
};

// Changes stats while the effect lasts. If it is stackable, each further stack of the effect adds
// the same change once more.
class StatChange : public EffectBehaviour {
 public:
  StatChange(std::vector<StatModifier> modifiers, bool isStackable)
      : statModifiers(std::move(modifiers)), stackable(isStackable) {}
  StatChange(StatName name, float value, ModifierType type, bool isStackable)
      : StatChange({StatModifier(name, value, type)}, isStackable) {}

  void Initialize(Character& target, Character* caster) override;
  void AddStack(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  void Add(Character& target);

  std::vector<StatModifier> statModifiers;
  std::vector<StatModifier> addedModifiers;
  bool stackable;
};

// Gives the target a passive skill while the effect lasts.
class PassiveSkillChange : public EffectBehaviour {
 public:
  explicit PassiveSkillChange(engine::Ref<PassiveSkillAsset> asset) : passiveSkillAsset(asset) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  engine::Ref<PassiveSkillAsset> passiveSkillAsset;
  std::shared_ptr<PassiveSkill> passiveSkill;
};

// Ends all control effects on the target, such as stuns, when the effect begins.
class RemoveControlEffects : public EffectBehaviour {
 public:
  void Initialize(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;
};

// Multiplies the damage of every hit that the target takes. With 0 the target is invulnerable.
class DamageTakenChange : public EffectBehaviour, public engine::Tracked {
 public:
  explicit DamageTakenChange(float damageMultiplier) : multiplier(damageMultiplier) {}

  void Initialize(Character& target, Character* caster) override;
  void Terminate(Character& target, Character* caster) override;
  bool SameAs(const EffectBehaviour& other) const override;

 private:
  void Change(Character* attacker, float& damage);

  float multiplier;
};

}  // namespace game
