// Skills that carry their caster through enemies. The trigger on the skill's object hits each enemy
// that it touches.
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/skills/bases/ContactSkill.h"

namespace game {

// During which part of a cast the caster can't turn around.
ENGINE_ENUM(FlipBlock, int, OnlyAction, CastAndAction);

namespace {

// Moves the caster forward by lungeDistance.
class LungeBase : public ContactSkill {
 public:
  LungeBase() {
    damageMultip = 3;
    baseManaCost = 25;
    shakePower = 6;
  }

  static void Describe(engine::Description<LungeBase>& d) {
    d.Base<ContactSkill>()
        .Field("flipBlock", &LungeBase::flipBlock)
        .Field("baseLungeDuration", &LungeBase::baseLungeDuration)
        .Field("lungeDistance", &LungeBase::lungeDistance)
        .Field("obeyGravity", &LungeBase::obeyGravity)
        .Field("modifiers", &LungeBase::modifiers);
  }

 protected:
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, 1}, KnockBackFrom(&Object(), {150, 100})};
  }
  float ActionDuration() const override { return ScaleCast(baseLungeDuration); }

  void OnBeforeCast() override {
    if (flipBlock == FlipBlock::CastAndAction) OverrideBody().Facing();
    // A caster in the air falls down before the action begins. So mark the way on the ground below.
    constexpr float farthestFall = 200;
    const engine::Vector2 feet = Owner().GetButtomPosition();
    auto ground = GamePhysics::GroundBelow(Owner().Object().Position(), farthestFall);
    const engine::Vector2 fall{0, ground.value_or(feet).y - feet.y};
    MarkWay({Reach().min + fall, Reach().max + fall}, lungeDistance);
  }
  engine::Routine OnLongAction() override {
    OverrideBody().Movement().Facing().Slippery().Modifiers(modifiers).AfterImage();
    giveRage = RageOnce(10);
    SetArmed(true);
    return Carry(lungeDistance, ActionDuration(), obeyGravity);
  }
  void OnHit() override { giveRage(); }

 private:
  FlipBlock flipBlock = FlipBlock::OnlyAction;
  float baseLungeDuration = 0.2f;
  float lungeDistance = 100;
  bool obeyGravity = false;
  std::vector<StatModifier> modifiers;  // changes of the caster's stats during the lunge
  std::function<void()> giveRage;
};
ENGINE_CLASS(LungeBase);

// The lunge of warriors. Stuns or freezes enemies, and from rank 5 on makes them bleed.
class WarriorLunge : public LungeBase {
 public:
  static void Describe(engine::Description<WarriorLunge>& d) {
    d.Base<LungeBase>()
        .Field("useFreezing", &WarriorLunge::useFreezing)
        .Field("knockBackPower", &WarriorLunge::knockBackPower);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "StunDuration", stunDuration, Plus(0.5f, "sec")},
            {4, "Damage", damageMultip, Share(15)},
            {6, "Cooldown", cooldownDuration, Times(0.7f)}};
  }
  EffectSpecs Effects() const override {
    EffectSpecs rows{KnockBackFrom(&Object(), knockBackPower),
                     EffectSpec{EffectKind::Bleeding, 5, 0.51f, 5}.From(5)};
    if (useFreezing) {
      rows.insert(rows.begin(), {{EffectKind::Freezing, 2}, {EffectKind::Frost, 5}});
    } else {
      rows.insert(rows.begin(), {EffectKind::Stun, stunDuration});
    }
    return rows;
  }

 private:
  bool useFreezing = false;
  engine::Vector2 knockBackPower{150, 100};
  CachedFloat stunDuration = 1;
};
ENGINE_CLASS(WarriorLunge);

// A lunge for casters who can be invisible. If the caster is invisible, the lunge shortens the
// cooldowns of all the caster's skills, and ends the invisibility.
class DanceOfBlades : public LungeBase {
 public:
  DanceOfBlades() { cooldownDuration = 3; }

  static void Describe(engine::Description<DanceOfBlades>& d) { d.Base<LungeBase>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "StunDuration", stunDuration, Plus(0.5f, "sec")},
            {4, "Damage", damageMultip, Share(15)},
            {6, "Cooldown", cooldownDuration, Times(0.7f)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, stunDuration},
            KnockBackFrom(&Object(), {150, 100}),
            EffectSpec{EffectKind::Bleeding, 5, 0.5f, 5}.From(5)};
  }
  void OnAction() override {
    if (!CastInvisible()) return;
    for (Skill* skill : Owner().Skills()) skill->DecreaseCooldownPer(35);
  }
  void OnAfterCast() override {
    if (CastInvisible()) EndInvisibility(Owner());
  }

 private:
  CachedFloat stunDuration = 1;
};
ENGINE_CLASS(DanceOfBlades);

// A lunge that neither stuns nor throws back. Control effects such as stuns don't stop the caster
// meanwhile.
class LungeV2 : public LungeBase {
 public:
  LungeV2() { damageMultip = 1; }

  static void Describe(engine::Description<LungeV2>& d) { d.Base<LungeBase>(); }

 protected:
  EffectSpecs Effects() const override { return {}; }
  engine::Routine OnLongAction() override {
    OverrideBody().ControlImmunity();
    return LungeBase::OnLongAction();
  }
  void OnHit() override {}
};
ENGINE_CLASS(LungeV2);

// The caster dives at the place where the target is when the action begins. Without a target, the
// caster flies forward and up.
class LungeFlyingSkill : public ContactSkill {
 public:
  LungeFlyingSkill() {
    animatorTriggerName = "LungeStart";
    damageMultip = 3;
    baseManaCost = 25;
    shakePower = 6;
  }

  static void Describe(engine::Description<LungeFlyingSkill>& d) {
    d.Base<ContactSkill>()
        .Field("baseLungeDuration", &LungeFlyingSkill::baseLungeDuration)
        .Field("lungeDistanceMin", &LungeFlyingSkill::lungeDistanceMin)
        .Field("lungeDistanceMax", &LungeFlyingSkill::lungeDistanceMax)
        .Field("targetSeeker", &LungeFlyingSkill::targetSeeker);
  }

 protected:
  float ActionDuration() const override { return ScaleCast(baseLungeDuration); }
  void OnBeforeCast() override { OverrideBody().Facing(); }
  engine::Routine OnLongAction() override {
    OverrideBody().Movement().Slippery().ControlImmunity().AfterImage();
    SetArmed(true);
    const float distance = engine::SharedRandom().Range(lungeDistanceMin, lungeDistanceMax);
    const engine::Vector2 velocity = Direction() * (distance / ActionDuration());
    for (auto step = engine::Clock::StepsIn(ActionDuration()); step > 0; --step) {
      Walk().SetVelocityManually(velocity);
      co_yield engine::NextStep{};
    }
    Walk().SetVelocityManually({});
  }

 private:
  engine::Vector2 Direction() const {
    Character* target = targetSeeker ? targetSeeker->TargetEnemy() : nullptr;
    if (!target) return Dir();
    return (target->Object().Position() - Owner().Object().Position()).Normalized();
  }

  float baseLungeDuration = 0.2f;
  float lungeDistanceMin = 75;
  float lungeDistanceMax = 150;
  engine::Ref<TargetSeekerBase> targetSeeker;
};
ENGINE_CLASS(LungeFlyingSkill);

}  // namespace
}  // namespace game
