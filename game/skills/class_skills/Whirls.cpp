// Skills that strike again and again as long as their action lasts.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/Walk.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/SweepingSkill.h"
#include "game/skills/class_skills/BerserkerModeV2.h"

namespace game {
namespace {

// Spins forward, and hits all enemies in the way.
class Cyclone : public SweepingSkill {
 public:
  Cyclone() : SweepingSkill(0.3f, 2, Haste::Strikes) {
    damageMultip = 1.25f;
    strikesAtOnce = true;
  }

  static void Describe(engine::Description<Cyclone>& d) {
    d.Base<SweepingSkill>().Field("speed", &Cyclone::speed).Field("modifiers", &Cyclone::modifiers);
  }

 protected:
  void OnBeforeCast() override {
    OverrideBody().Movement().Facing().Slippery().Drag(0).Modifiers(modifiers).AfterImage();
    MarkWay(overlapTrigger->Bounds(), speed * duration);
  }
  void OnBeforeAction() override { Walk().SetVelocity({DirX() * speed, Walk().Velocity().y}); }
  void OnAfterAction() override { Walk().SetVelocity({0, Walk().Velocity().y}); }

 private:
  float speed = 300;
  std::vector<StatModifier> modifiers;  // changes of the caster's stats while the skill lasts
};
ENGINE_CLASS(Cyclone);

// Spins, takes less damage, and can still walk freely. The blades are of ice if the caster's
// equipment gives the stat ChristmasWhirlOfBlades.
class WhirlOfBlades : public SweepingSkill {
 public:
  WhirlOfBlades() : SweepingSkill(0.3f, 5, Haste::Strikes) {
    damageMultip = 1.25f;
    baseManaCost = 20;
    cooldownDuration = 10;
    strikesAtOnce = true;
  }

  static void Describe(engine::Description<WhirlOfBlades>& d) {
    d.Base<SweepingSkill>().Field("ice", &WhirlOfBlades::ice);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Duration", duration, Share(25)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "Damage", damageMultip, Share(20)}};
  }
  float DamageMultip() const override {
    return damageMultip * CharacterStats().GetStatValue(StatName::WhirlOfBladesDamageDealt);
  }
  EffectSpecs Effects() const override {
    EffectSpecs rows{EffectSpec{EffectKind::Bleeding, 5, 0.52f, 5, 20}.From(6)};
    if (IsIce()) rows.push_back({EffectKind::Freezing, 2, 0, 0, 5});
    return rows;
  }
  void OnBeforeCast() override {
    OverrideBody().ControlImmunity().AfterImage().Modifiers(
        {{StatName::DamageTaken, -35, ModifierType::Multiplier}});
    if (ice) ice->SetActive(IsIce());
  }
  void Sweep() override {
    if (HitAll(*overlapTrigger) > 0) GiveRage(Owner(), 3);
  }

 private:
  bool IsIce() const { return CharacterStats().GetStatValue(StatName::ChristmasWhirlOfBlades) > 0; }

  engine::Ref<engine::SceneObject> ice;  // shown while the blades are of ice
};
ENGINE_CLASS(WhirlOfBlades);

// Strikes what is ahead in quick succession, by default with fire. Meanwhile the caster stands, or
// moves slowly forward.
class RepeatingAttack : public SweepingSkill {
 public:
  RepeatingAttack() : SweepingSkill(0.1f, 2, Haste::Everything) {
    damageMultip = 0.5f;
    attackType = AttackType::Spell;
    damageType = DamageType::Fire;
  }

  engine::AuthoredEvent<> AttackEvent;  // raised for each collider inside the shape, enemy or not

  static void Describe(engine::Description<RepeatingAttack>& d) {
    d.Base<SweepingSkill>()
        .Field("attackMovement", &RepeatingAttack::attackMovement)
        .Field("attackEvent", &RepeatingAttack::AttackEvent);
  }

 protected:
  void OnBeforeCast() override {
    OverrideBody().Facing();
    Mark(overlapTrigger->Bounds(), &Object());
  }
  void OnBeforeAction() override {
    OverrideBody().Movement();
    Walk().SetVelocity({});
  }
  void Sweep() override {
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      TryDealDamage(*each);
      AttackEvent();
    }
  }
  void WhileSweeping() override {
    Walk().SetVelocity({DirX() * attackMovement, Walk().Velocity().y});
  }
  void OnAfterAction() override { Walk().SetVelocity({}); }

 private:
  float attackMovement = 0;  // world units per second, forward
};
ENGINE_CLASS(RepeatingAttack);

// A flame from the caster's hands that slows enemies down, and from rank 4 on sets them on fire.
class Incineration : public SweepingSkill {
 public:
  Incineration() : SweepingSkill(0.1f, 2, Haste::Everything) {
    damageMultip = 0.5f;
    baseManaCost = 25;
    attackType = AttackType::Spell;
    damageType = DamageType::Fire;
  }

  std::string GetDescription() const override {
    std::string text = GetDamageLines();
    if (Rank() >= burnsFrom) {
      text += GetValueString(
                  "BurningDamage",
                  GetDamageString(burning, damageType) + " - " +
                      GetDamageString(burning * static_cast<float>(MostFlames()), damageType)) +
              "\n";
    }
    return text + GetDurationString("Duration", Duration()) + "\n" +
           GetDurationString("HitEvery", HitEvery()) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<Incineration>& d) { d.Base<SweepingSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Damage", damageMultip, Share(10)},
            {5, "Damage", damageMultip, Share(15)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Slowness, 0.5f, 50, 1},
            EffectSpec{EffectKind::Burning, 10, burning, MostFlames(), 10}.From(burnsFrom)};
  }

 private:
  static constexpr int burnsFrom = 4;
  // Damage of the effect Burning for each of its stacks, as a share of the owner's damage.
  static constexpr float burning = 0.15f;
  int MostFlames() const { return Rank() >= 6 ? 10 : 5; }
};
ENGINE_CLASS(Incineration);

// A short beam. A marker and a short wait announce it.
class LaserSkill : public SweepingSkill {
 public:
  LaserSkill() : SweepingSkill(0.1f, 0.5f, Haste::Nothing) { attackType = AttackType::Spell; }
  std::string GetDescription() const override { return GetDefaultDescription(); }

  static void Describe(engine::Description<LaserSkill>& d) { d.Base<SweepingSkill>(); }

 protected:
  void OnBeforeCast() override {
    OverrideBody().Facing();
    Mark(overlapTrigger->Bounds(), &Object());
  }
  engine::Routine OnLongAction() override {
    constexpr float windUp = 0.33f;
    co_yield engine::Seconds{ScaleCast(windUp)};
    co_yield SweepingSkill::OnLongAction();
  }
};
ENGINE_CLASS(LaserSkill);

}  // namespace
}  // namespace game
