// Tests fights of several rounds: on islands, in arenas, and in rooms that close.
#include "game/characters/actors/SpawnerPortal.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/effects/passives/PassiveSkillsHolder.h"
#include "game/world/arenas/Arena.h"
#include "game/world/arenas/ArenaEnemySpawner.h"
#include "game/world/arenas/ArenaProviders.h"
#include "game/world/mechanisms/ClosedRoom.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

// Counts how often an event is raised, so a test can tell one victory from none or from two.
class Counter : public engine::Tracked {
 public:
  void Count() { ++count; }
  int count = 0;
};

// Builds a location around a single object under test and gives access to the monsters and portals
// in it. Enter has to come first, because it sets the manager that the other methods use.
class Arenas : public PlacesTest {
 protected:
  Arenas() {
    AddMonster();
    files.EnemyHealthFormula = files.EnemyDamageFormula = &levelStat;
    AddContent("test/tough", R"({'$class': 'PassiveSkillAsset', 'name': 'Tough',
        'passiveSkill': {'$class': 'DecreasedDamage', 'Percent': 6}})");
  }

  // Creates a location that contains this object, and moves the hero there.
  engine::SceneObject& Enter(const std::string& thing, const std::string& difficulty = "easy") {
    // Cuts off the opening brace of the object and puts a new one with a name in front, so the
    // text must begin with the brace itself. For example, {'components': ... becomes {'name':
    // 'Fight', 'components': ...
    AddPlace("court", "'type': 'Arena'", "'west'", "test/town", "east",
             ", {'name': 'Fight', " + thing.substr(1));
    manager = &MakeManager();
    Go("court", difficulty);
    const auto& things = manager->CurrentLocation()->Object().Children();
    return **std::ranges::find(things, "Fight", &engine::SceneObject::name);
  }
  // Loads a place and gives the asynchronous loading two seconds to finish. It returns nothing
  // because ASSERT_EQ can only be used in functions without a result.
  void Go(const std::string& place, const std::string& difficulty = "easy") {
    manager->LoadLocationAsync(
        Asset(place), {.SelectedDifficulty = assets.Get<LocationDifficulty>("test/" + difficulty)});
    world.Run(2);
    ASSERT_EQ(Place(*manager), place);
  }

  // Counts inactive portals too. Used portals stay in the location, so the number is that of all
  // monsters announced so far, not of the portals open now.
  std::size_t Portals() const {
    return manager->CurrentLocation()->Object().GetAllInChildren<SpawnerPortal>(true).size();
  }
  // Leaves out inactive monsters as well as dead ones. That is why monsters of an interrupted
  // fight don't count as living until it is resumed.
  std::vector<MobCharacter*> Living() const {
    auto mobs = manager->CurrentLocation()->Object().GetAllInChildren<MobCharacter>();
    std::erase_if(mobs, [](const auto* mob) { return mob->Dead(); });
    return mobs;
  }
  // Kills at most the given number of monsters, and does nothing if none is there. Monsters whose
  // portal hasn't released them yet are not affected.
  void Kill(std::size_t most = 99) {
    auto mobs = Living();
    mobs.resize(std::min(most, mobs.size()));
    for (auto* mob : mobs) mob->Object().Get<Damageable>()->AbsoluteKill();
  }

  LocationManager* manager = nullptr;
};

class Islands : public Arenas {
 protected:
  ArenaEnemySpawner& Enter(const std::string& rounds, int count) {
    std::string named;
    // Names the rounds by their numbers: a count of 2 gives '0', '1'. The rounds passed in must
    // therefore be numbered from 0 without gaps.
    for (int i = 0; i < count; ++i) named += (i ? ", '" : "'") + std::to_string(i) + "'";
    auto& spawner = *Arenas::Enter(R"({'components': {
        'ArenaEnemySpawner': {'enemyPointsParent': 'Points', 'portalTemplate': 'test/portal',
          'rounds': '.'}, 'ArenaRounds': {'elements': [)" +
                                   named + R"(]}},
        'children': [{'name': 'Points', 'children': [{'position': [200, 30]},
          {'position': [300, 30]}]}, )" +
                                   rounds + "]}")
                         .Get<ArenaEnemySpawner>();
    // Level 7 and 150 percent of health are distinctive values that the tests look for in the
    // monsters. The counter is added before a test triggers the fight, so that no victory is
    // missed.
    spawner.Initialize(7, {{LocationFeatureType::Health, 150}}, {});
    spawner.EndEngineEvent().Add(&won, &Counter::Count);
    return spawner;
  }
  // Describes a round with a single kind of monster. A chance of 0 means that it is never picked,
  // which makes a round without monsters.
  static std::string OneRound(int name, const std::string& fields, int chance = 1) {
    return "{'name': '" + std::to_string(name) + "', 'components': {'ArenaRound': {" + fields +
           ", 'enemiesInfo': [{'Enemy': 'test/mob', 'Chance': " + std::to_string(chance) + "}]}}}";
  }

  Counter won;
};

TEST_F(Islands, EachWaveComesAfterTheDeathOfTheLast) {
  // The first round has two waves of 3 and the second round a single monster, so 3, then 6, then 7
  // portals are expected.
  auto& spawner = Enter(OneRound(0, "'amount': 3, 'repeat': 2") + ", " +
                            OneRound(1, "'roundType': 'Queue', 'amount': 1"),
                        2);
  spawner.Trigger();
  spawner.Trigger();
  EXPECT_EQ(Portals(), 3U) << "a fight starts once";
  // The portals have only just opened, so there is nobody to kill yet, and all three monsters
  // still appear.
  Kill();
  world.Run(1.7);
  ASSERT_EQ(Living().size(), 3U);
  EXPECT_EQ(Living()[1]->Lvl(), 7);
  EXPECT_EQ(Living()[1]->Features().at(0).Per, 150);
  // The second monster comes from the second of the two spawn points, at 300.
  EXPECT_NEAR(Living()[1]->Object().Position().x, 300, 5);
  EXPECT_GT(Living()[1]->Object().Position().y, 30) << "the monster appears above its spawn point";
  // One survivor is enough to hold back the next wave.
  Kill(2);
  world.Run(1);
  EXPECT_EQ(Portals(), 3U);
  Kill();
  world.Run(1.7);
  EXPECT_EQ(Portals(), 6U);
  Kill();
  world.Run(0.1);
  EXPECT_EQ(Portals(), 7U) << "the second round";
  EXPECT_EQ(won.count, 0);
  world.Run(1.7);
  Kill();
  world.Run(0.1);
  EXPECT_EQ(won.count, 1);
  // A fight that has been won can't be started again.
  spawner.Trigger();
  world.Run(0.1);
  EXPECT_EQ(Portals(), 7U);
}

TEST_F(Islands, MonstersComeSlowerWhileManyAreAlive) {
  Enter(OneRound(0, "'roundType': 'Queue', 'amount': 20, 'maxAlive': 8"), 1).Trigger();
  double now = 0;
  // Takes the time since the start of the fight rather than a duration, so the times below must
  // not decrease.
  auto at = [&](double time) {
    world.Run(time - now);
    now = time;
    return Portals();
  };
  EXPECT_EQ(at(0), 1U);
  EXPECT_EQ(at(0.4), 1U);
  EXPECT_EQ(at(0.6), 2U);
  // Up to here a portal opens every half second: at 0, 0.5, 1, 1.5, 2 and 2.5, which makes six.
  // With that many monsters alive, the seventh takes about three seconds more.
  EXPECT_EQ(at(2.7), 6U);
  EXPECT_EQ(at(5.3), 6U);
  EXPECT_EQ(at(5.7), 7U);
  Kill(3);
  EXPECT_EQ(at(6.2), 8U) << "a death shortens the wait";
  // With three dead and at most eight alive, the queue stops at 3 + 8 = 11, although the round
  // would have 20.
  EXPECT_EQ(at(40), 11U) << "eight at a time";
}

TEST_F(Islands, RoundsWithoutMonstersAreWon) {
  // Covers three ways to have no monsters: a chance of 0 in a normal round and in a queue, and a
  // round with no repetitions. Each must pass on to the next instead of waiting for a death.
  Enter(OneRound(0, "'amount': 3", 0) + ", " + OneRound(1, "'roundType': 'Queue', 'amount': 3", 0) +
            ", " + OneRound(2, "'repeat': 0"),
        3)
      .Trigger();
  world.Run(0.1);
  EXPECT_EQ(Portals(), 0U);
  EXPECT_EQ(won.count, 1);
}

TEST_F(Arenas, EachRoundIsHarderThanTheOneBefore) {
  const auto& object = Make(R"({'components': {'ArenaLevelProvider': {},
      'ArenaLevelProvider#2': {'startValue': 30, 'notBelowPlace': true},
      'ArenaFeatureProvider': {}}})");
  // The first provider has the default settings. The second starts at 30 but may not fall below
  // the level of the place, which is set to 120 for both.
  const auto levels = object.GetAll<ArenaLevelProvider>();
  for (auto* each : levels) each->SetAverageLvl(120);
  struct Case {
    int round, level, following;
    std::vector<float> features;
  };
  // The level rises by one every two rounds: in round 4 it is 100 + 4 / 2 = 102, or 122 from 120.
  // The features grow by 5 and by 3 for each round after the first, so round 4 gives 100 + 3 * 5 =
  // 115 and 100 + 3 * 3 = 109. Round 1 adds none.
  for (const auto& [round, level, following, features] :
       {Case{1, 100, 120, {}}, Case{2, 101, 121, {105, 105, 103, 103, 103}},
        Case{4, 102, 122, {115, 115, 109, 109, 109}}}) {
    EXPECT_EQ(levels[0]->GetLevel(round), level);
    EXPECT_EQ(levels[1]->GetLevel(round), following);
    std::vector<float> given;
    for (const auto& each : object.Get<ArenaFeatureProvider>()->GetFeatures(round)) {
      given.push_back(each.Per);
    }
    EXPECT_EQ(given, features) << round;
  }
}

// An arena with two rounds and a pause between them. In the second round, the player and the
// monsters have an additional passive skill.
constexpr const char* court = R"({'components': {
    'Arena': {'levelProvider': '.', 'featureProvider': '.', 'passiveSkillProvider': '.',
      'portalTemplate': 'test/portal', 'spawnPoints': '.', 'restDuration': 2,
      'ArenaEndedEvent': [{'on': 'Prize', 'call': 'SetActive', 'value': true}]},
    'ArenaLevelProvider': {}, 'ArenaFeatureProvider': {},
    'ArenaPassiveSkillProvider': {'groups': ['.:PassiveSkillGroup', '.:PassiveSkillGroup#2']},
    'PassiveSkillGroup': {'minRound': 2, 'maxRound': 3, 'target': 'Owner',
      'passiveSkillAssets': ['test/tough']},
    'PassiveSkillGroup#2': {'minRound': 2, 'maxRound': 2, 'target': 'Enemy',
      'passiveSkillAssets': ['test/tough']},
    'ArenaSpawnPoints': {'points': ['Point']}},
    'children': [{'name': 'Point', 'position': [300, 30]}, {'name': 'Prize', 'active': false},
      {'name': 'First', 'components': {'Round': {},
        'QueueWave': {'amount': 1, 'enemiesInfo': [{'Enemy': 'test/mob'}]},
        'QueueWave#2': {'amount': 2, 'enemiesInfo': [{'Enemy': 'test/mob'}]}}},
      {'name': 'Empty', 'active': false, 'components': {'Round': {},
        'QueueWave': {'amount': 5, 'enemiesInfo': [{'Enemy': 'test/mob'}]}}},
      {'name': 'Second', 'components': {'Round': {},
        'QueueWave': {'amount': 1, 'enemiesInfo': [{'Enemy': 'test/mob'}]}}}]})";

TEST_F(Arenas, RoundsBringPassiveSkillsThatEndWithThem) {
  // The difficulty must exist before Enter, which looks it up when it loads the location.
  AddContent("test/hard", R"({'$class': 'LocationDifficulty', 'id': 'hard', 'name': 'Hard',
      'features': [{'type': 'EnemyStats', 'Per': 140}]})");
  auto& object = Enter(court, "hard");
  // This is a reference, so its size is always the present one, while the number in the next line
  // stays as it was before the fight.
  const auto& mine = player->PassiveSkillsHolder().PassiveSkills();
  const std::size_t before = mine.size();
  auto& arena = *object.Get<Arena>();
  arena.StartArena(*player);
  // The second call must not start a second fight; a single monster is expected below.
  arena.StartArena(*player);
  world.Run(1.7);
  ASSERT_EQ(Living().size(), 1U);
  EXPECT_EQ(Living()[0]->Lvl(), 100);
  EXPECT_EQ(Living()[0]->Features().size(), 1U) << "only the feature of the difficulty";
  Kill();
  world.Run(2.5);
  ASSERT_EQ(Living().size(), 2U) << "the second wave";
  // When the hero dies, the fight is interrupted. A player who comes back must find the monsters
  // alive and with full health.
  auto& health = Living()[0]->Stats().health;
  // The reference to the health is kept over the interruption, so the later check concerns the
  // very monster that was hurt here.
  health.DealAbsoluteDamage(health.MaxValue() / 2);
  arena.Interrupt();
  world.Run(1);
  EXPECT_EQ(Living().size(), 0U);
  arena.Resume();
  // No time passes between Resume and this check, so the monsters must be back immediately.
  EXPECT_EQ(Living().size(), 2U);
  EXPECT_EQ(health.CurrentValue(), health.MaxValue());
  Kill();
  // Both waves are dead, and the pause lasts 2 seconds. After 1.9 there are still only the 1 + 2 =
  // 3 portals of the first round.
  world.Run(1.9);
  EXPECT_EQ(Portals(), 3U) << "a rest";
  EXPECT_EQ(mine.size(), before);
  world.Run(1.8);
  // The inactive round between the two is skipped; otherwise its five monsters would be due now.
  ASSERT_EQ(Living().size(), 1U);
  EXPECT_EQ(mine.size(), before + 1);
  EXPECT_EQ(Living()[0]->PassiveSkillsHolder().PassiveSkills().size(), 1U);
  // One feature comes from the difficulty and five from the arena, which adds them from the second
  // round on.
  EXPECT_EQ(Living()[0]->Features().size(), 6U);
  Kill();
  world.Run(0.1);
  // The hero's skill could last until round 3, but it goes as soon as the arena ends after round
  // 2.
  EXPECT_EQ(mine.size(), before);
  EXPECT_TRUE(object.Children()[1]->IsActive()) << "the prize";
}

// When the hero dies, portals that are open stay open. Monsters that come out of them must wait
// until the hero is back.
TEST_F(Arenas, MonstersOfOpenPortalsWaitForTheHerosReturn) {
  auto& arena = *Enter(court).Get<Arena>();
  arena.StartArena(*player);
  ASSERT_EQ(Portals(), 1U);
  arena.Interrupt();
  // Looks at every single frame, so that a monster that is active only for a moment is noticed
  // too.
  for (int frame = 0; frame < 150; ++frame) {
    world.Frames(1);
    ASSERT_EQ(Living().size(), 0U) << "in frame " << frame;
  }
  arena.Resume();
  EXPECT_EQ(Living().size(), 1U);
}

TEST_F(Arenas, PassiveSkillsOfARoundEndWhenTheHeroLeaves) {
  auto& object = Enter(court);
  const std::size_t before = player->PassiveSkillsHolder().PassiveSkills().size();
  object.Get<Arena>()->StartArena(*player);
  // Waiting and killing in turn clears both waves of the first round. The wait after the loop
  // outlasts the pause of 2 seconds, so the second round is running when the hero leaves.
  for (double wait : {1.7, 1.7, 2.1}) {
    world.Run(wait);
    Kill();
  }
  world.Run(2.1);
  EXPECT_EQ(player->PassiveSkillsHolder().PassiveSkills().size(), before + 1);
  Go("town");
  EXPECT_EQ(player->PassiveSkillsHolder().PassiveSkills().size(), before);
}

// The closed room reaches from x = 220 to 380. While it is closed, the bars at its doors are
// active.
TEST_F(Arenas, AClosedRoomOpensAfterTheHerosDeath) {
  // The trigger is 120 wide around x = 300 and so covers 240 to 360. The distance of 20 to the
  // doors extends the room to 220 and 380.
  auto& object = Enter(R"({'components': {'ClosedRoom': {'inside': 'Inside', 'toDoors': 20,
      'ShutEvent': [{'on': 'Bars', 'call': 'SetActive', 'value': true}],
      'OpenEvent': [{'on': 'Bars', 'call': 'SetActive', 'value': false}]}},
      'children': [{'name': 'Bars', 'active': false}, {'name': 'Inside', 'layer': 11,
        'position': [300, 60], 'components': {'PhysicalTriggerPlayer': {},
          'BoxCollider': {'size': [120, 100], 'trigger': true}}}]})");
  const auto& bars = *object.Children()[0];
  auto& room = *object.Get<ClosedRoom>();
  // Moves the hero and gives the trigger time to notice that he has entered or left.
  auto go = [&](float x) {
    player->Object().SetPosition({x, 40});
    world.Run(0.2);
  };
  go(300);
  EXPECT_FALSE(bars.IsActive()) << "no fight yet";
  room.Shut();
  EXPECT_TRUE(bars.IsActive());
  // The bars must open with the death itself, before any time passes.
  player->Object().Get<Damageable>()->AbsoluteKill();
  EXPECT_FALSE(bars.IsActive());
  go(100);
  player->Stats().health.Resurrect();
  auto& pursuer = assets.Get<engine::Template>("test/mob")->Create();
  // At 200 the enemy stands outside, since the room begins at 220.
  pursuer.SetPosition({200, 40});
  go(300);
  EXPECT_FALSE(bars.IsActive()) << "the room must not shut while an enemy is outside";
  pursuer.Get<Damageable>()->AbsoluteKill();
  go(100);
  // Nobody calls Shut this time. The room remembers that its fight isn't over and closes by itself
  // when the hero enters with no living enemy outside.
  go(300);
  EXPECT_TRUE(bars.IsActive());
  player->Object().Get<Damageable>()->AbsoluteKill();
  world.Run(2);
  EXPECT_FALSE(bars.IsActive());
  player->Stats().health.Resurrect();
  // At 370 the enemy is beyond the trigger, which ends at 360, but still before the door at 380.
  assets.Get<engine::Template>("test/mob")->Create().SetPosition({370, 40});
  world.Run(2);
  EXPECT_TRUE(bars.IsActive())
      << "the hero was revived inside, and the enemy at the wall is inside, too";
  // Open ends the fight for good, unlike the hero's death, after which the room closes again.
  room.Open();
  EXPECT_FALSE(bars.IsActive());
  go(100);
  go(300);
  EXPECT_FALSE(bars.IsActive()) << "the fight is won";
}

}  // namespace
}  // namespace game
