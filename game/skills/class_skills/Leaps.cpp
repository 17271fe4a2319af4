// Skills in which the caster leaps, dives or slides, and strikes.
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/CustomMath.h"
#include "game/skills/bases/BlastSkill.h"
#include "game/skills/class_skills/BerserkerModeV2.h"

namespace game {
namespace {

// Base of skills that hit enemies where the caster lands.
class LandingSkill : public AttackSkill {
 public:
  LandingSkill() { shakePower = 5; }

  static void Describe(engine::Description<LandingSkill>& d) {
    d.Base<AttackSkill>()
        .Needed("hitTrigger", &LandingSkill::hitTrigger)
        .Field("hitEvent", &LandingSkill::hitEvent);
  }

 protected:
  void MarkLanding(engine::Vector2 start, engine::Vector2 end) {
    const engine::Rect hit = hitTrigger->Bounds();
    Mark({hit.min + end - start, hit.max + end - start});
  }
  // Hits all enemies where the caster has landed. Returns how many of them took damage.
  int Land() {
    const int hurt = HitAll(*hitTrigger);
    hitEvent();
    return hurt;
  }

 private:
  engine::Ref<OverlapTrigger> hitTrigger;
  engine::AuthoredEvent<> hitEvent;  // raised at each landing, even if it hurts nobody
};

// Leaps in an arc onto an enemy. Without an enemy in reach the caster stays where it is.
class JumpAttack : public LandingSkill {
 public:
  JumpAttack() { damageMultip = 5; }

  static void Describe(engine::Description<JumpAttack>& d) {
    d.Base<LandingSkill>()
        .Field("speed", &JumpAttack::speed)
        .Needed("targetChecker", &JumpAttack::targetChecker);
  }

 protected:
  void OnBeforeCast() override {
    constexpr float farthestFall = 200;
    OverrideBody().Facing();
    target.reset();
    for (engine::Collider* each : targetChecker->GetColliders()) {
      auto* enemy = FindEnemy(*each) ? each->Object().Get<Character>() : nullptr;
      if (!enemy) continue;
      // The enemy may be in the air. Land on the ground below it.
      auto ground = GamePhysics::GroundBelow(enemy->Object().Position(), farthestFall);
      if (!ground) continue;
      const float aside = engine::SharedRandom().Range(-5.0f, 5.0f);
      target = *ground + engine::Vector2{aside, Owner().Collider()->Bounds().Height() / 2};
      MarkLanding(Object().Position(), *target);
      return;
    }
  }

  engine::Routine OnLongAction() override {
    constexpr float height = 60;
    if (!target) co_return;
    OverrideBody().Movement().Gravity(0);
    const engine::Vector2 start = Object().Position(), end = *target;
    const engine::Vector2 top{(start.x + end.x) / 2, height + std::max(start.y, end.y)};
    for (float way = 0; way <= 1;) {
      way += Time().Delta() * speed;
      Walk().Body().MoveTo(CustomMath::CalculateQuadraticCurve(start, top, end, way));
      co_yield engine::NextFrame{};
    }
    Walk().SetVelocity({});
    Land();
  }

 private:
  float speed = 1.5f;  // leaps per second
  engine::Ref<OverlapTrigger> targetChecker;
  std::optional<engine::Vector2> target;
};
ENGINE_CLASS(JumpAttack);

// For flying monsters. The monster rises above an enemy, and then drops onto the point where the
// enemy stood when the cast began. If that hits nobody, the monster is stunned for a while by its
// fall.
class DiveAttack : public LandingSkill {
 public:
  static void Describe(engine::Description<DiveAttack>& d) {
    d.Base<LandingSkill>()
        .Field("height", &DiveAttack::height)
        .Field("fallDuration", &DiveAttack::fallDuration)
        .Field("dazedFor", &DiveAttack::dazedFor)
        .Field("targetSeeker", &DiveAttack::targetSeeker);
  }

 protected:
  float ActionDuration() const override { return fallDuration; }

  void OnBeforeCast() override {
    constexpr float farthestFall = 300;
    constexpr float halfAFigure = 16;
    target.reset();
    missed = false;
    const Character* enemy = targetSeeker ? targetSeeker->TargetEnemy() : nullptr;
    if (!enemy) return;
    const engine::Vector2 his = enemy->Object().Position();
    const auto ground = GamePhysics::GroundBelow(his, farthestFall);
    if (!ground) return;
    OverrideBody().Movement().Facing();
    start = Owner().Object().Position();
    // Land beside the enemy, who would otherwise hide the monster.
    const engine::Vector2 aside{start.x < his.x ? -halfAFigure : halfAFigure, 0};
    const auto beside = GamePhysics::GroundBelow(his + aside, farthestFall);
    const bool isLevel = beside && std::abs(beside->y - ground->y) < halfAFigure;
    target = (isLevel ? *beside : *ground) +
             engine::Vector2{0, Owner().Collider()->Bounds().Height() / 2};
    MarkLanding(start, *target);
    risen = 0;
  }
  void WhileCast() override {
    if (!target || risen >= 1) return;
    risen = std::min(1.0f, risen + Time().Delta() / (CastDuration() * partOfRise));
    const float eased = 1 - (1 - risen) * (1 - risen);
    Walk().Body().MoveTo(start + (Top() - start) * eased);
  }
  engine::Routine OnLongAction() override {
    if (!target) co_return;
    risen = 1;
    const engine::Vector2 top = Owner().Object().Position();
    for (float way = 0; way < 1;) {
      way = std::min(1.0f, way + Time().Delta() / fallDuration);
      Walk().Body().MoveTo(top + (*target - top) * (way * way));
      co_yield engine::NextFrame{};
    }
    Walk().SetVelocity({});
    co_yield engine::NextStep{};
    missed = Land() == 0;
  }
  void OnAfterCast() override {
    if (missed) Owner().Effectable().TryApplyEffect(MakeEffect(EffectKind::Stun, dazedFor));
  }

 private:
  // The share of the cast in which the monster rises. For the rest of the cast it hovers.
  static constexpr float partOfRise = 0.6f;

  engine::Vector2 Top() const { return *target + engine::Vector2{0, height}; }

  float height = 90;
  float fallDuration = 0.16f;
  float dazedFor = 1.6f;
  engine::Ref<TargetSeekerBase> targetSeeker;
  engine::Vector2 start;
  std::optional<engine::Vector2> target;
  float risen = 0;
  bool missed = false;
};
ENGINE_CLASS(DiveAttack);

// Strikes the ground. If the caster is in the air, it first falls down.
class GroundSlam : public BlastSkill {
 public:
  GroundSlam() {
    damageMultip = 6;
    baseManaCost = 35;
    charges = 3;
    cooldownDuration = 10;
    givenRage = 10;
  }

  static void Describe(engine::Description<GroundSlam>& d) {
    d.Base<BlastSkill>().Field("baseCastStartGround", &GroundSlam::windUp);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "StunDuration", stunDuration, Plus(0.5f, "sec")},
            {4, "Damage", damageMultip, Share(15)},
            {5, "Cooldown", cooldownDuration, Share(-30)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, stunDuration},
            KnockBackFrom(&Owner().Object(), {150, 150}),
            EffectSpec{EffectKind::Burning, 10, 0.49f, 1}.From(6)};
  }
  // The duration for a caster on the ground. In the air the skill takes longer, because the caster
  // falls first.
  float ActionDuration() const override { return ScaleCast(windUp) + CastEndDuration(); }
  // The base class would make the explosion here. In this skill, OnLongAction makes it after the
  // landing.
  void OnAction() override {}
  engine::Routine OnLongAction() override {
    OverrideBody().Gravity(150);
    if (HasLanded()) {
      Animator().Play("GroundSlamCastGround");
      co_yield engine::Seconds{ScaleCast(windUp)};
    } else {
      Animator().Play("GroundSlamCastAir");
    }
    while (!HasLanded()) co_yield engine::NextFrame{};
    Animator().Play("GroundSlamAction");
    co_yield engine::Seconds{CastEndDuration()};
    Blast();
  }

 private:
  bool HasLanded() const {
    auto* walker = dynamic_cast<IGroundWalker*>(&Walk());
    return Walk().InWater() || !walker || walker->Grounded();
  }

  float windUp = 0.15f;
  CachedFloat stunDuration = 1;
};
ENGINE_CLASS(GroundSlam);

// Slides forward and strikes several times. Control effects such as stuns don't stop the caster
// meanwhile.
class Slash : public AttackSkill {
 public:
  Slash() {
    damageMultip = 4;
    baseManaCost = 15;
    charges = 3;
  }

  engine::AuthoredEvent<> SlashEvent;  // raised with each strike

  static void Describe(engine::Description<Slash>& d) {
    d.Base<AttackSkill>()
        .Field("hitAmount", &Slash::hitAmount)
        .Field("hitInterval", &Slash::hitInterval)
        .Field("speed", &Slash::speed)
        .Field("gravity", &Slash::gravity)
        .Field("jumpPower", &Slash::jumpPower)
        .Field("knockBackPower", &Slash::knockBackPower)
        .Needed("knockPoint", &Slash::knockPoint)
        .Needed("overlapTrigger", &Slash::overlapTrigger)
        .Field("slashEvent", &Slash::SlashEvent)
        .Method("Jump", &Slash::Jump);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)}, {4, "Damage", damageMultip, Share(15)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, 1},
            EffectSpec{EffectKind::Slowness, 5, 50, 1}.From(3),
            EffectSpec{EffectKind::Bleeding, 5, 0.5f, 5, 25}.From(5),
            EffectSpec{EffectKind::DefenseReducement, 5, 10, 3}.From(6)};
  }
  float ActionDuration() const override {
    return ScaleCast(hitInterval) * static_cast<float>(hitAmount - 1);
  }

  void OnBeforeCast() override {
    Owner().Effectable().RemoveEffects([](const Effect& effect) { return effect.IsControl(); });
    OverrideBody().ControlImmunity().Facing().Movement().Slippery().Drag(0).Gravity(gravity);
    Walk().SetVelocity({speed * DirX() * Haste(), 0});
  }
  engine::Routine OnLongAction() override {
    for (int cut = 0; cut < hitAmount; ++cut) {
      if (cut > 0) co_yield engine::Seconds{ScaleCast(hitInterval)};
      Cut();
    }
  }
  void OnAfterCast() override { Walk().SetVelocity({}); }

 private:
  float Haste() const { return CharacterStats().attackSpeed.Value() / 100; }
  void Jump() { Walk().SetVelocity({DirX() * jumpPower.x * Haste(), jumpPower.y * Haste()}); }

  // Hits all enemies in reach. Throws back only those who are still ahead: the caster has slid past
  // the others.
  void Cut() {
    EffectSpec push = KnockBackFrom(knockPoint, knockBackPower);
    push.ignorePartialResist = true;
    bool anyHurt = false;
    for (engine::Collider* each : overlapTrigger->GetColliders()) {
      IDamageable* enemy = FindEnemy(*each);
      if (!enemy) continue;
      HitData hit = MakeHit();
      if ((enemy->Position().x - knockPoint->Position().x) * DirX() >= 0) {
        hit.AddEffects(MakeEffectFactory({push}));
      }
      anyHurt |= DealDamage(*enemy, hit);
    }
    if (anyHurt) GiveRage(Owner(), 4);
    SlashEvent();
  }

  int hitAmount = 3;
  float hitInterval = 0.25f;
  float speed = 300;
  float gravity = 30;
  engine::Vector2 jumpPower{300, 0};
  engine::Vector2 knockBackPower{150, 150};
  engine::Ref<engine::SceneObject> knockPoint;
  engine::Ref<OverlapTrigger> overlapTrigger;
};
ENGINE_CLASS(Slash);

}  // namespace
}  // namespace game
