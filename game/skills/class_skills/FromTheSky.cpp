// Skills that strike from above or below: meteors, rains of arrows, spears of ice, storms.
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "game/characters/ILocation.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Directions.h"
#include "game/foundation/GridSnapper.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillTexts.h"
#include "game/skills/bases/GroundRowSkill.h"
#include "game/skills/objects/ArrowRain.h"
#include "game/skills/objects/GuidedProjectile.h"
#include "game/skills/objects/IceSpears.h"
#include "game/skills/objects/Rain.h"

namespace game {
namespace {

// Drops a meteor on the ground ahead. At rank 6 the damage grows with the mana that the caster has
// left.
class MeteorSkill : public AttackSkill {
 public:
  MeteorSkill() {
    damageMultip = 8;
    baseManaCost = 100;
    attackType = AttackType::Spell;
    damageType = DamageType::Fire;
  }

  static void Describe(engine::Description<MeteorSkill>& d) {
    d.Base<AttackSkill>()
        .Needed("projectileTemplate", &MeteorSkill::projectileTemplate)
        .Needed("explosionTemplate", &MeteorSkill::explosionTemplate);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "ManaCost", baseManaCost, Share(-25)},
            {5, "BurningDamage", burningDamageMultip, Times(2)}};
  }
  float DamageMultip() const override {
    constexpr float manaForOnePercent = 5;
    if (Rank() < 6) return damageMultip;
    return damageMultip * (1 + CharacterStats().mana.CurrentValue() / manaForOnePercent / 100);
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::Stun, 1},
            EffectSpec{EffectKind::Burning, 10, burningDamageMultip, 1}.From(4)};
  }

  void OnBeforeCast() override {
    targetPoint = FindTargetPoint();
    // The marker has the size of the explosion, and the target point is in its lower half. This
    // matters if the point lies on a one-way platform, because Mark looks for such platforms only
    // in the lower half.
    Mark({targetPoint - engine::Vector2{45, 20}, targetPoint + engine::Vector2{45, 40}});
  }
  void OnAction() override {
    constexpr float speed = 500;
    auto& meteor = PoolerV3::GetObject(projectileTemplate);
    const engine::Vector2 start = targetPoint + engine::Vector2{-40 * DirX(), 200};
    // Make the hit when the meteor strikes, because its damage depends on the mana left then. If
    // the caster is gone by that time, use the hit made now.
    meteor.Spawn(start, targetPoint, speed,
                 [caster = engine::Ref(this), blast = explosionTemplate, hit = MakeHit(),
                  place = targetPoint] {
                   constexpr float shake = 25;
                   HitData strike = caster ? caster->MakeHit() : hit;
                   IExplosion& explosion = GetInstance(blast);
                   auto& center = dynamic_cast<engine::Component&>(explosion).Object();
                   strike.AddEffects(MakeEffectFactory({KnockBackFrom(&center, {200, 200})}));
                   explosion.Spawn(strike, place);
                   GlobalEvents::CallShake(shake, place);
                 });
  }

 private:
  engine::Vector2 FindTargetPoint() const {
    constexpr float ahead = 64, offset = 30, fallsFrom = 150;
    const engine::Vector2 own = Owner().Object().Position();
    engine::Vector2 point = own + engine::Vector2{ahead * DirX(), 0};
    // If the point is inside a wall, try points above and below it, farther away with each attempt.
    for (int i = 1; GamePhysics::IsInsideDefault(point); ++i) {
      constexpr int tries = 10;
      if (i > tries) {
        point = own;
        break;
      }
      const float height = offset * static_cast<float>((i + 1) / 2) * (i % 2 == 1 ? 1.0f : -1.0f);
      point = own + engine::Vector2{ahead * DirX(), height};
    }
    return GamePhysics::GroundBelow(point, fallsFrom).value_or(own);
  }

  CachedFloat burningDamageMultip = 0.5f;
  engine::TemplateOf<GuidedProjectile> projectileTemplate;
  engine::TemplateOf<IExplosion> explosionTemplate;
  engine::Vector2 targetPoint;
};
ENGINE_CLASS(MeteorSkill);

// Shoots arrows upwards, which then rain on a wide stretch of ground for several seconds.
class RainOfArrowsSkill : public AttackSkill {
 public:
  RainOfArrowsSkill() {
    baseManaCost = 35;
    attackType = AttackType::Range;
  }
  std::string GetDescription() const override {
    return GetDamageLines() + GetDurationString("Duration", duration) + "\n" +
           GetDefaultDescription();
  }

  static void Describe(engine::Description<RainOfArrowsSkill>& d) {
    d.Base<AttackSkill>()
        .Field("hitFrequency", &RainOfArrowsSkill::hitFrequency)
        .Field("duration", &RainOfArrowsSkill::duration)
        .Field("debuffPer", &RainOfArrowsSkill::debuffPer)
        .Field("partAmount", &RainOfArrowsSkill::partAmount)
        .Needed("projectileTemplate", &RainOfArrowsSkill::projectileTemplate)
        .NeededParent("projectileSpawnPoints", &RainOfArrowsSkill::projectileSpawnPoints)
        .Needed("rainTemplate", &RainOfArrowsSkill::rainTemplate)
        .Needed("rainPartTemplate", &RainOfArrowsSkill::rainPartTemplate);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Weakening", debuffPer, Plus(5, "%")},
            {3, "Duration", duration, Share(20)},
            {5, "Duration", duration, Share(35)},
            {6, "Weakening", debuffPer, Plus(10, "%")}};
  }
  EffectSpecs Effects() const override {
    return {{EffectKind::PhysicalWeakness, 2, debuffPer, 1, 50},
            EffectSpec{EffectKind::Slowness, 1, 35, 1}.From(4)};
  }
  void OnAction() override {
    ShootUp();
    constexpr float cell = 16;
    std::vector<engine::Vector2> places;
    GroundSpaceFinder(PhysicalLayers::DefaultLayer, {-1}, {0, 16, 32, 48, 64})
        .GetPointsBothDirections(SnapToGrid(SpawnPosition(), cell), partAmount, 8, 16, places);
    PoolerV3::GetObject(rainTemplate)
        .Spawn({.damageDelay = 0.7f,
                .despawnDelay = 3,
                .hitFrequency = hitFrequency,
                .duration = duration,
                .visualsDuration = duration - 1.25f,
                .partTemplate = rainPartTemplate,
                .positions = places},
               MakeHit());
  }

 private:
  // Shoots one arrow from each child of projectileSpawnPoints, in the direction in which the child
  // is rotated.
  void ShootUp() const {
    constexpr float distance = 500;
    for (engine::SceneObject* from : projectileSpawnPoints->Children()) {
      const engine::Vector2 start = from->Position();
      const engine::Vector2 direction = Rotate({1, 0}, from->LocalRotation());
      PoolerV3::GetObject(projectileTemplate)
          .Spawn(start, start + engine::Vector2{direction.x * DirX(), direction.y} * distance,
                 distance);
    }
  }

  float hitFrequency = 0.2f;
  CachedFloat duration = 5;
  CachedFloat debuffPer = 20;
  int partAmount = 10;
  engine::TemplateOf<GuidedProjectile> projectileTemplate;
  engine::Ref<engine::SceneObject> projectileSpawnPoints;
  engine::TemplateOf<Rain> rainTemplate;
  engine::TemplateOf<RainPart> rainPartTemplate;
};
ENGINE_CLASS(RainOfArrowsSkill);

// An older version of RainOfArrowsSkill: all arrows fall on a single area around the caster.
class RainOfArrowsSkill_ALPHA : public AttackSkill {
 public:
  RainOfArrowsSkill_ALPHA() {
    baseManaCost = 15;
    attackType = AttackType::Range;
    animatorTriggerName = "AngleShot";
  }

  static void Describe(engine::Description<RainOfArrowsSkill_ALPHA>& d) {
    d.Base<AttackSkill>().Needed("rainOfArrowsTemplate",
                                 &RainOfArrowsSkill_ALPHA::rainOfArrowsTemplate);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Times(1.1f)}, {4, "Damage", damageMultip, Times(1.15f)}};
  }
  void OnAction() override {
    constexpr float height = 200, duration = 5, hitFrequency = 0.2f;
    Pooler::GetObject(rainOfArrowsTemplate)
        .Spawn(Owner().Object().Position() + engine::Vector2{0, height}, Owner(), DamageMultip(),
               duration, hitFrequency, {});
  }

 private:
  engine::TemplateOf<RainOfArrows> rainOfArrowsTemplate;
};
ENGINE_CLASS(RainOfArrowsSkill_ALPHA);

// Spears of ice that shoot out of the ground in front of the caster.
class IceSpearsSkill : public AttackSkill {
 public:
  IceSpearsSkill() {
    damageMultip = 4;
    baseManaCost = 50;
    animatorTriggerName = "CastCall";
    attackType = AttackType::Spell;
    damageType = DamageType::Magic;
  }

  static void Describe(engine::Description<IceSpearsSkill>& d) {
    d.Base<AttackSkill>()
        .Field("spawnOffset", &IceSpearsSkill::spawnOffset)
        .Needed("iceSpearsTemplate", &IceSpearsSkill::iceSpearsTemplate);
  }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {4, "ManaCost", baseManaCost, Times(0.5f)},
            {6, "Cooldown", cooldownDuration, Times(0.7f)}};
  }
  void OnBeforeCast() override {
    place = FindPlace();
    constexpr float width = 100, height = 65;  // size of the spears when they are fully out
    const engine::Vector2 half{width / 2 * std::abs(DirX()), 0};
    Mark({place - half, place + half + engine::Vector2{0, height}});
  }
  void OnAction() override {
    Pooler::GetObject(iceSpearsTemplate).Initialize(MakeHit(), place, Dir());
  }

 private:
  // Returns where the spears come out of the ground. If there is no ground within reach below the
  // caster, they appear in the air above the caster.
  engine::Vector2 FindPlace() const {
    constexpr float reach = 200;
    const engine::Vector2 own = Owner().Object().Position();
    if (auto ground = GamePhysics::GroundBelow(own, reach)) {
      return *ground + engine::Vector2{spawnOffset.x * DirX(), spawnOffset.y};
    }
    return own + engine::Vector2{0, reach};
  }

  engine::Vector2 spawnOffset;
  engine::TemplateOf<IceSpears> iceSpearsTemplate;
  engine::Vector2 place;
};
ENGINE_CLASS(IceSpearsSkill);

// Lightning that strikes on both sides of the caster, farther and farther away. An enemy between
// two strikes is hit by both.
class StormCall : public GroundRowSkill {
 public:
  StormCall() {
    damageMultip = 2.5f;
    baseManaCost = 50;
    cooldownDuration = 15;
    animatorTriggerName = "CastCall";
    damageType = DamageType::Lightning;
    amount = 10;
    startOffset = 10;
    spaceBetween = 20;
    frequency = 0.05f;
    flipBlock = false;
    hitsOnce = false;
  }

  static void Describe(engine::Description<StormCall>& d) { d.Base<GroundRowSkill>(); }

 protected:
  RankProgression Ranks() override {
    return {{2, "Damage", damageMultip, Share(10)},
            {3, "StunDuration", stunDuration, Plus(0.5f, "sec")},
            {4, "ManaCost", baseManaCost, Times(0.5f)},
            {5, "Numbness", numbnessDuration, Plus(3, "sec")},
            {6, "Cooldown", cooldownDuration, Times(0.7f)}};
  }
  EffectSpecs Effects() const override {
    return {KnockBackFrom(&Object(), {150, 150}),
            {EffectKind::Stun, stunDuration},
            {EffectKind::Electrification, numbnessDuration},
            {EffectKind::Numbness, numbnessDuration}};
  }
  // Find the points again, because the caster may have moved since the cast began.
  void OnBeforeAction() override { Locate(); }
  void FindPoints(std::vector<engine::Vector2>& points) const override {
    spaceFinder.GetPointsBothDirections(Owner().Object().Position(), amount, startOffset,
                                        spaceBetween, points);
  }

 private:
  CachedFloat stunDuration = 1;
  CachedFloat numbnessDuration = 3;
};
ENGINE_CLASS(StormCall);

// Makes an explosion where the caster strikes the ground, then more on both sides.
class GroundSlamMulti : public GroundRowSkill {
 public:
  GroundSlamMulti() {
    damageMultip = 5;
    baseManaCost = 25;
    attackType = AttackType::Melee;
    startOffset = 38;
    spaceBetween = 38;
    frequency = 0.05f;
    flipBlock = false;
  }
  std::string GetDescription() const override { return GetDefaultDescription(); }

  static void Describe(engine::Description<GroundSlamMulti>& d) { d.Base<GroundRowSkill>(); }

 protected:
  void FindPoints(std::vector<engine::Vector2>& points) const override {
    points.push_back(SpawnPosition());
    spaceFinder.GetPointsBothDirections(SpawnPosition(), amount, startOffset, spaceBetween, points);
  }
};
ENGINE_CLASS(GroundSlamMulti);

}  // namespace
}  // namespace game
