// Tests how single skills behave: how often they hit, whom they hit, and what they leave behind.
#include "engine/content/Describe.h"
#include "engine/graphics/RenderSystem.h"
#include "game/characters/damage/Explosion.h"
#include "game/characters/damage/Projectile.h"
#include "game/characters/looks/NailedEffect.h"
#include "game/characters/stats/StatName.h"
#include "game/core/GlobalEvents.h"
#include "game/effects/kinds/StatusEffect.h"
#include "game/foundation/Pools.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/objects/Landmine.h"
#include "tests/game/skills/CasterTest.h"

namespace game {
namespace {

// Counts how often an event is raised. The JSON of an event names the method to call as text, so
// Describe must register Ring under exactly the name that the tests write after 'call'.
class Bell : public engine::Component {
 public:
  int rung = 0;

  void Ring() { ++rung; }
  static void Describe(engine::Description<Bell>& d) { d.Method("Ring", &Bell::Ring); }
};
ENGINE_CLASS(Bell);

}  // namespace

// Gives the tests a pool and two shared templates, an arrow and a blast. The pool lives as long as
// the test, so a test that looks at projectiles in several cases must empty it between them.
class SkillFamilies : public CasterTest {
 protected:
  SkillFamilies() {
    world.Make<Pooler>("pool");
    AddContent("arena/arrow", arrowText);
    AddContent("arena/blast", R"({'layer': 10, 'components': {
        'BoxCollider': {'size': [20, 60], 'trigger': true}, 'Body': {'kind': 'Kinematic'},
        'Explosion': {'collider': '.', 'disableObjectIn': 30}}})");
  }

  // Reports only that the cast has begun. The world must run before its hits can be seen.
  bool Cast(Character& caster) { return caster.SkillCaster().TryCast(*caster.Skills().front()); }

  // Returns how many hits the target takes from one cast.
  int CountHits(Character& caster, Character& target) {
    struct Counter : engine::Tracked {
      int hits = 0;
      void Count(const HitResult&) { ++hits; }
    } counter;
    // Counts events instead of lost health, so the result doesn't depend on the damage of a single
    // hit. The target must survive all hits, and the 7 seconds below must be longer than the casts
    // that are counted.
    target.Stats().health.DamageTakenEvent.Add(&counter, &Counter::Count);
    EXPECT_TRUE(Cast(caster));
    world.Run(7);
    return counter.hits;
  }
};

// For WhirlOfBlades, 50 more attack speed gives about half as many hits again: 17 x 1.5 = 25.5, of
// which 25 take place. The hits of Incineration and LaserSkill must not depend on the attack
// speed.
TEST_F(SkillFamilies, HitAsOftenAsTheyShould) {
  struct {
    const char* skill;
    float attackSpeed;
    int hits;
  } cases[] = {{"Cyclone", 0, 7},          {"WhirlOfBlades", 0, 17}, {"WhirlOfBlades", 50, 25},
               {"RepeatingAttack", 0, 20}, {"Incineration", 0, 20},  {"Incineration", 100, 20},
               {"LaserSkill", 0, 5},       {"LaserSkill", 100, 5}};
  for (auto [kind, speed, hits] : cases) {
    // The box is very wide, so that a target that gets pushed away is still hit.
    auto& caster = MakeCaster("{'components': {'OverlapBoxTrigger': {'size': [2000, 80]}, '" +
                              std::string(kind) + "': {'overlapTrigger': '.'}}}");
    caster.Stats().AddModifier(StatName::AttackSpeed, speed, ModifierType::Flat);
    auto& target = MakeFighter({40, 20}, Side::Wild);
    // Keeps the target alive through the whole cast, because its death would end the count early.
    target.Stats().AddModifier(StatName::Health, 100000, ModifierType::Flat);
    world.Run(0.1);
    EXPECT_EQ(CountHits(caster, target), hits) << kind << " at " << speed;
    // Removes both characters, so that the next pair stands alone at the same place.
    target.Object().Destroy();
    caster.Object().Destroy();
    world.Frames(1);
  }
}

// After an interruption, Barrage shoots no further arrow. AcidRainSkill still sends out one more
// projectile.
TEST_F(SkillFamilies, StopWhenTheyAreInterrupted) {
  // The second text is inserted into the JSON of the skill. Barrage takes a second template there,
  // and the text ends with a comma because another entry follows.
  for (auto [kind, extra, sent] :
       {std::tuple{"Barrage", "'iceProjectileTemplate': 'arena/arrow', ", 3},
        {"AcidRainSkill", "", 4}}) {
    auto& caster = MakeCaster("{'components': {'" + std::string(kind) + "': {" + extra +
                              "'projectileTemplate': 'arena/arrow', 'interruptable': true}}}");
    world.Run(0.1);
    ASSERT_TRUE(Cast(caster));
    // The interruption comes in the middle of the cast. The count is taken half a second later, so
    // that projectiles that are still sent out show up in it.
    world.Run(0.25);
    caster.Skills().front()->TryInterrupt();
    world.Run(0.5);
    int arrows = 0;
    // Get returns one Projectile for each object, so an object that carries several of them is
    // counted once.
    for (auto* arrow : world.scene.FindAll<Projectile>(true))
      arrows += arrow->Object().Get<Projectile>() == arrow;
    EXPECT_EQ(arrows, sent) << kind;
    // Otherwise the arrows of the first skill would also be counted for the second one.
    Pooler::Instance()->DestroyAllObjects();
    caster.Object().Destroy();
    world.Frames(1);
  }
}

// Each attack of the series has the damage of its own entry in the JSON, but the durations of the
// next entry. For example, the first attack takes 0.3 seconds until it hits. After a long pause,
// the series begins again with its first attack.
TEST_F(SkillFamilies, AttacksOfASeriesFollowEachOther) {
  auto& caster = MakeCaster(R"({'layer': 10, 'components': {
      'BoxCollider': {'offset': [20, 0], 'size': [30, 40], 'trigger': true},
      'BaseStrike': {'collider': '.', 'series': [
        {'damageMultip': 1, 'baseCastDuration': 0.2, 'baseCastEndDuration': 0.1},
        {'damageMultip': 2, 'baseCastDuration': 0.3, 'baseCastEndDuration': 0.1},
        {'damageMultip': 3, 'baseCastDuration': 0.4, 'baseCastEndDuration': 0.2}]}}})");
  auto& target = MakeFighter({22, 20}, Side::Wild);
  world.Run(0.1);
  float before = 0;
  // Casts once and checks both the damage and its time. With a start of 0.3, nothing may be lost
  // after 0.27 seconds, and the full damage must be done after 0.36. The wait for the end then
  // lets the cast finish, so that the next one can begin. A failed assertion leaves only this
  // lambda, and the later strikes still run.
  auto strike = [&](float expected, double start, double end) {
    ASSERT_TRUE(Cast(caster));
    world.Run(start - 0.03);
    EXPECT_EQ(LostHealth(target), before);
    world.Run(0.09);
    EXPECT_NEAR(LostHealth(target) - before, expected, 0.5);
    before = LostHealth(target);
    world.Run(end);
  };
  // The damage goes through the entries in order and returns to the first: 100, 200, 300, 100. The
  // times run one entry ahead: 0.3, 0.4, 0.2, 0.3.
  strike(100, 0.3, 0.1);
  strike(200, 0.4, 0.2);
  strike(300, 0.2, 0.1);
  strike(100, 0.3, 0.1);
  // Without this pause, the next strike would be the second of the series, with a damage of 200.
  world.Run(1);
  strike(100, 0.3, 0.1);
}

TEST_F(SkillFamilies, OnlySomeEvadedAttacksShakeTheCamera) {
  constexpr const char* shape = "'OverlapBoxTrigger': {'offset': [20, 0], 'size': [40, 40]}";
  struct {
    std::string skill;
    int shakes;
  } cases[] = {{"'StrikeSeries': {'overlapTrigger': '.', 'series': [{'damageMultip': 1}]}", 1},
               {"'MeleeStrike': {'overlapTrigger': '.'}", 0},
               {"'AttactSeriesSkill': {'series': [{'overlapTrigger': '.'}]}", 0}};
  // Registered once for all cases, so the count is reset before each cast. The struct has no name,
  // which is why its method is given through decltype.
  struct : engine::Tracked {
    int shakes = 0;
    void Count(float, engine::Vector2) { ++shakes; }
  } felt;
  GlobalEvents::ShakeDistanceEvent.Add(&felt, &decltype(felt)::Count);
  for (const auto& [skill, expected] : cases) {
    auto& caster = MakeCaster("{'components': {" + std::string(shape) + ", " + skill + "}}");
    auto& target = MakeFighter({22, 20}, Side::Wild);
    // With a chance of 100 the target evades the attack, so a shake that is counted can't come
    // from a hit that does damage.
    target.Stats().evasionChance.SetBaseValue(100);
    world.Run(0.1);
    felt.shakes = 0;
    ASSERT_TRUE(Cast(caster));
    world.Run(0.5);
    EXPECT_EQ(LostHealth(target), 0);
    EXPECT_EQ(felt.shakes, expected) << skill;
    caster.Object().Destroy();
    target.Object().Destroy();
    world.Frames(1);
  }
}

// When a skill hits nobody, the events for its hits must not be raised.
TEST_F(SkillFamilies, RaiseEventsForTheirHits) {
  // Calls Ring on the Bell, which sits on the same object as the skill.
  const std::string ring = "[{'on': '.', 'call': 'Ring'}]";
  const std::string leap =
      "'JumpAttack': {'targetChecker': '.', 'hitTrigger': '.', 'hitEvent': " + ring + "}";
  const std::string combo = "'AttactSeriesSkill': {'series': [{'overlapTrigger': '.'}], ";
  // The cases show how often each event is raised. The hitEvent of JumpAttack and the hitAnyEvent
  // of the series come once, even if two enemies are hit. The hitEvent of the series comes once
  // for each enemy. Slash rings three times although no enemy is there.
  struct {
    std::string skill;
    int enemies;
    int rings;
  } cases[] = {
      {leap, 2, 1},
      {leap, 0, 0},
      {"'Slash': {'knockPoint': '.', 'overlapTrigger': '.', 'slashEvent': " + ring + "}", 0, 3},
      // The skill strikes twice, and each time touches three enemies and the caster: that makes 8.
      {"'RepeatingAttack': {'duration': 0.2, 'overlapTrigger': '.', 'attackEvent': " + ring + "}",
       3, 8},
      {combo + "'hitEvent': " + ring + "}", 2, 2},
      {combo + "'hitAnyEvent': " + ring + "}", 2, 1},
      {combo + "'hitAnyEvent': " + ring + "}", 0, 0},
  };
  for (const auto& [skill, enemies, rings] : cases) {
    auto& caster = MakeCaster(
        "{'components': {'OverlapBoxTrigger': {'size': [400, 80], 'layers': ['Character']}, "
        "'Bell': {}, " +
        skill + "}}");
    std::vector<Character*> others;
    for (int i = 0; i < enemies; ++i) {
      others.push_back(&MakeFighter({40.0f + 20 * static_cast<float>(i), 20}, Side::Wild));
      // The enemies evade, so the events must be raised for the touch itself, even if it does no
      // damage.
      others.back()->Stats().evasionChance.SetBaseValue(100);
    }
    world.Run(0.1);
    ASSERT_TRUE(Cast(caster));
    world.Run(2);
    EXPECT_EQ(caster.Object().GetInChildren<Bell>()->rung, rings) << skill;
    caster.Object().Destroy();
    for (Character* each : others) each->Object().Destroy();
    world.Frames(1);
  }
}

TEST_F(SkillFamilies, ArrowsStickInTheirTargetUnlessToldOtherwise) {
  world.Add<engine::RenderSystem>();
  files.NailedEffectTemplate = engine::Ref(&MakeTemplate(
      "{'components': {'SpriteRenderer': {}, 'NailedEffect': {'spriteRenderer': '.'}}}"));
  // Builds on the shared arrow and adds a sprite to it.
  AddContent("arena/seen_arrow", R"({'from': 'arena/arrow', 'components': {
      'SpriteRenderer': {}, 'Projectile': {'spriteView': '.'}}})");
  // The first case leaves the setting out and so checks that arrows stick by default. The second
  // text begins with a comma, because it is appended to another entry of the JSON.
  for (auto [nail, stuck] : {std::pair{"", true}, {", 'nail': false", false}}) {
    auto& caster = MakeCaster(
        "{'components': {'GenericProjectileSkill': "
        "{'projectileTemplate': 'arena/seen_arrow'" +
        std::string(nail) + "}}}");
    auto& target = MakeFighter({60, 20}, Side::Wild);
    world.Run(0.1);
    ASSERT_TRUE(Cast(caster));
    world.Run(1);
    // Shows that the arrow has hit. Without this check, the second case would also pass after a
    // miss.
    EXPECT_GT(LostHealth(target), 0);
    EXPECT_EQ(target.Object().GetInChildren<NailedEffect>() != nullptr, stuck);
    Pooler::Instance()->DestroyAllObjects();
    caster.Object().Destroy();
    target.Object().Destroy();
    world.Frames(1);
  }
}

TEST_F(SkillFamilies, AGuardStopsAttacksFromTheFront) {
  constexpr const char* guard = R"({'components': {
      'OverlapBoxTrigger': {'offset': [30, 0], 'size': [60, 40]}, 'SwordBlock': {'overlapTrigger': '.'}}})";
  auto& caster = MakeCaster(guard);
  auto& ahead = MakeFighter({40, 20}, Side::Wild, guard);
  auto& behind = MakeFighter({-40, 20}, Side::Wild);
  caster.Skills().front()->SetRank(6);
  world.Run(0.1);
  // Deals 200 damage in the name of the given attacker and returns how much health the caster
  // loses. The attacker may be null.
  auto hit = [&](Character* from) {
    const float before = LostHealth(caster);
    caster.Stats().health.TakeDamage({200, DamageType::Physic, from});
    return LostHealth(caster) - before;
  };
  EXPECT_NEAR(hit(&ahead), 200, 0.5) << "no guard yet";
  ASSERT_TRUE(Cast(caster));
  world.Run(0.1);
  // The guard lets 5 percent through, so 200 becomes 10. The attacker in front loses 100 in
  // return.
  EXPECT_NEAR(hit(&ahead), 10, 0.5);
  EXPECT_NEAR(LostHealth(ahead), 100, 0.5);
  EXPECT_NEAR(hit(&behind), 200, 0.5);
  // Damage without an attacker is weakened too, but there is nobody to strike back at, so the loss
  // of the enemy ahead stays at 100.
  EXPECT_NEAR(hit(nullptr), 10, 0.5);
  EXPECT_NEAR(LostHealth(ahead), 100, 0.5);
  // If two characters guard against each other, they must not strike back at each other forever.
  ahead.Walk()->LookLeft();
  auto& other = *ahead.Object().GetInChildren<Skill>();
  // MakeCaster does this for its own character, but this one was created by MakeFighter.
  other.Initialize(ahead);
  ASSERT_TRUE(ahead.SkillCaster().TryCast(other));
  world.Run(0.1);
  // The result doesn't matter here. The call only has to return, which it couldn't do if the two
  // guards answered each other without end.
  hit(&ahead);
  caster.Skills().front()->OnStop();
  world.Run(0.1);
  EXPECT_NEAR(hit(&ahead), 200, 0.5);
  // If the hero is running when the guard begins, the hero must stop.
  InputOf(caster) = {-1, 0};
  // The input keeps pointing left during the guard, so the guard itself must hold the hero in
  // place. Half a second is enough to get the hero running.
  world.Run(0.5);
  const float start = caster.Object().Position().x;
  ASSERT_TRUE(Cast(caster));
  world.Run(1);
  EXPECT_NEAR(caster.Object().Position().x, start, 20);
}

// When the character who laid a mine is gone, the mine must still know whose side it is on.
TEST_F(SkillFamilies, AMineOutlivesItsOwner) {
  AddContent("arena/mine", R"({'active': false, 'layer': 10, 'components': {
      'BoxCollider': {'size': [20, 20], 'trigger': true}, 'Body': {'kind': 'Kinematic'},
      'PhysicalTrigger': {'collider': '.'}, 'Landmine': {'physicalTrigger': '.'}}})");
  auto& caster = MakeCaster(R"({'components': {'SpawnLandmine': {
      'landmineTemplate': 'arena/mine', 'explosionTemplate': 'arena/blast'}}})");
  world.Run(0.1);
  ASSERT_TRUE(Cast(caster));
  world.Run(0.2);
  caster.Object().Destroy();
  // Stands on the mine without setting it off. The mine must still be there to hurt the enemy who
  // comes next.
  auto& friendly = MakeFighter({0, 20}, Side::Ruvira);
  world.Run(0.2);
  EXPECT_EQ(LostHealth(friendly), 0);
  auto& enemy = MakeFighter({0, 20}, Side::Wild);
  world.Run(0.2);
  EXPECT_NEAR(LostHealth(enemy), 100, 0.5);
  // The friend stands in the blast as well, so the explosion must also know the side of the lost
  // owner.
  EXPECT_EQ(LostHealth(friendly), 0);
}

// Creatures that are removed together with their location never die. The summoner must still be
// able to summon others in their place.
TEST_F(SkillFamilies, ASummonerCanReplaceLostCreatures) {
  AddContent("arena/portal",
             "{'components': {'SpawnerPortal': {'spawnIn': 0.1, 'disableIn': 0.2}}}");
  AddContent("arena/mob", R"({'layer': 8, 'components': {'Character': {'damageable': '.'},
      'Damageable': {'owner': '.'}, 'CapsuleCollider': {}, 'Body': {}}})");
  auto& caster = MakeCaster(R"({'components': {'SpawnCreatureV2': {'spawnPoints': ['.'],
      'portalTemplate': 'arena/portal', 'creatureTemplate': 'arena/mob',
      'spawnCreaturesAmount': 3, 'maxCreaturesAmount': 3}}})");
  Skill& summon = *caster.Skills().front();
  ASSERT_TRUE(Cast(caster));
  world.Run(0.5);
  // Searches the scene again at each call, because a pointer from an earlier call is no longer
  // valid once its creature is destroyed.
  auto others = [&] {
    auto all = world.scene.FindAll<Character>();
    std::erase(all, &caster);
    return all;
  };
  auto called = others();
  ASSERT_EQ(called.size(), 3u);
  EXPECT_EQ(called[0]->Side(), caster.Side());
  // Three creatures are the maximum, so the skill is blocked until one of them is gone.
  EXPECT_TRUE(summon.Blocked);
  // Destroys the object without killing the character, so the summoner can't learn of the loss
  // through a death.
  called[0]->Object().Destroy();
  world.Frames(2);
  EXPECT_FALSE(summon.Blocked);
  ASSERT_TRUE(Cast(caster));
  // The summoner dies shortly after the cast, when its new creatures may not have appeared yet.
  // These must not come later either.
  world.Frames(3);
  caster.Stats().health.AbsoluteKill();
  world.Run(0.5);
  EXPECT_TRUE(others().empty())
      << "the creatures die with their summoner, and no further ones come";
}

TEST_F(SkillFamilies, EggsDontHatchAfterTheDeathOfTheSummoner) {
  AddContent("arena/egg", "{}");
  AddContent("arena/mob", R"({'layer': 8, 'components': {'Character': {'damageable': '.'},
      'Damageable': {'owner': '.'}, 'CapsuleCollider': {}, 'Body': {}}})");
  for (const bool diesMeanwhile : {false, true}) {
    auto& caster = MakeCaster(R"({'components': {'WardensSpawnCreature': {
        'eggTemplate': 'arena/egg', 'creatureTemplate': 'arena/mob'}}})");
    // Includes the caster and, in the second round, what the first round left behind. For this
    // reason only the difference is checked: five creatures hatch, or none. The dead summoner is
    // still counted.
    const auto before = world.scene.FindAll<Character>().size();
    ASSERT_TRUE(Cast(caster));
    world.Run(0.2);
    if (diesMeanwhile) caster.Stats().health.AbsoluteKill();
    world.Run(1);
    EXPECT_EQ(world.scene.FindAll<Character>().size(), before + (diesMeanwhile ? 0 : 5));
  }
}

TEST_F(SkillFamilies, ACutFromInvisibilityIsAlwaysCritical) {
  auto& caster = MakeCaster(R"({'position': [30, 0], 'components': {
      'ShadowSlash': {'explosionTemplate': 'arena/blast', 'baseCastEndDuration': 0.2}}})");
  caster.Skills().front()->SetRank(5);
  // Far below 100, so chance alone doesn't make the hit critical. A float holds 37.5 exactly, so
  // the exact comparison at the end shows that the cut leaves the rate as it was.
  caster.Stats().AddModifier(StatName::CriticalRate, 37.5f, ModifierType::Flat);
  caster.Effectable().TryApplyEffect(MakeEffect(EffectKind::Invisibility, 60, 0));
  auto& target = MakeFighter({30, 20}, Side::Wild);
  target.Stats().AddModifier(StatName::Health, 100000, ModifierType::Flat);
  world.Run(0.1);
  ASSERT_TRUE(Cast(caster));
  world.Run(0.5);
  // A multiplier of 1 does 100 damage, so 100 x 12 x 1.55 x 1.35 gives 2511. The 1 that is
  // subtracted allows for rounding.
  EXPECT_GT(LostHealth(target), 2511 - 1) << "12 x 1.55 x 1.35, and critical";
  EXPECT_EQ(caster.Stats().criticalRate.Value(), 37.5f);
  EXPECT_FALSE(caster.Effectable().HasEffect(OfKind(EffectKind::Invisibility)));
}

}  // namespace game
