// Skills that leave a cloud behind, which hurts enemies again and again.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/skills/bases/CloudSkill.h"

namespace game {
namespace {

// Cold air that makes enemies more vulnerable to cold. From rank 5 on it sometimes freezes them.
class WintersBreathSkill : public CloudSkill {
 public:
  // hitFrequency is set here and not in the other two clouds of this file, which keep the value of
  // CloudSkill.
  WintersBreathSkill() {
    damageMultip = 0.75f;
    baseManaCost = 50;
    attackType = AttackType::Spell;
    damageType = DamageType::Cold;
    hitFrequency = 1;
  }

  static void Describe(engine::Description<WintersBreathSkill>& d) {
    d.Base<CloudSkill>().Field("debuffPer", &WintersBreathSkill::debuffPer);
  }

 protected:
  RankProgression Ranks() override {
    // With the default of 20, debuffPer becomes 25 at rank 3 and 35 at rank 6. Rank 5 has no row,
    // because what it adds is the freezing in Effects.
    return {{2, "Duration", duration, Share(20)},
            {3, "Weakening", debuffPer, Plus(5, "%")},
            {4, "Duration", duration, Share(40)},
            {6, "Weakening", debuffPer, Plus(10, "%")}};
  }
  EffectSpecs Effects() const override {
    // The last number of the freezing row is its chance in percent. The cold weakness takes its
    // strength from debuffPer, so the ranks that raise debuffPer change this row too.
    return {{EffectKind::ColdWeakness, 3, debuffPer, 1},
            {EffectKind::Frost, 3},
            EffectSpec{EffectKind::Freezing, 3, 0, 0, 10}.From(5)};
  }

 private:
  CachedFloat debuffPer = 20;
};
ENGINE_CLASS(WintersBreathSkill);

// A cloud of poison that slows enemies. Ranks 5 and 6 raise no number, but each adds an effect.
class ToxicCloudSkill : public CloudSkill {
 public:
  ToxicCloudSkill() {
    damageMultip = 0.75f;
    baseManaCost = 50;
    attackType = AttackType::Range;
    damageType = DamageType::Poison;
  }

  static void Describe(engine::Description<ToxicCloudSkill>& d) { d.Base<CloudSkill>(); }

 protected:
  RankProgression Ranks() override {
    // Both steps add seconds to the duration, so from rank 4 on it is 3 seconds longer than at
    // rank 1.
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Duration", duration, Plus(1, "sec")},
            {4, "Duration", duration, Plus(2, "sec")}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Slowness, 1, 50, 1},
            EffectSpec{EffectKind::Deceleration, 1, 35, 1}.From(5),
            EffectSpec{EffectKind::Weakness, 1, 35, 1}.From(6)};
  }
};
ENGINE_CLASS(ToxicCloudSkill);

// Smoke around the caster that stuns enemies. If the caster is invisible, the smoke lasts longer,
// and the invisibility ends.
class SmokeBombSkill : public CloudSkill {
 public:
  SmokeBombSkill() {
    baseManaCost = 25;
    attackType = AttackType::Spell;
    damageType = DamageType::Poison;
    duration = 3;
  }

  static void Describe(engine::Description<SmokeBombSkill>& d) { d.Base<CloudSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Duration", duration, Times(1.15f)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "Duration", duration, Times(1.2f)},
            {6, "Duration", duration, Times(1.25f)}};
  }
  EffectSpecs Effects() const override { return {{EffectKind::Stun, 1.5f}}; }
  // The factor goes into this one cloud and leaves the duration field as it is, so it doesn't
  // build up over casts. With the default of 3 seconds, an invisible caster at rank 1 leaves smoke
  // for 4.5 seconds.
  void OnAction() override { Leave(duration * (CastInvisible() ? 1.5f : 1)); }
  // By now OnAction has already used CastInvisible to choose how long the smoke lasts.
  void OnAfterCast() override {
    if (CastInvisible()) EndInvisibility(Owner());
  }
};
ENGINE_CLASS(SmokeBombSkill);

}  // namespace
}  // namespace game
