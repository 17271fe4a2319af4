// Tests locations that consist of islands. Further islands appear while the player fights.
#include "engine/content/Describe.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "game/world/arenas/ArenaEnemySpawner.h"
#include "game/world/arenas/Emergence.h"
#include "game/world/arenas/IslandLocation.h"
#include "game/world/locations/KillZone.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

// Enters a place in which an IslandLocation adds islands, each behind a connector, and wins the
// fights there to make the chain grow. Enter builds the place and finds the parent of the islands,
// Win finishes the newest fight, and Chain spells out which islands exist so far. Each island
// carries a Shrine, which records in these variables what it is told about its location. They are
// global because the shrines are created from templates, where a test can't hand them anything.
// Enter resets them for each test.
std::vector<int> islandLevels;
// The sum of the sizes of all feature lists received. Two islands with one feature each give 2.
int features = 0;
int setUp = 0;

// An object on an island. It counts how often it is told the level and the features of its
// location.
class Shrine : public engine::Component,
               public INeedLocationLevel,
               public INeedLocationFeatures,
               public IInitializable<Location&> {
 public:
  int LvlGroup() const override { return 0; }
  void SetLvl(int lvl) override { islandLevels.push_back(lvl); }
  void SetFeatures(const std::vector<LocationFeature>& all) override {
    features += static_cast<int>(all.size());
  }
  void Initialize(Location&) override { ++setUp; }
  static void Describe(engine::Description<Shrine>&) {}
};
ENGINE_CLASS(Shrine);

class IslandsTest : public PlacesTest {
 protected:
  IslandsTest() {
    AddMonster();
    files.EnemyHealthFormula = assets.Get<Formula<int>>("formulas/enemy_health");
    files.EnemyDamageFormula = assets.Get<Formula<int>>("formulas/enemy_damage");
    // This text is inserted behind another component, hence the comma at its start. An island
    // without it has no spawner and so no fight.
    const std::string fight = R"(, 'ArenaEnemySpawner': {'enemyPointsParent': 'Points',
      'portalTemplate': 'test/portal', 'rounds': '.'}, 'ArenaRounds': {'elements': ['Round']})";
    // The ground of these islands is higher at one end than at the other, and doesn't begin at the
    // origin.
    AddIsland("arena", "['##    ', '######']", fight);
    AddIsland("other", "['######', '   #  ']", fight);
    AddIsland("bonus", "['###']", "");
    AddIsland("end", "['####']", "");
    // A and B lie away from the bridge's origin and 80 apart. A bridge placed by its origin
    // instead of by A would miss the end of the island before it.
    AddContent("test/bridge", R"({'components': {'Connector': {'startPoint': 'A', 'endPoint': 'B'}},
      'children': [{'name': 'A', 'position': [5, 7]}, {'name': 'B', 'position': [85, 7]}]})");
  }

  // Adds the template of an island. "rows" is a whole JSON array here, with its brackets, and
  // "components" is either empty or begins with a comma. The first letter of the name must be
  // unique, because Chain tells islands apart by it.
  void AddIsland(const std::string& name, const std::string& rows, const std::string& components) {
    AddContent("test/" + name, "{'name': '" + name + R"(', 'components': {'Shrine': {},
      'Sublocation': {'groundTilemap': 'Ground', 'startPoint': 'A', 'endPoint': 'B',
        'barrierTemplate': 'test/barrier'})" +
                                   components + R"(}, 'children': [
      {'name': 'Ground', 'components': {'GroundCollider': {}, 'Tilemap': {'map': {
        'legend': {'#': 'test/earth'}, 'at': [3, -2], 'rows': )" +
                                   rows + R"(}}}},
      {'name': 'A'}, {'name': 'B'}, {'name': 'Points', 'children': [{'position': [60, 0]}]},
      {'name': 'Round', 'components': {'ArenaRound': {'enemiesInfo': [{'Enemy': 'test/mob'}]}}}]})");
  }

  // "spawns" is the number of fights to be won before the end appears, and "bonusEvery" the number
  // of wins from one bonus island to the next, or 0 for none. Enter(5, 2, ...) gives fight, fight,
  // bonus, fight, fight, bonus, fight, end: the bonuses come after the second and fourth win, each
  // together with the island that follows it.
  void Enter(int spawns, int bonusEvery, const std::string& lvls) {
    AddPlace("sea", "'type': 'Dungeon', 'lvls': " + lvls, "'west'", "test/town", "east",
             R"(,
      {'name': 'Islands', 'components': {'IslandLocation': {'startPoint': 'Edge', 'spawns': )" +
                 std::to_string(spawns) + ", 'spawnBonusEvery': " + std::to_string(bonusEvery) +
                 R"(,
        'sublocationTemplateWeightables': [{'element': 'test/arena'}, {'element': 'test/other'}],
        'bonusSublocationTemplateWeightables': [{'element': 'test/bonus'}],
        'endSublocationTemplate': 'test/end', 'connectorTemplates': ['test/bridge']}},
       'children': [{'name': 'Edge', 'position': [464, 0]}]})");
    // The counters must be reset before the manager is made, since the first island is created
    // while the place loads.
    islandLevels.clear();
    features = setUp = 0;
    manager = &MakeManager("test/sea");
    ASSERT_EQ(Place(*manager), "sea");
    islands = manager->CurrentLocation()->Object().Find("Islands");
  }

  // Returns the first letter of each island's name, for example "aobe" for "arena", "other",
  // "bonus" and "end". Expects a connector for each island.
  std::string Chain() const {
    std::string names;
    int connectors = 0;
    for (auto* piece : islands->Children()) {
      if (piece->Get<Connector>()) ++connectors;
      // The object "Edge", where the chain starts, is a child as well, but has neither component
      // and is left out.
      if (piece->Get<Sublocation>()) names += piece->name[0];
    }
    EXPECT_EQ(connectors, std::ssize(names));
    return names;
  }
  // Wins the fight on the last island, and returns the level of its monsters.
  int Win() {
    // Bonus and end islands have no spawner, so the last one found belongs to the newest fight.
    auto* fight = islands->GetAllInChildren<ArenaEnemySpawner>().back();
    fight->Trigger();
    fight->Trigger();
    world.Run(1.7);
    int lvl = 0;
    for (auto* mob : manager->CurrentLocation()->Object().GetAllInChildren<MobCharacter>()) {
      // Monsters from earlier fights may still be lying around. Without this check, the result
      // could be the level of one of those.
      if (mob->Dead()) continue;
      lvl = mob->Lvl();
      mob->Object().Get<Damageable>()->AbsoluteKill();
    }
    // Gives the location time to notice the death and to add the next islands, which callers look
    // at right away.
    world.Run(0.1);
    return lvl;
  }

  LocationManager* manager = nullptr;
  engine::SceneObject* islands = nullptr;
};

TEST_F(IslandsTest, GrowWithEachFightUntilTheEnd) {
  Enter(5, 2, "{'min': 1, 'max': 50}");
  std::string fights;
  std::vector<int> lvls;
  for (int i = 0; i < 5; ++i) {
    // The fight is the last letter at this point, since a bonus island comes before the fight that
    // is added with it.
    fights += Chain().back();
    lvls.push_back(Win());
  }
  // The first two fights have the lowest level. After that the values fit steps of 49 / 5 = 9.8,
  // rounded down: 10.8 gives 10, 20.6 gives 20 and 30.4 gives 30.
  EXPECT_EQ(lvls, (std::vector{1, 1, 10, 20, 30}));
  const std::string chain = Chain();
  EXPECT_EQ(chain.size(), 8U);
  // Positions 2 and 5 hold the bonuses and position 7 the end. The letters of the fights aren't
  // fixed, so they are left out.
  EXPECT_EQ(chain.substr(2, 1) + chain.substr(5, 1) + chain.substr(7), "bbe");
  // There are two templates with a fight, so the second fight must use the one that the first
  // didn't.
  EXPECT_NE(fights[0], fights[1]) << "islands that haven't been used come first";
  islands->Get<IslandLocation>()->Roll();
  EXPECT_EQ(Chain(), chain) << "nothing comes after the end";
}

TEST_F(IslandsTest, BonusAndEndComeTogether) {
  Enter(1, 1, "{'min': 100, 'max': 100}");
  EXPECT_EQ(Win(), 100);
  // The only win is both the last one and due for a bonus. The bonus must not be dropped, and has
  // to come before the end.
  EXPECT_EQ(Chain().substr(1), "be");
}

TEST_F(IslandsTest, NeedNoBonus) {
  Enter(1, 0, "{'min': 1, 'max': 1}");
  Win();
  EXPECT_EQ(Chain().substr(1), "e");
}

TEST_F(IslandsTest, EachBeginsWhereTheWayToItEnds) {
  Enter(4, 3, "{'min': 1, 'max': 50}");
  for (int i = 0; i < 4; ++i) Win();
  // This is the position of "Edge" in Enter. From here on, "end" is the point where the next piece
  // must begin, and it moves along with each bridge and island.
  engine::Vector2 end{464, 0};
  for (auto* piece : islands->Children()) {
    if (auto* connector = piece->Get<Connector>()) {
      EXPECT_NEAR(Distance(piece->Position() + connector->StartOffset(), end), 0, 0.01f);
      end = connector->EndPosition();
    } else if (auto* island = piece->Get<Sublocation>()) {
      EXPECT_NEAR(Distance(piece->Position() + island->StartOffset(), end), 0, 0.01f);
      const engine::Tilemap& ground = island->GroundTilemap();
      // The point must lie at the lower left corner of a ground tile. In the template, A is at the
      // origin while the ground starts in column 3, so an island that left A there would fail.
      EXPECT_TRUE(ground.TileAt(ground.WorldToCell(end + engine::Vector2{1, 1})));
      end = island->EndPosition();
    }
  }
  // Each island lies lower than the one before. So the area that kills falling characters must have
  // moved down, too.
  const auto& killZone = *manager->CurrentLocation()
                              ->Object()
                              .GetInChildren<KillZone>()
                              ->Object()
                              .Get<engine::Collider>();
  // The top of the area has to be below the lowest tile of every island, or it would reach
  // characters who stand on the ground.
  for (auto* island : islands->GetAllInChildren<Sublocation>()) {
    EXPECT_LT(killZone.Bounds().max.y, island->GroundTilemap().WorldBounds().min.y);
  }
}

// The hero has touched a road stone on a later island. After a restart, that island doesn't exist
// yet, so the hero starts at the beginning.
TEST_F(IslandsTest, StartAtTheirBeginningAfterARestart) {
  Enter(2, 0, "{'min': 1, 'max': 1}");
  engine::SceneObject& stone = Make(R"({'position': [700, 16], 'components': {'Animator': {},
      'RoadStone': {'animator': '.', 'bottomPoint': '.'}}})");
  // The stone has to belong to the islands, as one on a later island would.
  stone.SetParent(islands);
  manager->RestAt(*stone.Get<RoadStone>());
  // Ends the session in the same order as a real exit: the manager is told first and destroyed
  // afterwards. The two frames let it disappear before the next one is made.
  manager->OnBeforeSceneUnloaded();
  manager->Object().Destroy();
  world.Frames(2);
  // The new manager is given the town as its start, so arriving at the sea shows that the saved
  // visit was found.
  manager = &MakeManager("test/town", "'test/sea'");
  ASSERT_EQ(Place(*manager), "sea");
  // The hero stands at the entrance of the place, and not near the stone at x 700.
  EXPECT_NEAR(player->Object().Position().x, 100, 1);
}

TEST_F(IslandsTest, AreInitializedLikeTheRestOfTheLocation) {
  Enter(2, 1, "{'min': 20, 'max': 40}");
  manager->LoadLocationAsync(Asset("sea"),
                             {.SelectedDifficulty = Asset("sea").Difficulties()[0],
                              .AdditionalFeatures = {{LocationFeatureType::ExpGain, 250}}});
  // The first visit has counted already. Loading goes on during the Run below, so the counters
  // then hold the islands of the second visit alone.
  islandLevels.clear();
  features = setUp = 0;
  world.Run(2);
  // The location has been loaded anew, so the old pointer must not be used any more.
  islands = manager->CurrentLocation()->Object().Find("Islands");
  Win();
  Win();
  // These are the levels of five islands: fight, bonus, fight, bonus and end.
  EXPECT_EQ(islandLevels, (std::vector{20, 20, 20, 30, 40}));
  // The visit has one additional feature, and each of the five islands must hear of it once.
  EXPECT_EQ(features, 5);
  EXPECT_EQ(setUp, 5);
}

TEST_F(IslandsTest, TheCameraSeesAsFarAsThereIsGround) {
  Enter(2, 0, "{'min': 1, 'max': 1}");
  auto& follow = *Camera2DFollow::Instance();
  constexpr float margin = 16;  // the camera keeps this distance to the end of the ground
  auto rightEnd = [&] {
    const float before = player->Object().Position().x;
    // x 9000 is far beyond the last island, so the camera stops at its right limit. Half the width
    // of its view and the margin then lead from its centre to the end of the ground.
    player->Object().SetPosition({9000, 50});
    follow.TeleportToPlayer();
    world.Frames(2);
    const float half = follow.Camera().View().Width() / 2;
    // Puts the player back for the next fight. No frame runs before the camera's position is read,
    // so it is still at its limit.
    player->Object().SetPosition({before, 50});
    return follow.Object().Position().x + half + margin;
  };
  auto lastGround = [&] {
    return islands->GetAllInChildren<Sublocation>().back()->GroundTilemap().WorldBounds().max.x;
  };
  EXPECT_NEAR(rightEnd(), lastGround(), 1);
  // Only one island exists yet, so the last is also the first. The reference is taken before the
  // win adds another.
  auto& first = *islands->GetAllInChildren<Sublocation>().back();
  Win();
  EXPECT_NEAR(rightEnd(), lastGround(), 1);
  // An island can hold the camera back at its own end although there is more ground behind it.
  // Resetting must bring back the end of the whole chain, and not the limit from the start.
  first.SetRightLimitToCamera();
  EXPECT_NEAR(rightEnd(), first.GroundTilemap().WorldBounds().max.x, 1);
  first.ResetRightLimit();
  EXPECT_NEAR(rightEnd(), lastGround(), 1);
}

TEST_F(IslandsTest, BarriersCanBePlacedAtBothEnds) {
  Enter(1, 0, "{'min': 1, 'max': 1}");
  auto& island = *islands->GetAllInChildren<Sublocation>().front();
  // The ground of an island has no box collider, so this counts the barriers.
  auto bars = [&] { return island.Object().GetAllInChildren<engine::BoxCollider>().size(); };
  // The second round shows that barriers can be placed again after they were destroyed.
  for (int round = 0; round < 2; ++round) {
    island.SpawnBarriers();
    EXPECT_EQ(bars(), 2U);
    island.DestroyBarriers();
    world.Frames(2);
    EXPECT_EQ(bars(), 0U);
  }
}

// The first islands are there from the beginning. Later islands rise when the player can see them.
TEST_F(IslandsTest, RiseWhenThePlayerCanSeeThem) {
  // This template and the next replace those from the constructor, so they must be added before
  // Enter loads the place.
  AddContent("test/end", R"({'name': 'end', 'components': {'RisingIsland': {},
      'Sublocation': {'groundTilemap': 'Ground', 'startPoint': 'A', 'endPoint': 'B'}}, 'children': [
      {'name': 'Ground', 'components': {'GroundCollider': {}, 'Tilemap': {'map': {
        'legend': {'#': 'test/earth'}, 'rows': ['####']}}}}, {'name': 'A'}, {'name': 'B'}]})");
  AddContent("test/bridge", R"({'components': {'Connector': {'startPoint': 'A', 'endPoint': 'B'},
      'UnrollingBridge': {'tilemap': 'Planks'}}, 'children': [
      {'name': 'Planks', 'components': {'GroundCollider': {}, 'Tilemap': {'map': {
        'legend': {'#': 'test/earth'}, 'at': [1, 0], 'rows': ['####']}}}},
      {'name': 'A'}, {'name': 'B', 'position': [80, 0]}]})");
  Enter(1, 0, "{'min': 1, 'max': 1}");
  auto planks = [](const engine::SceneObject& bridge) {
    const auto& map = *bridge.Find("Planks")->Get<engine::Tilemap>();
    int count = 0;
    // The template has its four planks in columns 1 to 4.
    for (int x = 1; x < 5; ++x) count += map.TileAt({x, 0}) ? 1 : 0;
    return count;
  };
  EXPECT_EQ(planks(*islands->Children()[1]), 4);
  Win();
  // Child 0 is "Edge", followed by the first bridge and island. The win adds the bridge and the
  // end as children 3 and 4.
  engine::SceneObject& bridge = *islands->Children()[3];
  const engine::SceneObject& end = *islands->Children()[4];
  const float height = bridge.Position().y;
  // These 3 seconds are longer than the 2.7 that the end and its bridge need below. So it is the
  // player's view, and not the time, that starts them.
  world.Run(3);
  EXPECT_EQ(planks(bridge), 0);
  // Until it rises, the island waits 40 below its final place, which is level with the bridge.
  EXPECT_NEAR(end.Position().y, height - 40, 0.01f);
  player->Object().SetPosition(bridge.Position() + engine::Vector2{-60, 40});
  world.Run(2.2);
  EXPECT_NEAR(end.Position().y, height, 0.01f);
  world.Run(0.5);
  EXPECT_EQ(planks(bridge), 4);
  // A lever may remove the bridge while it is still unrolling, and then make it unroll again.
  for (float seconds : {2.15f, 3.0f}) {
    bridge.SetActive(false);
    bridge.SetActive(true);
    bridge.Get<UnrollingBridge>()->Emerge();
    world.Run(seconds);
  }
  EXPECT_EQ(planks(bridge), 4);
}

}  // namespace
}  // namespace game
