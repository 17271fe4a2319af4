// Skills that consist of one explosion, around the caster or in front.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/status/Effectable.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/BlastSkill.h"

namespace game {
namespace {

// A gust of cold wind that freezes all enemies in front.
class FreezingWind : public BlastSkill {
 public:
  FreezingWind() {
    damageMultip = 3;
    baseManaCost = 25;
    attackType = AttackType::Spell;
    damageType = DamageType::Cold;
  }
  std::string GetDescription() const override {
    return GetDamageLines() + GetDurationString("FreezingDuration", freezingDuration) + "\n" +
           GetDefaultDescription();
  }

  static void Describe(engine::Description<FreezingWind>& d) {
    d.Base<BlastSkill>().Field("freezingDuration", &FreezingWind::freezingDuration);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "FreezingDuration", freezingDuration, Share(15)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "FreezingDuration", freezingDuration, Share(20)},
            {6, "Cooldown", cooldownDuration, Share(-30)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Freezing, freezingDuration}, {EffectKind::Frost, 8}};
  }
  engine::Vector2 BlastScale() const override { return Dir(); }

 private:
  CachedFloat freezingDuration = 3;
};
ENGINE_CLASS(FreezingWind);

// A strike in front of the caster. If the caster is invisible, the strike is stronger and always
// critical, and the invisibility ends.
class ShadowSlash : public BlastSkill {
 public:
  ShadowSlash() { damageMultip = 12; }

  static void Describe(engine::Description<ShadowSlash>& d) { d.Base<BlastSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Damage", damageMultip, Share(12.5f)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "Damage", damageMultip, Share(17.5f)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, 1.5f}, EffectSpec{EffectKind::DefenseReducement, 10, 10, 3}.From(6)};
  }
  engine::Vector2 BlastScale() const override { return Dir(); }

  // Raise the critical rate here, so that it stays raised until the end of the cast. In OnAction it
  // would end with the action, before the explosion hits.
  void OnBeforeCast() override {
    constexpr float certain = 100'000'000;
    if (!CastInvisible()) return;
    OverrideBody().Modifiers({{StatName::CriticalRate, certain, ModifierType::Flat}});
  }
  void OnAction() override { Blast(CastInvisible() ? 1.35f : 1); }
  void OnAfterCast() override {
    if (CastInvisible()) EndInvisibility(Owner());
  }
};
ENGINE_CLASS(ShadowSlash);

// An explosion of fire in front of the caster, who stands still meanwhile.
class FireStrike : public BlastSkill {
 public:
  FireStrike() {
    damageMultip = 4;
    damageType = DamageType::Fire;
    givenRage = 20;
  }

  static void Describe(engine::Description<FireStrike>& d) { d.Base<BlastSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "StunDuration", stunDuration, Plus(1, "sec")},
            {4, "Damage", damageMultip, Share(15)},
            {5, "Cooldown", cooldownDuration, Times(0.7f)}};
  }
  EffectSpecs Effects() const override {
    return {KnockBackFrom(&Object(), {100, 100}),
            {EffectKind::Stun, stunDuration},
            EffectSpec{EffectKind::Burning, 10, 0.5f, 1}.From(6)};
  }
  engine::Vector2 BlastScale() const override { return Dir(); }
  void OnBeforeCast() override {
    OverrideBody().Movement().Facing();
    Walk().SetVelocity({});
  }

 private:
  CachedFloat stunDuration = 1;
};
ENGINE_CLASS(FireStrike);

// Stuns all enemies around the caster.
class ParalyzingWaveSkill : public BlastSkill {
 public:
  ParalyzingWaveSkill() {
    damageMultip = 4;
    baseManaCost = 20;
    attackType = AttackType::Spell;
    damageType = DamageType::Psychic;
  }
  std::string GetDescription() const override {
    return GetDamageLines() + GetDurationString("StunDuration", stunTime) + "\n" +
           GetDefaultDescription();
  }

  static void Describe(engine::Description<ParalyzingWaveSkill>& d) {
    d.Base<BlastSkill>().Field("stunTime", &ParalyzingWaveSkill::stunTime);
  }

 protected:
  RankProgression Ranks() override {
    RankProgression steps;
    for (auto [rank, percent] : {std::pair{2, 10.0f}, {3, 10.0f}, {4, 10.0f}, {5, 15.0f}}) {
      steps.push_back({rank, "Damage", damageMultip, Share(percent)});
      steps.push_back({rank, "StunDuration", stunTime, Share(percent)});
    }
    return steps;
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Electrification, 5},
            {EffectKind::Numbness, 5},
            {EffectKind::Stun, stunTime},
            EffectSpec{EffectKind::LightningWeakness, 5, 20}.From(6)};
  }

 private:
  CachedFloat stunTime = 3;
};
ENGINE_CLASS(ParalyzingWaveSkill);

// A bubble of water that bursts around the caster and pushes enemies away. From rank 5 on it
// protects the caster, from rank 6 on it also heals.
class WaterPush : public BlastSkill {
 public:
  WaterPush() {
    damageMultip = 2;
    baseManaCost = 20;
    attackType = AttackType::Spell;
  }

  static void Describe(engine::Description<WaterPush>& d) { d.Base<BlastSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "PushPower", push, Share(25)},
            {4, "BlastSize", size, Share(25)},
            {5, "Defense", defense, Plus(50, "%")},
            {6, "Healing", healing, Plus(10, "%")}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, 1},
            KnockBackFrom(&Object(), engine::Vector2{100, 150} * float(push))};
  }
  engine::Vector2 BlastScale() const override { return {size, size}; }
  void OnAction() override {
    Blast();
    if (defense > 0) {
      Owner().Effectable().TryApplyEffect(
          std::make_shared<DefenseIncreasement>(3.0f, defense, ModifierType::Percent));
    }
    auto& health = Owner().Stats().health;
    if (healing > 0) health.Regenerate(health.GetHealthPer(healing), true, true);
  }

 private:
  CachedFloat push = 1;
  CachedFloat size = 1;
  CachedFloat defense = 0;  // bonus in percent, for 3 seconds
  CachedFloat healing = 0;  // percent of the maximum health
};
ENGINE_CLASS(WaterPush);

}  // namespace
}  // namespace game
