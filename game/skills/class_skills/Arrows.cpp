// Bow skills that are a single shot, of one arrow or several.
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/Walk.h"
#include "game/foundation/Directions.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/ShotSkill.h"

namespace game {
namespace {

// A plain aimed shot, for monsters and traps.
class AutoShot : public ShotSkill {
 public:
  AutoShot() {
    animatorTriggerName = "RangeAttack";
    pierceTimes = 1;
    checkAreaSize = PhysicalSizes::BigCheckAreaSize;
  }
  std::string GetDescription() const override { return GetDamageLine() + GetDefaultDescription(); }

  static void Describe(engine::Description<AutoShot>& d) {
    d.Base<ShotSkill>().Field("speed", &AutoShot::speed);
  }

 protected:
  void OnAction() override { Shoot(Load(), {speed, 0}); }

 private:
  float speed = 250;
};
ENGINE_CLASS(AutoShot);

// A group of projectiles that are shot at once in different directions. "angle" is the angle
// between two neighbours, in degrees. BaseRangeAttack chooses at random among several fans: one
// with twice the weight is chosen twice as often.
struct Fan {
  float weight = 1;
  int amount = 1;
  float angle = 0;

  float Weight() const { return weight; }

  static void Describe(engine::Description<Fan>& d) {
    d.Field("weight", &Fan::weight).Field("amount", &Fan::amount).Field("angle", &Fan::angle);
  }
};

// Shoots one of several fans of arrows, chosen at random for each shot.
class BaseRangeAttack : public ShotSkill {
 public:
  BaseRangeAttack() { damageMultip = 1.15f; }

  static void Describe(engine::Description<BaseRangeAttack>& d) {
    d.Base<ShotSkill>()
        .Field("projectileSpeed", &BaseRangeAttack::projectileSpeed)
        .Field("projectilesData", &BaseRangeAttack::projectilesData);
  }

 protected:
  void OnAction() override {
    const Fan* fan = Choose(projectilesData);
    if (!fan) return;
    const float middle = static_cast<float>(fan->amount - 1) / 2;
    engine::Vector2 ahead;
    for (int i = 0; i < fan->amount; ++i) {
      Projectile& projectile = Load().SetFlipOnRotation();
      if (i == 0) ahead = Aim({projectileSpeed, 0}, projectile.GetSize());
      projectile.Spawn(MakeHit(), ShotStart(projectile.GetSize()),
                       Rotate(ahead, (static_cast<float>(i) - middle) * fan->angle));
    }
  }

 private:
  float projectileSpeed = 300;
  std::vector<Fan> projectilesData{{}};
};
ENGINE_CLASS(BaseRangeAttack);

// Shoots three arrows at once.
class Multishot : public ShotSkill {
 public:
  Multishot() {
    damageMultip = 1.5f;
    baseManaCost = 20;
  }
  std::string GetDescription() const override {
    return GetValueString("Damage", GetMinMaxDamageString(DamageMultip(), damageType)) + "\n" +
           GetValueString("Projectiles", std::size(heights)) + "\n" +
           GetDamageTypeString(damageType) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<Multishot>& d) {
    d.Base<ShotSkill>().Field("speed", &Multishot::speed);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Damage", damageMultip, Share(15)},
            {5, "Piercing", pierceTimes, Plus(1)}};
  }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Slowness, 1, 25, 3, 33}.From(4),
            EffectSpec{EffectKind::Bleeding, 5, 0.5f, 5, 25}.From(6)};
  }
  void OnAction() override {
    const float aside = engine::SharedRandom().Range(-15.0f, 15.0f);
    const engine::Vector2 velocity = Aim({speed, aside * DirX()}, PhysicalSizes::ArrowSize);
    for (float height : heights) {
      Load().Spawn(MakeHit(), ShotStart(PhysicalSizes::ArrowSize) + engine::Vector2{0, height},
                   velocity);
    }
  }

 private:
  static constexpr float heights[] = {2, 0, -2};
  float speed = 500;
};
ENGINE_CLASS(Multishot);

// An arrow that flies through everything, and poisons every enemy it touches.
class ToxicArrow : public ShotSkill {
 public:
  ToxicArrow() {
    damageMultip = 2;
    baseManaCost = 25;
    animatorTriggerName = "SpecialShot";
  }
  std::string GetDescription() const override {
    return GetDamageLines() +
           GetValueString("PoisonDamage", GetDamageString(poisonDamageMultip, damageType)) + "\n" +
           GetDurationString("Duration", poisonDuration) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<ToxicArrow>& d) {
    d.Base<ShotSkill>().Field("poisonDamageMultip", &ToxicArrow::poisonDamageMultip);
  }

 protected:
  RankProgression Ranks() override {
    // Rank 2 adds 10 percent of the poison's damage to the arrow's damage, and rank 4 another 15
    // percent. Share expects a percentage of the arrow's own damage, so convert these numbers.
    const float poison = poisonDamageMultip.BaseValue() / damageMultip.BaseValue();
    return {{2, "Damage", damageMultip, Share(10 * poison)},
            {3, "PoisonDamage", poisonDamageMultip, Share(25)},
            {4, "Damage", damageMultip, Share(15 * poison)},
            {5, "PoisonDamage", poisonDamageMultip, Share(35)},
            {6, "Charges", charges, Plus(1)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Poisoning, poisonDuration, poisonDamageMultip, 10}};
  }
  void OnAction() override { Shoot(Load().SetGhost(true), {500, 0}); }

 private:
  static constexpr float poisonDuration = 10;
  CachedFloat poisonDamageMultip = 1;
};
ENGINE_CLASS(ToxicArrow);

// An arrow that explodes where it hits, and throws back the enemies around.
class ExplosiveArrowSkill : public ShotSkill {
 public:
  ExplosiveArrowSkill() {
    damageMultip = 5;
    baseManaCost = 25;
    animatorTriggerName = "SpecialShot";
  }

  static void Describe(engine::Description<ExplosiveArrowSkill>& d) { d.Base<ShotSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Damage", damageMultip, Share(15)},
            {4, "Piercing", pierceTimes, Plus(1)},
            {5, "Piercing", pierceTimes, Plus(1)},
            {6, "Charges", charges, Plus(1)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, 1}, KnockBackFrom(&Owner().Object(), {150, 150})};
  }
  void OnAction() override {
    Shoot(Load().SetIgnoreList(std::make_shared<IgnoreList::element_type>()), {500, 0});
  }
};
ENGINE_CLASS(ExplosiveArrowSkill);

// Shoots a fan of arrows upwards, which come down one behind the other.
class HailOfArrowsSkill : public ShotSkill {
 public:
  HailOfArrowsSkill() {
    baseManaCost = 15;
    nail = true;
    animatorTriggerName = "AngleShot";
  }
  std::string GetDescription() const override {
    return GetDamageLines() + GetValueString("Projectiles", static_cast<float>(projectiles)) +
           "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<HailOfArrowsSkill>& d) { d.Base<ShotSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Projectiles", projectiles, Plus(2)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "Projectiles", projectiles, Plus(3)},
            {6, "Projectiles", projectiles, Plus(4)}};
  }
  void OnAction() override {
    constexpr float power = 300;
    auto about = [] { return engine::SharedRandom().Range(0.95f, 1.05f); };
    for (engine::Vector2 up : GetVectorsBetween(projectiles, {0, 1}, {1, 1})) {
      Throw(Load().SetScatter(), {up.x * power * about(), up.y * power * about()});
    }
  }

 private:
  CachedInt projectiles = 5;
};
ENGINE_CLASS(HailOfArrowsSkill);

// Shoots an arrow that pierces up to 10 enemies, while the archer leaps back.
class ShotAndJump : public ShotSkill {
 public:
  ShotAndJump() {
    nail = true;
    damageMultip = 2;
    pierceTimes = 10;
  }

  static void Describe(engine::Description<ShotAndJump>& d) {
    d.Base<ShotSkill>()
        .Field("jumpPower", &ShotAndJump::jumpPower)
        .Field("duration", &ShotAndJump::duration);
  }

 protected:
  float ActionDuration() const override { return duration; }
  EffectSpecs Effects() const override { return {KnockBackFrom(&Owner().Object(), {150, 150})}; }
  void OnBeforeAction() override { OverrideBody().Movement(); }
  void OnAction() override { Shoot(Load(), {500, 0}); }
  engine::Routine OnLongAction() override {
    Walk().SetVelocity({-jumpPower.x * DirX(), jumpPower.y});
    co_yield engine::Seconds{duration};
  }

 private:
  engine::Vector2 jumpPower{200, 150};
  float duration = 0.5f;
};
ENGINE_CLASS(ShotAndJump);

}  // namespace
}  // namespace game
