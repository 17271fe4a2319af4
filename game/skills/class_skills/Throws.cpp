// Skills that throw something: knives, waves of air, bottles.
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/CharacterAnimator.h"
#include "game/characters/ai/Targeter.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/effects/status/Effectable.h"
#include "game/foundation/Directions.h"
#include "game/foundation/Pools.h"
#include "game/foundation/collections/LoopedList.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/AttackSkill.h"
#include "game/skills/objects/CompositeProjectile.h"
#include "game/skills/objects/Flames.h"
#include "game/skills/objects/ManualScatterProjectile.h"

namespace game {
namespace {

// Shoots one aimed projectile. The components of its template decide what it does on its way.
class ProjectileSkill : public AttackSkill {
 public:
  // The projectile template is marked Needed, while speed is a plain Field with a default of 200.
  static void Describe(engine::Description<ProjectileSkill>& d) {
    d.Base<AttackSkill>()
        .Field("speed", &ProjectileSkill::speed)
        .Needed("projectileTemplate", &ProjectileSkill::projectileTemplate);
  }

 protected:
  // Aim looks for targets from the skill's object, because an enemy may be closer than the point
  // where the projectile starts.
  void OnInitialized() override { checkAreaStartPoint = &Object(); }
  // The projectile leaves the pool before anything is aimed, because ShotStart and Aim both work
  // with its size. Aim gets the speed as a plain {speed, 0} without the factor DirX(), unlike the
  // skills here that fly straight ahead and multiply by it themselves.
  void OnAction() override {
    CompositeProjectile& projectile = PoolerV3::GetObject(projectileTemplate);
    const engine::Vector2 size = projectile.GetSize();
    projectile.Spawn(MakeHit(), ShotStart(size), Aim({speed, 0}, size));
  }

 private:
  float speed = 200;
  engine::TemplateOf<CompositeProjectile> projectileTemplate;
};
ENGINE_CLASS(ProjectileSkill);

// A fast knife that makes enemies bleed. If the caster is invisible, each throw shortens the
// invisibility.
class KnifeThrowSkill : public AttackSkill {
 public:
  KnifeThrowSkill() { baseManaCost = 5; }
  // Shows the bleeding as a range from one wound to the full stack. With the starting factor 0.2
  // and 10 wounds, it runs from 0.2 to 2 times the damage.
  std::string GetDescription() const override {
    return GetDamageLines() +
           GetValueString("BleedingDamage",
                          GetDamageString(bleedingDamageMultip, damageType) + " - " +
                              GetDamageString(bleedingDamageMultip * mostWounds, damageType)) +
           "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<KnifeThrowSkill>& d) {
    d.Base<AttackSkill>()
        .Field("bleedingDamageMultip", &KnifeThrowSkill::bleedingDamageMultip)
        .Needed("knifeTemplate", &KnifeThrowSkill::knifeTemplate)
        .Needed("invisKnifeTemplate", &KnifeThrowSkill::invisKnifeTemplate);
  }

 protected:
  // The even ranks strengthen the hit itself, the odd ones the bleeding.
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "BleedingDamage", bleedingDamageMultip, Share(20)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "BleedingDamage", bleedingDamageMultip, Share(30)},
            {6, "Damage", damageMultip, Times(1.2f)}};
  }
  // The values are the duration, the damage factor of one wound and the most wounds at a time.
  // GetDescription uses the same two members, so text and effect stay in step.
  EffectSpecs Effects() const override {
    return {{EffectKind::Bleeding, 5, bleedingDamageMultip, mostWounds}};
  }
  // The list keeps its place between casts, so the two throwing animations alternate.
  void OnBeforeCast() override { Animator().SetTrigger(animationNames.GetNext()); }
  void OnAction() override {
    // A fixed size stands in for GetSize(), so both kinds of knife start and aim alike.
    constexpr engine::Vector2 size{5, 5};
    // At most 15 up or down against 500 forward, so before aiming a knife strays by less than 2
    // degrees.
    const float aside = engine::SharedRandom().Range(-15.0f, 15.0f);
    auto& knife = PoolerV3::GetObject(CastInvisible() ? invisKnifeTemplate : knifeTemplate);
    knife.Spawn(MakeHit(), ShotStart(size), Aim({500, aside * DirX()}, size));
  }
  // Shortens the first invisibility it finds and returns at once, so one throw shortens at most
  // one effect, and the list isn't walked any further after the change. The cut is passed through
  // ScaleCast, like the other times of a cast.
  void OnAfterCast() override {
    if (!CastInvisible()) return;
    const auto isInvisibility = OfKind(EffectKind::Invisibility);
    for (const auto& effect : Owner().Effectable().ActiveEffects()) {
      if (isInvisibility(*effect)) return effect->RemoveDuration(ScaleCast(0.5f));
    }
  }

 private:
  // Limits the stacks in Effects() and gives the upper end of the range in GetDescription().
  static constexpr int mostWounds = 10;
  CachedFloat bleedingDamageMultip = 0.2f;
  engine::TemplateOf<CompositeProjectile> knifeTemplate;
  engine::TemplateOf<CompositeProjectile> invisKnifeTemplate;
  LoopedList<std::string> animationNames{{"KnifeThrow0", "KnifeThrow1"}};
};
ENGINE_CLASS(KnifeThrowSkill);

// A cutting wave of air that flies a short way. Its first hit gives energy for the berserker mode.
class AirDissectionSkill : public AttackSkill {
 public:
  AirDissectionSkill() {
    damageMultip = 1.5f;
    baseManaCost = 20;
  }

  static void Describe(engine::Description<AirDissectionSkill>& d) {
    d.Base<AttackSkill>()
        .Field("speed", &AirDissectionSkill::speed)
        .Field("lifeTime", &AirDissectionSkill::lifeTime)
        .Needed("dissectionTemplate", &AirDissectionSkill::dissectionTemplate);
  }

 protected:
  // Rank 4 has no row here, because its gain is the slowness that Effects() adds from that rank
  // on.
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "Damage", damageMultip, Share(10)},
            {5, "Damage", damageMultip, Share(15)},
            {6, "FlightSpeed", speed, Share(25)}};
  }
  EffectSpecs Effects() const override {
    return {EffectSpec{EffectKind::Slowness, 1, 50, 1}.From(4)};
  }
  // The hit callback is set before Spawn, so it is in place even for an enemy right in front of
  // the caster. It is made anew for each cast, so each wave can give its energy once. The velocity
  // goes straight ahead, with no call to Aim.
  void OnAction() override {
    CompositeProjectile& wave = PoolerV3::GetObject(dissectionTemplate);
    wave.SetHitCallback(RageOnce(5));
    wave.Spawn(MakeHit(), ShotStart(wave.GetSize()), {speed * DirX(), 0}, lifeTime);
  }

 private:
  // Speed and lifeTime together set the reach: 300 * 0.45 is 135 units. The bonus of rank 6
  // therefore also makes the wave fly farther, since lifeTime stays as it is.
  CachedFloat speed = 300;
  float lifeTime = 0.45f;
  engine::TemplateOf<CompositeProjectile> dissectionTemplate;
};
ENGINE_CLASS(AirDissectionSkill);

// Throws a fan of knives. If the caster is invisible, each knife poisons twice as much, and the
// invisibility ends.
class PoisonedKnivesThrow : public AttackSkill {
 public:
  PoisonedKnivesThrow() { baseManaCost = 25; }
  // The hit and the poison are separate: the poison lines name DamageType::Poison themselves and
  // don't depend on damageType. The range runs from one stack to mostStacks, at first from 1 to 20
  // times the damage.
  std::string GetDescription() const override {
    return GetDamageLines() +
           GetValueString(
               "PoisonDamage",
               GetDamageString(poisonDamageMultip, DamageType::Poison) + " - " +
                   GetDamageString(poisonDamageMultip * mostStacks, DamageType::Poison)) +
           "\n" + GetDurationString("Duration", poisonDuration) + "\n" + GetDefaultDescription();
  }

  // The member speed is read under the key baseForce, so look for that name in the content data.
  static void Describe(engine::Description<PoisonedKnivesThrow>& d) {
    d.Base<AttackSkill>()
        .Field("poisonDamageMultip", &PoisonedKnivesThrow::poisonDamageMultip)
        .Field("poisonDuration", &PoisonedKnivesThrow::poisonDuration)
        .Field("knivesAmount", &PoisonedKnivesThrow::knivesAmount)
        .Field("baseForce", &PoisonedKnivesThrow::speed)
        .Field("start", &PoisonedKnivesThrow::start)
        .Field("end", &PoisonedKnivesThrow::end)
        .Needed("knifeTemplate", &PoisonedKnivesThrow::knifeTemplate);
  }

 protected:
  // The numbers grow in place: rank 4 takes the poison from 10 to 15 seconds, and rank 6 the fan
  // from 5 to 7 knives. The fan keeps its edges, so more knives fly closer together.
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "PoisonDamage", poisonDamageMultip, Share(20)},
            {4, "Duration", poisonDuration, Plus(5, "sec")},
            {5, "PoisonDamage", poisonDamageMultip, Share(30)},
            {6, "Projectiles", knivesAmount, Plus(2)}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Poisoning, poisonDuration, poisonDamageMultip, mostStacks}};
  }
  // Each knife gets its own HitData, so the extra poison of an invisible caster is added once per
  // knife and doesn't pile up over the loop. MakeHit already brings the effects of the skill, and
  // adding Effects() once more doubles them.
  void OnAction() override {
    for (engine::Vector2 direction : GetVectorsBetween(knivesAmount, start, end)) {
      HitData hit = MakeHit();
      if (CastInvisible()) hit.AddEffects(MakeEffectFactory(Effects()));
      // Without Normalized() the outer knives would be faster than the middle one: {1, 0.2} is
      // about 1.02 long, which would give 510 instead of 500.
      const engine::Vector2 velocity = direction.Normalized() * speed;
      CompositeProjectile& knife = PoolerV3::GetObject(knifeTemplate);
      // Only x is mirrored by DirX(), so the fan opens up and down in the same way on both sides.
      knife.Spawn(hit, ShotStart(knife.GetSize()), {velocity.x * DirX(), velocity.y});
    }
  }
  // Runs after the action, when the knives have already been thrown with their extra poison.
  void OnAfterCast() override {
    if (CastInvisible()) EndInvisibility(Owner());
  }

 private:
  static constexpr int mostStacks = 20;
  CachedFloat poisonDamageMultip = 1;
  CachedFloat poisonDuration = 10;
  CachedInt knivesAmount = 5;
  float speed = 500;
  // The upper and lower edge of the fan for a caster who faces right, each about 11 degrees from
  // the horizontal.
  engine::Vector2 start{1, 0.2f};
  engine::Vector2 end{1, -0.2f};
  engine::TemplateOf<CompositeProjectile> knifeTemplate;
};
ENGINE_CLASS(PoisonedKnivesThrow);

// Throws a burning bottle at the nearest enemy. It explodes, and sets the ground around on fire.
class MolotovCocktailSkill : public AttackSkill {
 public:
  MolotovCocktailSkill() {
    damageMultip = 6;
    baseManaCost = 25;
    charges = 3;
    attackType = AttackType::Range;
    damageType = DamageType::Fire;
  }
  // Lists the blast and the burning effect. The factor of the burning ground, fireDamageMultip, is
  // not part of the text.
  std::string GetDescription() const override {
    return GetValueString("Damage", GetDamageString(DamageMultip(), damageType)) + "\n" +
           GetValueString("BurningDamage", GetDamageString(burningDamageMultip, damageType)) +
           "\n" + GetDamageTypeString(damageType) + "\n" + GetDefaultDescription();
  }

  static void Describe(engine::Description<MolotovCocktailSkill>& d) {
    d.Base<AttackSkill>()
        .Field("fireDamageMultip", &MolotovCocktailSkill::fireDamageMultip)
        .Field("burningDamageMultip", &MolotovCocktailSkill::burningDamageMultip)
        .Needed("targetSeeker", &MolotovCocktailSkill::targetSeeker)
        .Needed("projectileTemplate", &MolotovCocktailSkill::projectileTemplate)
        .Needed("explosionTemplate", &MolotovCocktailSkill::explosionTemplate)
        .Field("flames", &MolotovCocktailSkill::flames);
  }

 protected:
  // The rows for BurningDamage strengthen both the blast and the burning ground, because both take
  // their effect from Burning(). The factor fireDamageMultip doesn't grow with rank.
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "BurningDamage", burningDamageMultip, Share(20)},
            {4, "Damage", damageMultip, Share(15)},
            {5, "BurningDamage", burningDamageMultip, Share(30)},
            {6, "Damage", damageMultip, Share(20)}};
  }
  // These effects belong to the blast. The knock-back is given the thrower's object as its source,
  // not the place where the bottle breaks.
  EffectSpecs Effects() const override {
    return {KnockBackFrom(&Owner().Object(), {100, 100}), {EffectKind::Stun, 1.5f}, Burning()};
  }
  float ActionDuration() const override {
    constexpr float throwDuration = 0.2f;
    return ScaleCast(throwDuration);
  }
  // The bottle is thrown at once, and the wait after it only fills the rest of the action. The
  // bottle may live 2 seconds and the action lasts about 0.2, so the callback usually runs when
  // the cast is long over.
  engine::Routine OnLongAction() override {
    constexpr float lifeTime = 2;
    ManualScatterProjectile& bottle = PoolerV3::GetObject(projectileTemplate);
    bottle.Spawn(SpawnPosition(), Destination(), CastInvisible() ? 75 : 50, lifeTime,
                 Owner().Side(), WhenItBreaks(bottle));
    co_yield engine::Seconds{ActionDuration()};
  }
  void OnAfterCast() override {
    if (CastInvisible()) EndInvisibility(Owner());
  }

 private:
  EffectSpec Burning() const { return {EffectKind::Burning, 5, burningDamageMultip, 1}; }

  // Picks the enemy with the least AimingOrder, or a point ahead if none qualifies. Pairs compare
  // their bool first and their distance second, so {false, 90} wins over {true, 20}. On a tie the
  // enemy found first stays.
  engine::Vector2 Destination() const {
    const engine::Vector2 from = Owner().Object().Position();
    const IDamageable* best = nullptr;
    std::pair<bool, float> least;
    for (engine::Collider* each : targetSeeker->GetColliders()) {
      const auto* enemy = each->Object().Get<IDamageable>();
      if (!enemy || !CanBeAttackedBy(*enemy, Owner().Side())) continue;
      if (!CanLob(Owner(), *each)) continue;
      const auto order = AimingOrder(*enemy, Distance(enemy->Position(), from));
      // The check of best is needed for the first candidate: least starts as {false, 0}, and no
      // order with a distance of 0 or more is below that.
      if (best && order >= least) continue;
      best = enemy;
      least = order;
    }
    if (best) return best->Position();
    constexpr float usualDistance = 75;
    // Without an enemy the bottle lands between 56.25 and 93.75 units ahead of the spawn position,
    // so repeated throws don't all hit one spot.
    const float about = engine::SharedRandom().Range(0.75f, 1.25f);
    return SpawnPosition() + engine::Vector2{usualDistance * about * DirX(), 0};
  }

  // The callback copies all that it needs, because the thrower may be gone when the bottle breaks.
  ManualScatterProjectile::TriggerCalback WhenItBreaks(ManualScatterProjectile& bottle) const {
    // The fire on the ground carries just Burning(), so standing in it neither stuns nor knocks
    // back as the blast does.
    const HitData fire{&Owner(), fireDamageMultip, AttackType::Spell, damageType,
                       MakeEffectFactory({Burning()})};
    // The captures are worked out at the throw, so the caster's invisibility at that moment
    // decides the 1.5 times stronger hit and the 7.5 seconds of fire, whatever happens during the
    // flight.
    return [thrown = &bottle, blast = explosionTemplate, hit = MakeHit(CastInvisible() ? 1.5f : 1),
            burst = flames, fire,
            seconds = CastInvisible() ? 7.5f : 5.0f](engine::Collider&, engine::Vector2 position) {
      // The bottle is given back first. The blast and the flames don't need it any more, since the
      // position comes in as an argument.
      thrown->Release();
      GetInstance(blast).Spawn(hit, position);
      burst.Burst(position, fire, seconds);
    };
  }

  CachedFloat fireDamageMultip = 0.5f;     // factor for the damage of the burning ground
  CachedFloat burningDamageMultip = 0.5f;  // factor for the damage of the effect Burning
  // Its colliders are the candidates among which Destination() chooses, so its shape limits how
  // far an enemy can be picked.
  engine::Ref<OverlapTrigger> targetSeeker;
  engine::TemplateOf<ManualScatterProjectile> projectileTemplate;
  engine::TemplateOf<IExplosion> explosionTemplate;
  Flames flames;
};
ENGINE_CLASS(MolotovCocktailSkill);

}  // namespace
}  // namespace game
