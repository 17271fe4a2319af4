/*
 * Puts monsters built from inline JSON into a small world and checks whom they fight, when they
 * attack and which way they move. Each test changes the world with hits, walls, deaths or lost
 * reachability, and then reads the chosen target, a count of casts or the movement input.
 * MonsterAi sets up a lone monster with its own target seeker and two skills, and Groups builds on
 * it for monsters that share their targets. Where a test runs no frame between a change and its
 * check, the AI must answer correctly at once, so adding a frame there would weaken the test.
 */
#include "engine/content/Describe.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/ai/EnemyAttackManager.h"
#include "game/characters/ai/RealmTargeting.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/ai/Targeter.h"
#include "game/characters/movement/MobInput.h"
#include "game/characters/stats/StatName.h"
#include "game/skills/SkillCaster.h"
#include "game/skills/bases/ExtendedSkill.h"
#include "tests/Templates.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// Stands in for a real attack. It harms nobody, so the tests can count how often the AI casts
// without the enemy losing health or dying.
class CountingSkill : public ExtendedSkill {
 public:
  int casts = 0;
  static void Describe(engine::Description<CountingSkill>& d) { d.Base<ExtendedSkill>(); }

 protected:
  void OnAction() override { ++casts; }
};
// Makes the class known to the engine by name, which lets the JSON below create it as a component.
ENGINE_CLASS(CountingSkill);

// An AI with two skills: Strike for enemies close by, and Shot for enemies at a distance. If both
// can be used, the AI prefers Shot, the last in its list.
constexpr const char* thinking = R"(
  {'name': 'Mind', 'components': {
    'EnemyTargetSeeker': {'owner': '..'},
    'EnemyAttackManager': {'efficiencyCheckers': ['../Strike:MeleeEfficiencyChecker',
                                                  '../Shot:RangeEfficiencyChecker']}}},
  {'name': 'Strike', 'layer': 11, 'components': {
    'CountingSkill': {'baseCastDuration': 0.2},
    'BoxCollider': {'size': [60, 40], 'trigger': true},
    'MeleeEfficiencyChecker': {'skill': '.'}}},
  {'name': 'Shot', 'layer': 11, 'components': {
    'CountingSkill': {'baseCastDuration': 0.2, 'baseCooldownDuration': 100},
    'BoxCollider': {'size': [600, 100], 'trigger': true},
    'RangeEfficiencyChecker': {'skill': '.'}}})";

}  // namespace

class MonsterAi : public ArenaTest {
 protected:
  // The ground is 100 high with its centre at -50, so its surface lies at a height of 0, and it
  // reaches from -2000 to 2000.
  MonsterAi() { MakeGround({0, -50}, {4000, 100}); }

  // The extra children are pasted directly behind the last child in the list, so a text that isn't
  // empty must begin with a comma. The attack manager gets its owner through Initialize, because
  // its JSON names none.
  Character& MakeMonster(engine::Vector2 position, const std::string& moreChildren = "") {
    auto& monster = MakeFighter(position, Side::Wild, thinking + moreChildren);
    monster.Object().GetInChildren<EnemyAttackManager>()->Initialize(monster);
    return monster;
  }
  static EnemyTargetSeeker& SeekerOf(Character& monster) {
    return *monster.Object().GetInChildren<EnemyTargetSeeker>();
  }
  // The count runs from the creation of the monster and is never reset, so later checks in a test
  // include earlier casts.
  static int CastsOf(Character& monster, const char* skill) {
    return monster.Object().Find(skill)->Get<CountingSkill>()->casts;
  }
  static void Hurt(Character& victim, Character& attacker, float damage) {
    victim.Damageable()->TakeDamage(HitData(damage, DamageType::Physic, &attacker));
  }
};

// Threat grows with the damage an attacker has done: 10 from the weak one loses to 50 from the
// strong one. The master is only the fallback for when no enemy is left to fight.
TEST_F(MonsterAi, AttacksTheGreatestThreat) {
  auto& monster = MakeMonster({0, 20});
  auto& seeker = SeekerOf(monster);
  auto& weak = MakeFighter({1000, 20});
  auto& strong = MakeFighter({1050, 20});
  auto& master = MakeFighter({1100, 20}, Side::Wild);
  world.Frames(2);
  EXPECT_FALSE(seeker.HasTarget()) << "nobody is in sight";
  seeker.SetMasterTarget(&master);
  EXPECT_EQ(seeker.TargetEnemy(), &master);
  // The master is 1100 units away, so this isn't the measured gap but how close the monster should
  // get: 40 for a master, 3 for an enemy.
  EXPECT_EQ(seeker.DistanceToTarget(), 40);
  Hurt(monster, weak, 10);
  EXPECT_EQ(seeker.TargetEnemy(), &weak);
  EXPECT_EQ(seeker.DistanceToTarget(), 3);
  Hurt(monster, strong, 50);
  EXPECT_EQ(seeker.TargetEnemy(), &strong);
  strong.SetReachability(false);
  world.Frames(1);
  EXPECT_EQ(seeker.TargetEnemy(), &weak);
  // With this hit the strong fighter has done 100 damage against 10, and still the monster must
  // stay with the weak one.
  Hurt(monster, strong, 50);
  EXPECT_EQ(seeker.TargetEnemy(), &weak) << "an unreachable character isn't chosen as a target";
  weak.Object().Destroy();
  world.Frames(2);
  EXPECT_EQ(seeker.TargetEnemy(), &master);
}

// The fighter at 50 is the nearest but can't be reached, so the one at 100 is chosen. After its
// death the seeker has 1.2 seconds to move on to the one at 150.
TEST_F(MonsterAi, ChoosesTheNearestReachableEnemy) {
  auto& pet = MakeFighter({50, 20});
  auto& player = MakeFighter({100, 20});
  auto& far = MakeFighter({150, 20});
  pet.SetReachability(false);
  auto& monster = MakeMonster({0, 20});
  world.Frames(1);
  EXPECT_EQ(SeekerOf(monster).TargetEnemy(), &player);
  player.Damageable()->AbsoluteKill();
  world.Run(1.2);
  EXPECT_EQ(SeekerOf(monster).TargetEnemy(), &far);
}

// Shot's zone is 600 wide, so it extends 300 to each side and covers the enemy at 200. Strike's
// zone extends only 30 and comes into play once the enemy stands at 25.
TEST_F(MonsterAi, CastsSkillsThatMakeSense) {
  auto& monster = MakeMonster({0, 20});
  auto& enemy = MakeFighter({200, 20});
  auto& wall = MakeGround({100, 50}, {10, 100});
  auto& friendly = MakeFighter({150, 20}, Side::Wild);
  world.Run(1);
  EXPECT_EQ(CastsOf(monster, "Shot"), 0) << "a wall stands between them";
  EXPECT_FALSE(monster.Walk()->Stopped);
  wall.Object().Destroy();
  world.Run(1);
  // The cooldown of 100 seconds outlasts the test, so this count can't grow any more and later
  // attacks must be Strikes.
  EXPECT_EQ(CastsOf(monster, "Shot"), 1) << "a friend doesn't block the shot";
  // Shot is in its cooldown now, and Strike doesn't reach the enemy. So the monster must walk on.
  world.Run(0.3);
  EXPECT_EQ(CastsOf(monster, "Strike"), 0);
  EXPECT_FALSE(monster.Walk()->Stopped);
  enemy.Object().SetPosition({25, 20});
  world.Run(1);
  EXPECT_GE(CastsOf(monster, "Strike"), 2);
  EXPECT_TRUE(monster.Walk()->Stopped);
  // The enemy is still within Strike's zone. Losing its reachability alone must end the attack and
  // let the monster walk again.
  enemy.SetReachability(false);
  world.Run(0.5);
  EXPECT_FALSE(monster.Walk()->Stopped);
  (void)friendly;
}

// Some things can be hit, but aren't worth an attack. A monster must not shoot while such a thing
// stands between it and the hero: a practice target would catch the shot, and a barrel with a lit
// fuse would be pushed towards the hero.
TEST_F(MonsterAi, DoesntShootThroughPracticeTargets) {
  auto& monster = MakeMonster({0, 20});
  MakeFighter({200, 20});
  const engine::Template straw = engine::MakeTemplate(R"({"layer": 7, "components": {
      "BoxCollider": {"size": [10, 40], "trigger": true}, "PracticeTarget": {}}})");
  engine::SceneObject& man = straw.CreateAt({100, 20});
  world.Run(1);
  // The second half of the test shows that one second is enough for a shot when the way is free,
  // so a count of 0 here means that the AI held back.
  EXPECT_EQ(CastsOf(monster, "Shot"), 0);
  man.Destroy();
  world.Run(1);
  EXPECT_EQ(CastsOf(monster, "Shot"), 1);
}

// Walkers ignore height: a target at {100, 60} or {-100, 80} gives plain right or left. A target 2
// units to the side is already within the 3 units that a monster keeps from an enemy, so a walker
// stands still, while a flier may still have to climb.
TEST_F(MonsterAi, WalksAndFliesToItsTarget) {
  struct {
    const char* input;
    engine::Vector2 target;
    engine::Vector2 expected;
    const char* more = "";
  } cases[] = {{"GroundMobInput", {100, 60}, {1, 0}},
               {"GroundMobInput", {-100, 80}, {-1, 0}},
               {"GroundMobInput", {2, 60}, {0, 0}},
               {"FlyMobInput", {100, 60}, {1, 0}},
               {"FlyMobInput", {-100, 60}, {-1, 0}},
               // The monster has swooped down and is right above its target. It must rise to its
               // usual height.
               {"FlyMobInput", {2, 60}, {0, 1}, ", 'height': 50"}};
  MakeGround({-112, 60}, {4, 200});  // behind the targets, so that it isn't in the way
  for (const auto& [input, target, expected, more] : cases) {
    // Only the flying input gets a reference to the body's collider. The text begins with a comma
    // because it continues the list of properties, and the same holds for "more".
    std::string collider =
        input == std::string("FlyMobInput") ? ", 'collider': '..:CapsuleCollider'" : "";
    auto& monster = MakeMonster(
        {0, 60}, R"(, {'name': 'Feet', 'components': {')" + std::string(input) +
                     "': {'owner': '..', 'targetSeeker': '../Mind'" + collider + more + "}}}");
    auto& enemy = MakeFighter(target);
    // Without gravity both stay at their given heights during the three frames. Otherwise they
    // would fall and the expected directions would no longer fit.
    monster.Walk()->Body().SetGravityScale(0);
    enemy.Walk()->Body().SetGravityScale(0);
    world.Frames(3);
    engine::Vector2 found = monster.Object().GetInChildren<MobInput>()->GetInput();
    EXPECT_LT(Distance(found, expected), 0.05f) << input << found.x << " " << found.y;
    // Both must be gone before the next case, or its monster could choose an enemy left over from
    // this one.
    monster.Object().Destroy();
    enemy.Object().Destroy();
    world.Frames(1);
  }
}

TEST_F(MonsterAi, AimsAtEnemiesAhead) {
  auto& shooter = MakeFighter({0, 20});
  MakeFighter({50, 20});  // a friend, at which the shooter must not aim
  auto& above = MakeFighter({100, 55}, Side::Wild);
  above.Walk()->Body().SetGravityScale(0);
  world.Frames(1);
  Targeter targeter(shooter);
  // TryAutoTarget changes the velocity in place, so each call starts again from the same nearly
  // level shot. An unchanged result means that no target was found.
  auto aim = [&] {
    engine::Vector2 velocity{500, 5};
    targeter.TryAutoTarget(velocity, {0, 20}, 200, {8, 2}, PhysicalSizes::BaseCheckAreaSize);
    return velocity;
  };
  engine::Vector2 aimed = aim();
  EXPECT_NEAR(aimed.Length(), 500, 0.1);
  // From {0, 20} to the enemy at {100, 55} the shot climbs 35 over 100, a slope of 0.35. Aiming
  // turns the velocity but keeps its length of 500.
  EXPECT_NEAR(aimed.y / aimed.x, 0.35, 0.01);
  auto& wall = MakeGround({60, 50}, {4, 200});
  EXPECT_EQ(aim(), (engine::Vector2{500, 5}));
  wall.SetOneWay(true);
  EXPECT_NE(aim(), (engine::Vector2{500, 5})) << "shots pass platforms from below";
}

struct Battles : engine::Tracked {
  int begun = 0;
  void Count() { ++begun; }
};

// Members are plain fighters without the skills of MakeMonster, so these tests look at the choice
// of targets alone.
class Groups : public MonsterAi {
 protected:
  // Creates a monster that sees enemies within 100 units, and calls friends within 200 units for
  // help.
  RealmTargetManager& MakeMember(engine::Vector2 position) {
    auto& monster = MakeFighter(position, Side::Wild, R"(
      {'name': 'Mind', 'components': {
        'RealmTargetManager': {'owner': '..'},
        'RealmTargetSeeker': {'targetManager': '.', 'checkZone': 'Sight'},
        'RealmTargetSharer': {'targetManager': '.', 'shareZone': 'Call'}},
       'children': [
        {'name': 'Sight', 'components': {'OverlapBoxTrigger': {'size': [200, 100]}}},
        {'name': 'Call', 'components': {'OverlapBoxTrigger': {'size': [400, 100]}}}]})");
    return *monster.Object().GetInChildren<RealmTargetManager>();
  }
};

// The call travels in steps of 150 units: the first reaches the second, and the second reaches the
// third, which is 300 from the first and thus out of its range. The last monster is 600 from the
// third and hears nothing. No frame runs between the hits and the checks, so the call must spread
// within the hit itself.
TEST_F(Groups, TurnOnWhoeverStrikesOneOfThem) {
  auto& first = MakeMember({0, 20});
  auto& second = MakeMember({150, 20});
  auto& third = MakeMember({300, 20});
  auto& far = MakeMember({900, 20});
  auto& hero = MakeFighter({-400, 20});
  Battles battles;
  first.BattleStarted.Add(&battles, &Battles::Count);
  world.Frames(2);
  EXPECT_FALSE(first.HasTarget());
  Hurt(first.Owner(), hero, 10);
  Hurt(first.Owner(), hero, 10);
  // The second hit comes during the same fight and must not announce another battle.
  EXPECT_EQ(battles.begun, 1);
  EXPECT_EQ(first.TargetEnemy(), &hero);
  EXPECT_EQ(second.TargetEnemy(), &hero);
  EXPECT_EQ(third.TargetEnemy(), &hero) << "called by the second monster";
  EXPECT_FALSE(far.HasTarget());
  hero.Damageable()->AbsoluteKill();
  EXPECT_FALSE(first.HasTarget());
}

// The monster keeps its first attacker although the second did ten times the damage, and changes
// over only within the next 2.1 seconds. Lost reachability is different: it counts immediately,
// without a frame in between.
TEST_F(Groups, ChangeTheirTargetOnlyNowAndThen) {
  auto& monster = MakeMember({0, 20});
  auto& weak = MakeFighter({-400, 20});
  auto& strong = MakeFighter({-450, 20});
  world.Frames(2);
  Hurt(monster.Owner(), weak, 10);
  Hurt(monster.Owner(), strong, 100);
  EXPECT_EQ(monster.TargetEnemy(), &weak);
  world.Run(2.1);
  EXPECT_EQ(monster.TargetEnemy(), &strong);
  strong.SetReachability(false);
  EXPECT_EQ(monster.TargetEnemy(), &weak);
  strong.SetReachability(true);
  EXPECT_EQ(monster.TargetEnemy(), &strong) << "the target isn't forgotten meanwhile";
}

// The hero stands 80 units away, inside the 100 units of sight, and strikes nobody. The monster
// notices him between 1.4 and 1.6 seconds, so it doesn't look around in every frame.
TEST_F(Groups, NoticeEnemiesThatComeNear) {
  auto& monster = MakeMember({0, 20});
  auto& hero = MakeFighter({80, 20});
  world.Run(1.4);
  EXPECT_FALSE(monster.HasTarget());
  world.Run(0.2);
  EXPECT_EQ(monster.TargetEnemy(), &hero);
}

TEST_F(Groups, BlameTheMasterOfAPet) {
  auto& monster = MakeMember({0, 20});
  auto& master = MakeFighter({-400, 20});
  // The cast is valid because the body is built with PetCharacter as its character component.
  auto& pet = static_cast<PetCharacter&>(
      MakeBody({-450, 20}, "PetCharacter", "'attackManager': 'Mind', 'targetSeeker': 'Mind'",
               "{'name': 'Mind', 'components': {'EnemyTargetSeeker': {'owner': '..'}, "
               "'EnemyAttackManager': {}}}"));
  pet.Stats().AddModifier(StatName::Health, 1000, ModifierType::Flat);
  pet.Initialize(master, {});
  world.Frames(2);
  Hurt(monster.Owner(), pet, 10);
  EXPECT_EQ(monster.TargetEnemy(), &pet);
  pet.Damageable()->AbsoluteKill();
  // The master never struck the monster. The blame passes to him only when his pet dies; until
  // then the pet itself is the target.
  EXPECT_EQ(monster.TargetEnemy(), &master);
}

}  // namespace game
