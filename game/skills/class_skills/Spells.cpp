// Spells that shoot something at enemies, and a thrown blade that works the same way.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/foundation/Directions.h"
#include "game/foundation/Pools.h"
#include "game/presentation/animation/PrivateAnimator.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/ShotSkill.h"
#include "game/skills/objects/ChainLightning.h"

namespace game {
namespace {

// Shoots a fireball, which turns towards an enemy and explodes. At higher ranks it also pierces
// enemies, slows them down and sets them on fire.
class FireballSkill : public ShotSkill {
 public:
  FireballSkill() {
    attackType = AttackType::Spell;
    damageType = DamageType::Fire;
  }

  static void Describe(engine::Description<FireballSkill>& d) {
    d.Base<ShotSkill>().Field("checkAreaStartPoint", &FireballSkill::checkAreaStartPoint);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {4, "Piercing", pierceTimes, Plus(1)},
            {5, "Piercing", pierceTimes, Plus(1)}};
  }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Slowness, 0.5f, 25, 3}.From(3),
            EffectSpec{EffectKind::Burning, 3, 0.15f, 5}.From(6)};
  }
  void OnAction() override {
    Projectile& ball = Load();
    if (pierceTimes > 0) ball.SetIgnoreList(std::make_shared<IgnoreList::element_type>());
    Shoot(ball, {200, 0});
  }
};
ENGINE_CLASS(FireballSkill);

// A slow ball of lightning that flies through everything.
class BallLightningSkill : public ShotSkill {
 public:
  BallLightningSkill() {
    damageMultip = 4;
    baseManaCost = 50;
    cooldownDuration = 15;
    animatorTriggerName = "CastCall";
    attackType = AttackType::Spell;
    damageType = DamageType::Lightning;
  }

  static void Describe(engine::Description<BallLightningSkill>& d) { d.Base<ShotSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "StunDuration", stunDuration, Plus(0.5f, "sec")},
            {4, "ManaCost", baseManaCost, Times(0.5f)},
            {5, "Numbness", numbnessDuration, Plus(3, "sec")},
            {6, "Cooldown", cooldownDuration, Times(0.7f)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, stunDuration},
            {EffectKind::Electrification, numbnessDuration},
            {EffectKind::Numbness, numbnessDuration}};
  }
  void OnAction() override {
    constexpr float lifeTime = 2.5f;
    Projectile& ball = Load().SetGhost(true);
    ball.Spawn(MakeHit(), ShotStart(ball.GetSize()), {100 * DirX(), 0}, lifeTime);
  }

 private:
  CachedFloat stunDuration = 1;
  CachedFloat numbnessDuration = 3;
};
ENGINE_CLASS(BallLightningSkill);

// Lightning that jumps from enemy to enemy.
class ChainLightningSkill : public AttackSkill {
 public:
  ChainLightningSkill() {
    baseManaCost = 5;
    attackType = AttackType::Spell;
    damageType = DamageType::Lightning;
  }

  static void Describe(engine::Description<ChainLightningSkill>& d) {
    d.Base<AttackSkill>()
        .Needed("chainLightningTemplate", &ChainLightningSkill::chainLightningTemplate)
        .Field("castEffect", &ChainLightningSkill::castEffect);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Jumps", jumps, Plus(1)},
            {5, "Jumps", jumps, Plus(1)}};
  }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Electrification, 3, 0, 0, 20}.From(3),
            EffectSpec{EffectKind::Numbness, 3, 0, 0, 20}.From(3).WithPrevious(),
            EffectSpec{EffectKind::Stun, 1, 0, 0, 10}.From(6)};
  }
  void OnBeforeCast() override {
    if (!castEffect) return;
    castEffect->SetSpeed(CharacterStats().attackSpeed.Value() / 100);
    castEffect->Object().SetActive(true);
    castEffect->Rebind();
  }
  void OnAction() override {
    ChainLightning& bolt = Pooler::GetObject(chainLightningTemplate);
    bolt.Object().SetPosition(SpawnPosition());
    bolt.Initialize({chainLightningTemplate, MakeHit(), jumps}, SpawnPosition());
  }

 private:
  CachedInt jumps = 2;
  engine::TemplateOf<ChainLightning> chainLightningTemplate;
  // An animation at the caster, which is played at the caster's attack speed.
  engine::Ref<AnimatorSpriteRenderer> castEffect;
};
ENGINE_CLASS(ChainLightningSkill);

// A ball that flies through all enemies. An explosion at each of them throws them back.
class KnockingBallSkill : public ShotSkill {
 public:
  KnockingBallSkill() {
    baseManaCost = 20;
    pierceTimes = 100;
    attackType = AttackType::Spell;
  }
  std::string GetDescription() const override { return GetDamageLine() + GetDefaultDescription(); }

  static void Describe(engine::Description<KnockingBallSkill>& d) { d.Base<ShotSkill>(); }

 protected:
  EffectSpecs Effects() const override { return {KnockBackFrom(&Object(), {100, 100})}; }
  void OnAction() override {
    // All explosions of the ball share this list, so that each enemy is hit only once. Otherwise
    // the explosions at its neighbours would hurt it, too.
    Shoot(Load().SetIgnoreList(std::make_shared<IgnoreList::element_type>()), {200, 0});
  }
};
ENGINE_CLASS(KnockingBallSkill);

// Throws balls of lava up in a fan around the caster.
class MagmaBurst : public ShotSkill {
 public:
  MagmaBurst() {
    damageMultip = 3;
    baseManaCost = 25;
    cooldownDuration = 10;
    animatorTriggerName = "MagmaBurst";
    attackType = AttackType::Spell;
    damageType = DamageType::Fire;
  }
  std::string GetDescription() const override {
    return GetDamageLines() + GetValueString("Projectiles", static_cast<float>(projectiles)) +
           "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<MagmaBurst>& d) { d.Base<ShotSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "BlastSize", blastSize, Share(25)},
            {4, "Projectiles", projectiles, Plus(2)},
            {5, "StunDuration", stunDuration, Plus(1, "sec")},
            {6, "Damage", damageMultip, Share(20)}};
  }
  EffectSpecs Effects() const override { return {{EffectKind::Stun, stunDuration}}; }
  void OnAction() override {
    constexpr float power = 200;
    for (engine::Vector2 up : GetVectorsBetween(projectiles, {-0.75f, 0.75f}, {0.75f, 0.75f})) {
      Projectile& ball = Load().SetExplosive(explosionTemplate, {blastSize, blastSize});
      ball.SetScatter().Spawn(MakeHit(), SpawnPosition(), up * power);
    }
  }

 private:
  CachedInt projectiles = 4;
  CachedFloat blastSize = 1;
  CachedFloat stunDuration = 1;
};
ENGINE_CLASS(MagmaBurst);

// A blade that comes back after a fixed time, no matter how far it has flown.
class BladeThrow : public ShotSkill {
 public:
  BladeThrow() {
    damageMultip = 0.4f;
    baseManaCost = 10;
    animatorTriggerName = "BladeThrow";
  }

  static void Describe(engine::Description<BladeThrow>& d) {
    d.Base<ShotSkill>()
        .Field("baseSpeed", &BladeThrow::speed)
        .Field("baseReturnIn", &BladeThrow::returnIn);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Times(1.1f)},
            {3, "FlightTime", returnIn, Plus(0.15f, "sec")},
            {4, "Damage", damageMultip, Times(1.15f)},
            {6, "FlightTime", returnIn, Plus(0.25f, "sec")}};
  }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Slowness, 0.5f, 50, 3}.From(4)};
  }
  void OnAction() override {
    Throw(Load().SetGhost(true).SetReturnable(true, returnIn), {speed, 0});
  }

 private:
  float speed = 300;
  CachedFloat returnIn = 0.35f;
};
ENGINE_CLASS(BladeThrow);

}  // namespace
}  // namespace game
