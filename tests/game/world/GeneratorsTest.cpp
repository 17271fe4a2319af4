// Tests locations that are generated from parts when the player enters them.
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Log.h"
#include "game/world/deprecated/GeneratorV2.h"
#include "game/world/generators/LocationGenerator.h"
#include "game/world/spawners/SpawnPointsHolder.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "game/world/tiles/TilemapExtensions.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

// Builds small templates out of JSON text and checks the tiles and objects that two kinds of
// generator make from them. For LocationGenerator, AddPart registers the parts first. Enter then
// makes a place that uses them, loads it through a LocationManager and keeps that manager in a
// field. GeneratorV2 needs no place and runs directly on an object of its own. Error messages are
// collected from the engine's log event during a test, so that it can demand none or an exact
// number.
struct GeneratorsTest : PlacesTest {
  GeneratorsTest() { engine::LogWritten.Add(&errors, &Errors::Hear); }

  // Adds the template of a part from which locations are generated. "rows" has the tiles of its
  // ground.
  void AddPart(const std::string& name, const std::string& rows, const std::string& content = "") {
    // The rows are pasted into a JSON array, so they must be quoted and separated by commas, with
    // the top row first. An empty string gives a part without ground. The lowest row lies at y -1:
    // a part with one row has its surface at 0, and one with three rows reaches up to 2.
    AddContent("test/" + name, R"({
      'components': {'LocationPart': {'groundTilemap': 'Ground', 'platformTilemap': 'Platforms',
        'content': 'Content', 'spawnPoints': 'Points'}},
      'children': [
        {'name': 'Ground', 'components': {'Tilemap': {'map': {
          'legend': {'#': 'test/earth'}, 'at': [5, -1], 'rows': [)" +
                                   rows + R"(]}}}},
        {'name': 'Platforms', 'components': {'Tilemap': {'map': {
          'legend': {'#': 'test/earth'}, 'at': [6, 4], 'rows': ['#']}}}},
        {'name': 'Points', 'children': [{'name': 'Point', 'position': [96, 16]}]},
        {'name': 'Content', 'children': [)" +
                                   content + "]}]}");
  }
  // Makes a place around the given settings of the generator, loads it and returns it. The text
  // lands behind a comma inside the JSON object, so it needs at least one field and must not begin
  // with a comma.
  Location& Enter(const std::string& generator) {
    AddContent("test/mine", R"({'$class': 'LocationAsset', 'id': 'mine', 'name': 'mine',
      'templateReference': 'test/mine_place', 'lvls': {'min': 20, 'max': 30},
      'difficulties': ['test/easy']})");
    // Both tilemaps are empty here, so the tiles that the tests find later come from the parts.
    AddContent("test/mine_place", R"({
      'components': {'Location': {'GroundTilemap': 'Ground', 'StartPoint': 'Start',
        'BarrierTemplate': 'test/barrier', 'KillZoneTemplate': 'locations/parts/kill_zone'}},
      'children': [
        {'name': 'Ground', 'components': {'GroundCollider': {}, 'Tilemap': {}}},
        {'name': 'Platforms', 'components': {'Tilemap': {}}},
        {'name': 'Start', 'position': [40, 40]},
        {'name': 'Points', 'components': {'SpawnPointsHolder': {}}},
        {'name': 'Pieces', 'components': {'LocationGenerator': {'location': '^Location',
          'groundTilemap': '../Ground', 'platformTilemap': '../Platforms',
          'spawnPoints': '../Points', )" +
                                      generator + "}}}]}");
    manager = &MakeManager("test/mine");
    // An ASSERT isn't possible here, because it can only be used in functions that return void.
    EXPECT_EQ(Place(*manager), "mine");
    return *manager->CurrentLocation();
  }
  // Returns the height of the ground in each column of tiles, from left to right.
  static std::vector<int> Surface(const engine::Tilemap& ground) {
    std::vector<int> heights;
    for (int x = ground.CellBounds().min.x; x < ground.CellBounds().max.x; ++x) {
      // Goes down from the top until there is a tile below y, so a topmost tile in cell 1 gives
      // the height 2. Only a tile ends this search, so the ground must have no empty columns
      // between its bounds.
      int y = ground.CellBounds().max.y;
      while (!ground.TileAt({x, y - 1})) --y;
      heights.push_back(y);
    }
    return heights;
  }

  struct Errors : engine::Tracked {
    std::vector<std::string> all;
    void Hear(engine::LogKind kind, std::string_view message) {
      if (kind == engine::LogKind::Error) all.emplace_back(message);
    }
  } errors;
  LocationManager* manager = nullptr;
};

TEST_F(GeneratorsTest, PartsAreJoinedAtTheirEnds) {
  // The formulas are set only in this test, as it is the only one here that spawns an enemy.
  files.EnemyHealthFormula = assets.Get<Formula<int>>("formulas/enemy_health");
  files.EnemyDamageFormula = assets.Get<Formula<int>>("formulas/enemy_damage");
  AddPart("entrance", "'   #', '####'");
  // The spawner waits for a manual trigger and names a mouse. The generator below names a rat, so
  // the kind of enemy shows whose list was used.
  AddPart("gallery", "'#   ', '####', '####'", R"({'name': 'Lamp', 'position': [96, 16]},
      {'name': 'Monsters', 'components': {'VisualZoneEnemySpawner': {'visualTrigger': 'Zone',
        'SpawnPoints': ['.'], 'despawnInvisible': false, 'trigger': 'Manual',
        'enemyStructs': [{'Enemy': 'test/mouse'}]}},
       'children': [{'name': 'Zone', 'components': {'VisualTrigger': {}}}]})");
  AddPart("hall", "'##'", "{'name': 'Map', 'position': [90, 40], 'components': {'MapCaller': {}}}");
  for (const std::string name : {"mouse", "rat"}) {
    AddContent("test/" + name, "{'name': '" + name + R"(', 'layer': 8, 'components': {
        'EnemyTargetSeeker': {'owner': '.'}, 'EnemyAttackManager': {}, 'CapsuleCollider': {},
        'Body': {}, 'Waterable': {}, 'AutomaticGroundChecker': {}, 'GroundWalk': {},
        'MobCharacter': {'attackManager': '.', 'targetSeeker': '.', 'walk': '.'}}})");
  }
  Location& place = Enter(R"('requiredCellLength': 12, 'startPart': 'test/entrance',
      'parts': ['test/gallery'], 'endPart': 'test/hall', 'enemyStructs': [{'Enemy': 'test/rat'}])");

  // With only one gallery, the location would be shorter than requiredCellLength, so it has two.
  const engine::Tilemap& ground = place.Ground();
  EXPECT_EQ(ground.CellBounds().min.x, 1);
  // The columns are 1 1 1 2 from the entrance, 2 1 1 1 and 1 0 0 0 from the galleries, and 0 0
  // from the hall. Each part is moved up or down until its first column is level with the last
  // column before it, so the second gallery lies one tile lower than the first.
  EXPECT_EQ(Surface(ground), (std::vector{1, 1, 1, 2, 2, 1, 1, 1, 1, 0, 0, 0, 0, 0}));
  const auto& boards = *place.Object().Find("Platforms")->Get<engine::Tilemap>();
  // Platforms must move together with the ground of their part. The entrance goes from column 5 to
  // column 1 and up by one tile, which takes its platform from {6, 4} to {2, 5}.
  EXPECT_TRUE(boards.TileAt({2, 5}));
  EXPECT_EQ(TilemapExtensions::GetTilesCount(boards), 4);

  // The gallery's lamp must stand on the same tile as in the template of the gallery.
  const engine::SceneObject& pieces = *place.Object().Find("Pieces");
  // The children are in the order of the walk: entrance, gallery, gallery, hall. The indices 1 and
  // 3 used below depend on that.
  ASSERT_EQ(pieces.Children().size(), 4u);
  const engine::SceneObject& lamp = *pieces.Children()[1]->Find("Lamp");
  EXPECT_EQ(ground.WorldToCell(lamp.Position()), (engine::Cell{6, 1}));
  // Nine points are requested, but the four parts have only one each.
  auto points = place.Object().Find("Points")->Get<SpawnPointsHolder>()->GetPoints(9);
  EXPECT_EQ(points.size(), 4u);
  // The object called Start is at x 40, far to the left of the hall, so this fails if the hero
  // appears there instead of at the map.
  EXPECT_NEAR(player->Object().Position().x, pieces.Children()[3]->Find("Map")->Position().x, 1);

  std::vector<VisualZoneEnemySpawner*> spawners = pieces.GetAllInChildren<VisualZoneEnemySpawner>();
  ASSERT_EQ(spawners.size(), 2u);
  spawners[1]->Trigger();
  world.Run(0.2);
  const auto* enemy = place.Object().GetInChildren<MobCharacter>();
  ASSERT_TRUE(enemy);
  EXPECT_EQ(enemy->Object().name, "rat");
  EXPECT_EQ(enemy->Lvl(), 25) << "the second of two, in a place from 20 to 30";
  EXPECT_TRUE(errors.all.empty());
}

TEST_F(GeneratorsTest, LocationsEndEvenWithoutUsableParts) {
  AddPart("hall", "'##'");
  AddPart("nothing", "");
  // Neither case offers a part that makes the location longer: the list is empty, or its only part
  // has no ground. Generation must give up and still add the end.
  for (const std::string parts : {"", "'test/nothing'"}) {
    errors.all.clear();
    Location& place = Enter("'endPart': 'test/hall', 'parts': [" + parts + "]");
    // Only the hall is left. Its two tiles fill columns 1 and 2, and the upper bound is exclusive.
    EXPECT_EQ(place.Ground().CellBounds().max.x, 3);
    // The problem must be reported once, and not again for each attempt to add a part.
    EXPECT_EQ(errors.all.size(), 1u);
    // The next round makes a manager of its own, so this one has to be gone by then.
    manager->Object().Destroy();
    world.Frames(2);
  }
}

TEST_F(GeneratorsTest, OnlyLevelGroundIsDecorated) {
  AddContent("test/plain", "{'$class': 'Slope', 'MinLength': 3, 'MaxLength': 6}");
  AddContent("test/hill", "{'$class': 'Slope', 'MinLength': 4, 'MaxLength': 4, 'rise': 1}");
  AddContent("test/oak", "{'name': 'oak', 'components': {'Decoration': {'width': 3}}}");
  AddContent("test/fern", "{'name': 'fern', 'components': {'Decoration': {'width': 2}}}");
  engine::SceneObject& root = Make(R"({'components': {'GeneratorV2': {'desiredLength': 80,
      'tileBases': ['test/earth'], 'ground': 'Ground', 'decorParent': 'Things',
      'terrains': ['test/plain', 'test/hill'], 'decorations': ['test/oak', 'test/fern']}},
      'children': [{'name': 'Ground', 'components': {'Tilemap': {}}}, {'name': 'Things'}]})");
  auto& generator = *root.Get<GeneratorV2>();
  const engine::Tilemap& ground = *root.Find("Ground")->Get<engine::Tilemap>();
  const engine::SceneObject& things = *root.Find("Things");
  // Several rounds with one generator also show that Generate clears away its earlier result. Old
  // decorations left among the children would break the check for overlaps, which starts again at
  // column 0.
  for (int round = 0; round < 5; ++round) {
    generator.Generate();
    world.Frames(1);
    EXPECT_GE(ground.CellBounds().max.x, 80);
    // Two tiles are the width of the fern, the narrower decoration, so it fits on any row.
    for (const Row& row : generator.GetRows()) EXPECT_GE(row.Length, 2);
    ASSERT_FALSE(things.Children().empty());
    int end = 0;
    for (const engine::SceneObject* thing : things.Children()) {
      const engine::Cell cell = ground.WorldToCell(thing->Position());
      // This also demands that the children are sorted from left to right. An oak in column 10
      // covers columns 10 to 12, so the next decoration may begin in column 13 at the earliest.
      EXPECT_GE(cell.x, end) << "two decorations overlap";
      end = cell.x + (thing->name == "oak" ? 3 : 2);
      for (int x = cell.x; x < end; ++x) {
        // Below each column that the decoration covers there must be ground, and none beside it. A
        // step down fails the first condition, and a step up the second.
        EXPECT_TRUE(ground.TileAt({x, cell.y - 1}) && !ground.TileAt({x, cell.y}));
      }
    }
  }
}

}  // namespace
}  // namespace game
