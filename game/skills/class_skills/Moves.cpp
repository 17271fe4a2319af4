// Skills that only move their caster: dash, sprint, roll, teleport.
#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Player.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/characters/movement/Walk.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/effects/status/Effectable.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/ExtendedSkill.h"

namespace game {

// When gravity acts on a dashing character: never, only before and after the movement, or always.
ENGINE_ENUM(GravityInfluence, int, None, Half, Full);

namespace {

// Base of dodges, which cost energy. Nothing can hit the caster during a dodge. A dodge interrupts
// all other skills of the caster.
class EnergyMove : public ExtendedSkill {
 public:
  bool CanBeUsed(SkillUnavailabilityReason& reason) const override {
    const bool canPay = HasValue(CharacterStats().energy, energyPrice);
    if (!Skill::CanBeUsed(reason)) {
      // If there isn't enough energy for another dodge, don't return the reason InUse. With that
      // reason, the SkillCaster would queue the player's tap.
      if (reason == SkillUnavailabilityReason::InUse && !canPay) {
        reason = SkillUnavailabilityReason::Other;
      }
      return false;
    }
    if (canPay) return true;
    if (auto* player = Player::Current(); player == &Owner()) player->TellWhyNot("NoEnergy");
    reason = SkillUnavailabilityReason::Other;
    return false;
  }

  static void Describe(engine::Description<EnergyMove>& d) {
    d.Base<ExtendedSkill>()
        .Field("energyPrice", &EnergyMove::energyPrice)
        .Field("modifiers", &EnergyMove::modifiers);
  }

 protected:
  explicit EnergyMove(float price) : energyPrice(price) {}

  void OnInitialized() override {
    castEffectedByStats = false;
    cooldownEffectedByStats = false;
  }
  void OnBeforeCast() override {
    for (Skill* skill : Owner().Skills()) {
      if (skill == this) continue;
      skill->TryInterrupt();
      skill->FinishInterruptedCast();
    }
    Owner().SkillCaster().ForgetTaps();
    // Turn now to where the player wants to go. The casts that kept the caster from turning have
    // just been interrupted.
    Walk().TurnToDodge();
    OverrideBody().Movement().Slippery().Layer(PhysicalLayer::Dashing).Modifiers(modifiers);
    Walk().SetVelocityManually({});
  }
  bool TryPay() { return CharacterStats().energy.TryWaste(energyPrice); }

 private:
  float energyPrice;
  std::vector<StatModifier> modifiers;  // changes of the caster's stats during the dodge
};

// A dash over a fixed distance.
class ShiftSkill : public EnergyMove {
 public:
  ShiftSkill() : EnergyMove(35) {}

  static void Describe(engine::Description<ShiftSkill>& d) {
    d.Base<EnergyMove>()
        .Field("distance", &ShiftSkill::distance)
        .Field("startImpulse", &ShiftSkill::startImpulse)
        .Field("baseDuration", &ShiftSkill::baseDuration)
        .Field("gravityInfluence", &ShiftSkill::gravityInfluence);
  }

 protected:
  void OnBeforeCast() override {
    EnergyMove::OnBeforeCast();
    TryPay();
    OverrideBody().Facing().AfterImage();
    Walk().SetVelocityManually({0, startImpulse > 0 ? startImpulse : 0});
    if (gravityInfluence == GravityInfluence::None) OverrideBody().Gravity(0);
  }
  engine::Routine OnLongAction() override {
    return Carry(distance, baseDuration, gravityInfluence == GravityInfluence::Full);
  }

 private:
  float distance = 100;
  float startImpulse = 120;  // upwards, in world units per second; 0 for none
  float baseDuration = 0.2f;
  GravityInfluence gravityInfluence = GravityInfluence::Full;
};
ENGINE_CLASS(ShiftSkill);

// A sprint that lasts as long as the button is held. It uses up energy, but the hero can go on when
// none is left. Monsters have no button to release, so they stop when their energy is used up.
class RunSkill : public EnergyMove {
 public:
  RunSkill() : EnergyMove(2) {}

  void OnStop() override { held = false; }

  static void Describe(engine::Description<RunSkill>& d) {
    d.Base<EnergyMove>().Field("removeEnergyEvery", &RunSkill::removeEnergyEvery);
  }

 protected:
  void OnBeforeCast() override {
    EnergyMove::OnBeforeCast();
    held = true;
  }
  engine::Routine OnLongAction() override {
    float untilPaid = removeEnergyEvery;
    while (held) {
      if (untilPaid <= 0) {
        untilPaid = removeEnergyEvery;
        if (!TryPay() && &Owner() != Player::Current()) break;
      }
      const float speed = CharacterStats().movementSpeed.Value() * DirX();
      Walk().SetVelocityManually({speed, Walk().GetVelocityY()});
      co_yield engine::NextStep{};
      untilPaid -= engine::Clock::StepDelta();
    }
    Walk().SetVelocityManually({});
  }
  void OnAfterAction() override { held = false; }

 private:
  float removeEnergyEvery = 0.1f;
  bool held = false;
};
ENGINE_CLASS(RunSkill);

// Rolls forward. Meanwhile the caster takes little damage, and can't be stunned.
class RollSkill : public ExtendedSkill {
 public:
  RollSkill() { animatorTriggerName = "RollStart"; }

  static void Describe(engine::Description<RollSkill>& d) {
    d.Base<ExtendedSkill>()
        .Field("distance", &RollSkill::distance)
        .Field("baseDuration", &RollSkill::baseDuration)
        .Field("obeyGravity", &RollSkill::obeyGravity);
  }

 protected:
  float ActionDuration() const override { return ScaleCast(baseDuration); }
  engine::Routine OnLongAction() override {
    Owner().Effectable().TryApplyEffect(MakeEffect(EffectKind::Shift, ActionDuration()));
    OverrideBody().Facing().Movement().Slippery().AfterImage();
    return Carry(distance, ActionDuration(), obeyGravity);
  }

 private:
  float distance = 100;
  float baseDuration = 0.2f;
  bool obeyGravity = false;
};
ENGINE_CLASS(RollSkill);

// Moves the caster next to its target in an instant. Without a target, moves the caster ahead, to
// the position of the skill's own object.
class Teleport : public ExtendedSkill {
 public:
  bool CanBeUsed(SkillUnavailabilityReason& reason) const override {
    if (!ExtendedSkill::CanBeUsed(reason)) return false;
    const Character* target = Target();
    if (!target || target != lastTarget.Get() || Time().Time() >= lastBegan + apart) return true;
    reason = SkillUnavailabilityReason::Other;
    return false;
  }

  static void Describe(engine::Description<Teleport>& d) {
    d.Base<ExtendedSkill>()
        .Field("targetSeeker", &Teleport::targetSeeker)
        .Field("beside", &Teleport::beside)
        .Field("apart", &Teleport::apart);
  }

 protected:
  void OnBeforeCast() override {
    if (!Target()) return;
    lastTarget = Target();
    lastBegan = Time().Time();
  }
  void OnAction() override {
    const Character* target = Target();
    Owner().Object().SetPosition(target ? PlaceAt(*target) : PlaceAhead());
  }

 private:
  Character* Target() const { return targetSeeker ? targetSeeker->TargetEnemy() : nullptr; }

  // Returns the position beside the target, on the side from which the caster comes. If a wall or a
  // pit is there, returns the position on the other side. If that isn't free either, returns the
  // target's own position.
  engine::Vector2 PlaceAt(const Character& target) const {
    constexpr float farthest = 300;
    constexpr float step = 20;
    const engine::Vector2 there = target.Object().Position();
    const float side = Owner().Object().Position().x < there.x ? -beside : beside;
    const auto floor = GamePhysics::GroundBelow(there, farthest);
    for (const float way : {side, -side}) {
      const engine::Vector2 place = there + engine::Vector2{way, 0};
      const engine::Vector2 withItsBody = there + engine::Vector2{way * 1.5f, 0};
      if (!CanGo(there, withItsBody)) continue;
      const auto ground = GamePhysics::GroundBelow(place, farthest);
      if (!floor || (ground && ground->y > floor->y - step)) return place;
    }
    return there;
  }

  // Returns a position on the ground as far ahead of the caster as the skill's own object is. The
  // ground may be up to highestStep higher there. If a wall, a closed gate or a pit is in the way,
  // looks behind the caster instead. If that isn't possible either, returns the caster's own
  // position.
  engine::Vector2 PlaceAhead() const {
    constexpr float highestStep = 64;
    const engine::Vector2 own = Owner().Object().Position();
    const engine::Vector2 half{0, Owner().Collider()->Bounds().Height() / 2};
    const engine::Vector2 way = Object().Position() - own;
    for (const float side : {way.x, -way.x}) {
      for (const float step : {0.0f, highestStep}) {
        const engine::Vector2 above = own + engine::Vector2{0, step};
        const engine::Vector2 place = above + engine::Vector2{side, way.y};
        if (!CanGo(own, above) || !CanGo(above, place)) continue;
        if (const auto ground = GamePhysics::GroundBelow(place, highestStep)) return *ground + half;
      }
    }
    return own;
  }

  // Shared by all characters: the target of the last teleport, and when that teleport began.
  static inline engine::Ref<Character> lastTarget;
  static inline double lastBegan = 0;

  engine::Ref<TargetSeekerBase> targetSeeker;
  // World units between the target and the caster, who would otherwise be hidden behind the target.
  float beside = 0;
  // Seconds between two teleports to the same target, so that the target can react to each of them.
  float apart = 0;
};
ENGINE_CLASS(Teleport);

}  // namespace
}  // namespace game
