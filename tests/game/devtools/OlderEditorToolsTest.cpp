/*
 * Runs two map-building components on small scenes made from JSON templates. The first turns the
 * outlines of a ground collider into ShadowCaster children, and it is switched off and on with and
 * without the location editor. The second fills a tilemap with random terrain, whose columns are
 * then measured.
 */
#include "engine/graphics/tiles/Tilemap.h"
#include "game/devtools/deprecated/MapGenerator.h"
#include "game/devtools/deprecated/ShadowWrangler.h"
#include "game/devtools/editor/Editor.h"
#include "tests/Templates.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

// A ShadowWrangler adds a shadow caster for each outline of the ground. It must do so only while
// the location editor is in the scene.
TEST_F(RealContentTest, AShadowWranglerFollowsTheGroundInTheEditor) {
  SaveSystem::SetFolder(memory.path);
  engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
  assets.Get<engine::Template>("devtools/editor/scene")->Create();
  // The row "## #" makes two separate pieces of ground, two tiles wide and one tile wide. Both are
  // rectangles, hence the two casters with 4 corners.
  auto& ground = engine::MakeTemplate(R"({"name": "Ground", "components": {"Tilemap": {"map": {
      "legend": {"#": "locations/tiles/earth"}, "rows": ["## #"]}}, "GroundCollider": {},
      "ShadowWrangler": {"sourceColliders": ["."]}}})")
                     .Create();
  const auto casters = [&] {
    std::map<std::string, std::size_t> corners;
    for (auto* each : ground.GetAllInChildren<ShadowCaster>()) {
      corners[each->Object().name] = each->shapePath.size();
    }
    return corners;
  };
  app.Frame(0.02, false);
  auto* wrangler = ground.Get<ShadowWrangler>();
  // Switching off and on lets the wrangler start again while its casters exist. The result must
  // still be the same two.
  wrangler->SetEnabled(false);
  wrangler->SetEnabled(true);
  app.Frame(0.02, false);
  EXPECT_THAT(casters(), testing::UnorderedElementsAre(testing::Pair("_caster_0_Ground", 4),
                                                       testing::Pair("_caster_1_Ground", 4)));
  app.world.scene.FindFirst<LocationEditor::Editor>()->Object().Destroy();
  wrangler->SetEnabled(false);
  // The old casters are destroyed, and a frame is run, before the wrangler is enabled again. So a
  // caster found afterwards could only be a new one.
  for (const auto& caster : ground.Children()) caster->Destroy();
  app.Frame(0.02, false);
  wrangler->SetEnabled(true);
  EXPECT_TRUE(casters().empty());
}

TEST_F(RealContentTest, MapGeneratorFillsTheWholeWidth) {
  engine::SceneObject& root = engine::MakeTemplate(R"({"components": {"MapGenerator": {
          "Ground": "Ground", "Platforms": "Platforms", "DecorationsParent": "Things",
          "StartPoint": "Start", "Width": 60, "Height": 20, "DecorationFrequency": 100,
          "TerrainStructs": [{"TerrainType": "Plato", "Chance": 2, "Width": 6},
            {"TerrainType": "Cliff", "Chance": 1, "Width": 3},
            {"TerrainType": "Pit", "Chance": 2, "Width": 4}],
          "BridgeTiles": ["devtools/editor/tiles/boards", "devtools/editor/tiles/boards",
                          "devtools/editor/tiles/boards"],
          "TileBlocks": [{"TileBase": "devtools/editor/tiles/earth", "SpawnMaxHeight": 100}],
          "Decorations": ["devtools/editor/things/oak", "devtools/editor/things/rock"]}},
        "children": [{"name": "Ground", "components": {"Tilemap": {}}}, {"name": "Things"},
          {"name": "Platforms", "components": {"Tilemap": {}}}, {"name": "Start"}]})")
                                  .Create();
  auto& generator = *root.Get<MapGenerator>();
  engine::Tilemap& ground = *root.Find("Ground")->Get<engine::Tilemap>();
  // The terrain is random, so one run proves little. The rounds share one tilemap, so a new map
  // must also replace what the previous round and its GenerateCaves left behind.
  for (int round = 0; round < 20; ++round) {
    generator.Generate();
    for (int x = 0; x < 60; ++x) {
      // Counts the filled cells upwards from row 1. If rows 1 to 7 are filled and row 8 is empty,
      // top is 7. If row 1 is empty, top stays 0 and the column is a pit.
      int top = 0;
      while (ground.TileAt({x, top + 1})) ++top;
      const bool isPit = top == 0;
      EXPECT_TRUE(isPit || (top >= 5 && top < 20)) << x << ": " << top;
    }
    const engine::Cell start = ground.WorldToCell(root.Find("Start")->Position());
    // The cell below the start must be solid, unless column 5 is a pit.
    const bool isOverPit = !ground.TileAt({5, 1});
    EXPECT_TRUE(isOverPit || ground.TileAt(start + engine::Cell{0, -1}));
    generator.GenerateCaves();
  }
  app.Frame(0.02, false);
  EXPECT_FALSE(root.Find("Things")->Children().empty());
}

}  // namespace
}  // namespace game
