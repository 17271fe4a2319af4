// Skills that shoot many projectiles, one after the other.
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/stats/StatName.h"
#include "game/presentation/sound/SoundPlayers.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/VolleySkill.h"
#include "game/skills/objects/Flames.h"

namespace game {

// For a single projectile both values behave alike, because AllAtOnce() is then true in any case.
ENGINE_ENUM(FlightType, int, Simultaneously, OneByOne);

namespace {

// The float parameters make whole arguments count as floats, so Random(-15, 15) can also give
// fractions.
float Random(float from, float to) { return engine::SharedRandom().Range(from, to); }

// Shoots many arrows within a second. They are of ice if the caster's equipment gives the stat
// ChristmasBarrage.
class Barrage : public VolleySkill {
 public:
  Barrage() {
    damageMultip = 0.85f;
    animatorTriggerName = "Barrage";
  }

  static void Describe(engine::Description<Barrage>& d) {
    d.Base<VolleySkill>()
        .Needed("iceProjectileTemplate", &Barrage::iceProjectileTemplate)
        .Field("iceNailedEffectTemplate", &Barrage::iceNailedEffectTemplate)
        .Field("actionSound", &Barrage::actionSound);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Damage", damageMultip, Share(15)},
            {4, "Piercing", pierceTimes, Plus(1)},
            {5, "Damage", damageMultip, Share(20)},
            {6, "Piercing", pierceTimes, Plus(1)}};
  }
  // Multiplies the factor that ranks raise, the caster's stat and the bonus of ice. At the start,
  // with a stat of 1, ice arrows get 0.85 * 1.2 = 1.02.
  float DamageMultip() const override {
    constexpr float ofIce = 1.2f;
    return damageMultip * CharacterStats().GetStatValue(StatName::BarrageDamageDealt) *
           (IsIce() ? ofIce : 1);
  }
  // The last value is the chance in percent, in the same place as frostChance in IceRainSkill.
  // Plain arrows have no effects.
  EffectSpecs Effects() const override {
    if (!IsIce()) return {};
    return {{EffectKind::Freezing, 2, 0, 0, 15}};
  }
  void Send() override {
    // After an interruption the action still runs until its next wait, and would shoot one more
    // arrow.
    if (Interrupted()) return;
    // IsIce() is asked again for each arrow, so if the stat changes during a volley, the arrows
    // that follow change with it.
    Projectile& arrow = Load(IsIce() ? iceProjectileTemplate : projectileTemplate);
    if (IsIce()) arrow.SetNailed(iceNailedEffectTemplate);
    Shoot(arrow, {500, Random(-15, 15)});
    // The sound is a plain Field and may be left empty, hence the check.
    if (actionSound) GroupSettings{actionSound}.PlayClip(Object().Position());
  }

 private:
  // The one test for ice. Damage, effect, template and nailed look all go through it, so they
  // agree with each other.
  bool IsIce() const { return CharacterStats().GetStatValue(StatName::ChristmasBarrage) > 0; }

  engine::TemplateOf<Projectile> iceProjectileTemplate;
  engine::TemplateOf<NailedEffectV2> iceNailedEffectTemplate;
  engine::Ref<SoundGroup> actionSound;  // played for each arrow
};
ENGINE_CLASS(Barrage);

// Shoots splinters of ice that fly up, and then steer towards enemies by themselves.
class IceRainSkill : public VolleySkill {
 public:
  IceRainSkill() {
    baseManaCost = 15;
    attackType = AttackType::Spell;
    damageType = DamageType::Cold;
  }

  static void Describe(engine::Description<IceRainSkill>& d) {
    d.Base<VolleySkill>()
        .Field("frostChance", &IceRainSkill::frostChance)
        .Field("speed", &IceRainSkill::speed)
        .Field("rotateSpeed", &IceRainSkill::rotateSpeed);
  }

 protected:
  // Rank 3 lowers the mana cost from 15 to 10, and rank 5 raises the chance of frost from 10 to 20
  // percent.
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Times(1.1f)},
            {3, "ManaCost", baseManaCost, Plus(-5)},
            {4, "Damage", damageMultip, Times(1.15f)},
            {5, "FrostChance", frostChance, Plus(10, "%")},
            {6, "Damage", damageMultip, Times(1.2f)}};
  }
  // The Christmas stat adds a second row with its own chance of 5 percent, and leaves the chance
  // of frost as it is.
  EffectSpecs Effects() const override {
    EffectSpecs rows{{EffectKind::Frost, 3, 0, 0, frostChance}};
    if (IsChristmas()) rows.push_back({EffectKind::Freezing, 5, 0, 0, 5});
    return rows;
  }
  // The random velocity shapes only the start, at an angle between about 20 and 45 degrees
  // upwards. The members speed and rotateSpeed go to WithAiming and govern the steering.
  void Send() override {
    Projectile& splinter = Load().SetScatter().WithAiming(speed, rotateSpeed);
    if (IsChristmas()) splinter.SetPiercing(1);
    Throw(splinter, {Random(120, 240), Random(90, 120)});
  }

 private:
  bool IsChristmas() const { return CharacterStats().GetStatValue(StatName::ChristmasIceRain) > 0; }

  CachedFloat frostChance = 10;
  float speed = 200;
  float rotateSpeed = 500;
};
ENGINE_CLASS(IceRainSkill);

// Shoots globs of acid that burst where they land.
class AcidRainSkill : public VolleySkill {
 public:
  AcidRainSkill() {
    damageMultip = 0.5f;
    baseManaCost = 15;
    attackType = AttackType::Spell;
    damageType = DamageType::Poison;
  }

  static void Describe(engine::Description<AcidRainSkill>& d) {
    d.Base<VolleySkill>()
        .Field("minVelocity", &AcidRainSkill::minVelocity)
        .Field("maxVelocity", &AcidRainSkill::maxVelocity);
  }

 protected:
  // Ranks 3 and 5 have no rows, because Effects() adds slowness and stun from these ranks on. The
  // two rows for projectiles add up to 8 more globs at rank 6.
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {4, "Projectiles", projectiles, Plus(3)},
            {6, "Projectiles", projectiles, Plus(5)}};
  }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Slowness, 2, 30, 3, 25}.From(3),
            EffectSpec{EffectKind::Stun, 1, 0, 0, 10}.From(5)};
  }
  // Both components are drawn separately, so a glob can be fast forward and still low, or the
  // other way round.
  void Send() override {
    Throw(Load().SetScatter(),
          {Random(minVelocity.x, maxVelocity.x), Random(minVelocity.y, maxVelocity.y)});
  }

 private:
  engine::Vector2 minVelocity{120, 90};
  engine::Vector2 maxVelocity{240, 120};
};
ENGINE_CLASS(AcidRainSkill);

// Shoots fireballs that set the ground on fire where their flight ends.
class FlameRainSkill : public VolleySkill {
 public:
  FlameRainSkill() {
    damageMultip = 0.5f;
    attackType = AttackType::Spell;
    damageType = DamageType::Fire;
  }

  static void Describe(engine::Description<FlameRainSkill>& d) {
    d.Base<VolleySkill>()
        .Field("blockFlip", &FlameRainSkill::blockFlip)
        .Field("projectileDelay", &FlameRainSkill::projectileDelay)
        .Field("fireDamageMultip", &FlameRainSkill::fireDamageMultip)
        .Field("fireEffects", &FlameRainSkill::fireEffects)
        .Field("flames", &FlameRainSkill::flames);
  }

 protected:
  // The wait between two balls comes from the skill's own field and is scaled like the rest of the
  // cast.
  float Pause() const override { return ScaleCast(projectileDelay); }
  // Zero velocity means "not aimed yet" to Send(). Without the reset, a new cast would go on from
  // the last ball of the cast before and never aim again.
  void OnBeforeCast() override {
    if (blockFlip) OverrideBody().Facing();
    velocity = {};
  }
  void Send() override {
    constexpr float burnsFor = 5;
    Projectile& ball = Load();
    // Only the first ball of a cast is aimed. Each further ball flies a little higher or lower than
    // the one before.
    if (velocity == engine::Vector2{}) velocity = Aim({200, 0}, ball.GetSize());
    // The change stays in the member, so the deviations add up: the first ball is at most 40 off
    // the aimed vertical speed, the third up to 120.
    velocity.y += Random(-40, 40);
    // The ground fire takes its effects from the authored fireEffects, while the ball itself hits
    // with MakeHit().
    HitData fire{&Owner(), fireDamageMultip, AttackType::Spell, damageType,
                 MakeEffectFactory(fireEffects)};
    // The callback is set before Spawn, so that it is there even if the flight ends at once. It
    // holds copies of the flames and the hit, because it runs later, when Send() has long
    // returned.
    ball.SetDespawnCallback([burst = flames, fire](engine::Vector2 position) {
          burst.Burst(position, fire, burnsFor);
        })
        .Spawn(MakeHit(), ShotStart(ball.GetSize()), velocity);
  }

 private:
  bool blockFlip = false;
  float projectileDelay = 0.2f;
  float fireDamageMultip = 0.25f;  // factor for the damage of the burning ground
  EffectSpecs fireEffects;
  Flames flames;
  // Velocity of the latest ball, kept from one Send() to the next within a cast.
  engine::Vector2 velocity;
};
ENGINE_CLASS(FlameRainSkill);

// Shoots projectiles either all at once, one above the other, or one by one.
class GenericProjectileSkill : public VolleySkill {
 public:
  GenericProjectileSkill() {
    projectiles = 1;
    nail = true;
  }

  static void Describe(engine::Description<GenericProjectileSkill>& d) {
    d.Base<VolleySkill>()
        .Field("speed", &GenericProjectileSkill::speed)
        .Field("flightType", &GenericProjectileSkill::flightType)
        .Field("frequency", &GenericProjectileSkill::frequency)
        .Field("autoaim", &GenericProjectileSkill::autoaim)
        .Field("blockFlip", &GenericProjectileSkill::blockFlip);
  }

 protected:
  // Decides which of two routes sends the projectiles. ActionDuration, OnAction and OnLongAction
  // all ask it, so they must keep to the same answer: either OnAction sends everything, or the
  // volley calls Send() one by one.
  bool AllAtOnce() const { return projectiles == 1 || flightType == FlightType::Simultaneously; }
  float Pause() const override { return ScaleCast(frequency); }
  float ActionDuration() const override { return AllAtOnce() ? 0 : VolleySkill::ActionDuration(); }
  void OnBeforeCast() override {
    constexpr float height = 8;
    if (blockFlip) OverrideBody().Facing();
    MarkWay(engine::Rect::FromCenter(SpawnPosition(), {0, height}), speed);
  }
  // Stacks the projectiles around the usual start point, from top to bottom. Three of them get the
  // offsets 5, 0 and -5, four get 7.5, 2.5, -2.5 and -7.5, and a single one gets 0.
  void OnAction() override {
    constexpr float distance = 5;
    if (!AllAtOnce()) return;
    const float top = distance / 2 * static_cast<float>(projectiles - 1);
    for (int i = 0; i < projectiles; ++i) SendFrom({0, top - distance * static_cast<float>(i)});
  }
  // The empty routine keeps the volley from sending again what OnAction has already sent.
  engine::Routine OnLongAction() override {
    return AllAtOnce() ? engine::Routine() : VolleySkill::OnLongAction();
  }
  void Send() override { SendFrom({}); }

 private:
  // The offset moves only the start point, and Aim isn't told about it. Without autoaim the
  // projectile flies level, and DirX() has to supply the direction.
  void SendFrom(engine::Vector2 offset) {
    Projectile& projectile = Load();
    const engine::Vector2 ahead{speed * DirX(), 0};
    const engine::Vector2 size = projectile.GetSize();
    projectile.Spawn(MakeHit(), ShotStart(size) + offset, autoaim ? Aim({speed, 0}, size) : ahead);
  }

  float speed = 500;
  FlightType flightType = FlightType::Simultaneously;
  // Used as the pause between two projectiles, so a greater value means slower shooting.
  float frequency = 0.1f;
  bool autoaim = true;
  bool blockFlip = false;
};
ENGINE_CLASS(GenericProjectileSkill);

}  // namespace
}  // namespace game
