#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "game/world/tiles/AutoTiles.h"
#include "game/world/tiles/TilemapExtensions.h"
#include "game/world/tiles/TilemapTools.h"
#include "tests/game/ArenaTest.h"

namespace game {
namespace {

// Returns a sprite for every key, and gives it that key.
class AnySprite : public engine::AssetSource {
 public:
  engine::Asset* Find(const std::string& key) override {
    // A key that was asked for before gives the same sprite again. The map never moves its
    // entries, so pointers handed out earlier stay valid when more sprites are added.
    auto [known, isNew] = sprites.try_emplace(key);
    known->second.key = key;
    return &known->second;
  }
  // There is nothing to load, because the tests compare keys, and the export test brings its own
  // pixels.
  std::shared_ptr<engine::Resource> Acquire(engine::Asset&) override { return nullptr; }

 private:
  std::map<std::string, engine::Sprite> sprites;
};

struct TilesTest : ArenaTest {
  engine::RenderSystem& pictures = world.Add<engine::RenderSystem>();

  TilesTest() { assets.AddSource<engine::Sprite>(std::make_shared<AnySprite>()); }

  // Adds a tile that has a different sprite for each TilePosition. Each sprite is named like its
  // position.
  void AddAutoTile(const std::string& key, const std::string& fields = "") {
    // Builds a list such as 'LowerLeft': ['test/LowerLeft'], 'Left': ['test/Left']. The extra
    // fields are put directly behind its closing brace, so they must begin with a comma.
    std::string pictures;
    for (const auto& [position, name] : engine::NamesOf<TilePosition>()) {
      pictures += (pictures.empty() ? "'" : ", '") + name + "': ['test/" + name + "']";
    }
    AddContent(key, "{'$class': 'AutoTile', 'tileSprites': {" + pictures + "}" + fields + "}");
  }
  engine::Tilemap& MakeMap() {
    return *MakeTemplate("{'components': {'Tilemap': {}}}").Create().Get<engine::Tilemap>();
  }
  static void Paint(engine::Tilemap& map, engine::Ref<engine::Tile> tile,
                    std::initializer_list<engine::Cell> cells) {
    for (engine::Cell cell : cells) map.SetTile(cell, tile);
  }
  std::string Look(const engine::Tilemap& map, int x, int y) {
    // A cell can hold a tile and still have no sprite, if no variant fits. That also gives
    // "nothing".
    const engine::Ref<engine::Sprite> sprite = map.SpriteAt({x, y});
    return sprite ? sprite->key.substr(std::string("test/").size()) : "nothing";
  }
};

TEST_F(TilesTest, AutoTilesFollowTheirNeighbours) {
  AddAutoTile("test/other");
  AddAutoTile("test/earth", ", 'tilesStackWith': ['test/other']");
  const auto earth = assets.Get<engine::Tile>("test/earth");
  engine::Tilemap& block = MakeMap();
  // The tiles are set one by one, so the first one has no neighbours yet. It shows LowerLeft in
  // the end only if later tiles update it.
  for (int i = 0; i < 9; ++i) block.SetTile({i % 3, i / 3}, earth);
  const char* rows[] = {"LowerLeft LowerCenter LowerRight", "Left Center Right",
                        "UpperLeft UpperCenter UpperRight"};
  for (int y = 0; y < 3; ++y) {
    EXPECT_EQ(Look(block, 0, y) + " " + Look(block, 1, y) + " " + Look(block, 2, y), rows[y]);
  }
  // The centre still has its four direct neighbours, and only the diagonal one at the lower right
  // is gone. A tile from tilesStackWith then fills that gap as earth would.
  block.SetTile({2, 0}, nullptr);
  EXPECT_EQ(Look(block, 1, 1), "LowerRightCorner");
  block.SetTile({2, 0}, assets.Get<engine::Tile>("test/other"));
  EXPECT_EQ(Look(block, 1, 1), "Center");

  engine::Tilemap& plus = MakeMap();
  // All four diagonal neighbours of the centre are empty, but a tile shows only one missing
  // corner, here the upper left. The top cell {1, 2} has a neighbour only below it, and falls back
  // to Center.
  Paint(plus, earth, {{1, 0}, {0, 1}, {1, 1}, {2, 1}, {1, 2}});
  EXPECT_EQ(Look(plus, 1, 1), "UpperLeftCorner");
  EXPECT_EQ(Look(plus, 1, 2), "Center");
  plus.SetTile({1, 2}, nullptr);
  EXPECT_EQ(Look(plus, 1, 1), "UpperCenter") << "a removed tile updates its neighbours";
}

TEST_F(TilesTest, TheFirstMatchingVariantIsUsed) {
  AddContent("test/open", "{'$class': 'TileRequirments', 'UpperCenter': 'Empty'}");
  AddContent("test/never", "{'$class': 'TileRequirments', 'Left': 'OtherTile'}");
  AddContent("test/beside", "{'$class': 'TileRequirments', 'Left': 'Filled', 'Right': 'Empty'}");
  AddContent("test/variants", R"({'$class': 'AutoTileV2', 'Variants': [
      {'requirement': 'test/never', 'sprites': ['test/Left']},
      {'requirement': 'test/open', 'sprites': ['test/UpperCenter']},
      {'requirement': 'test/beside', 'sprites': ['test/Right']}]})");
  engine::Tilemap& map = MakeMap();
  // In this square, {0, 1} has nothing above it and takes the second variant. {1, 0} is covered by
  // {1, 1}, but has a tile to its left and none to its right, so it takes the third. {0, 0} is
  // covered and has nothing to its left, so no variant fits.
  Paint(map, assets.Get<engine::Tile>("test/variants"), {{0, 0}, {1, 0}, {0, 1}, {1, 1}});
  EXPECT_EQ(Look(map, 0, 1), "UpperCenter");
  EXPECT_EQ(Look(map, 1, 0), "Right");
  EXPECT_EQ(Look(map, 0, 0), "nothing");
}

TEST_F(TilesTest, MapsCanBeSearchedAndCopied) {
  AddAutoTile("test/earth");
  const auto earth = assets.Get<engine::Tile>("test/earth");
  engine::Tilemap& map = MakeMap();
  using namespace TilemapExtensions;
  EXPECT_EQ(GetStartCellPosition(map), engine::Cell());
  EXPECT_EQ(GetEndCellPosition(map), engine::Cell());
  // The start is the highest tile of the leftmost column, and the end is the highest of the
  // rightmost one. So {0, 9} is neither, though it lies above both.
  Paint(map, earth, {{-2, 1}, {-2, 4}, {0, 9}, {3, 0}, {3, 2}});
  EXPECT_EQ(GetStartCellPosition(map), (engine::Cell{-2, 4}));
  EXPECT_EQ(GetEndCellPosition(map), (engine::Cell{3, 2}));
  engine::Tilemap& copy = MakeMap();
  // The offset is added to each cell, so {-2, 4} arrives at {8, 4}.
  CopyFrom(copy, map, {10, 0});
  EXPECT_EQ(GetTilesCount(copy), 5);
  EXPECT_EQ(copy.TileAt({8, 4}), earth);
}

TEST_F(TilesTest, ExportedImagesAreCutAtTheirEdges) {
  AddAutoTile("test/earth");
  engine::SceneObject& root = MakeTemplate(R"({'components': {
      'TilemapToPng': {'tilemaps': ['A', 'B']}}, 'children': [
      {'name': 'A', 'position': [32, 0], 'components': {'Tilemap': {}}},
      {'name': 'B', 'components': {'Tilemap': {}}}]})")
                                  .Create();
  const auto earth = assets.Get<engine::Tile>("test/earth");
  // A cell takes 16 pixels. The width comes from column 9 of A, (9 + 1) * 16 = 160, and the height
  // from row 7 of B, (7 + 1) * 16 = 128. The shift of A by 32 doesn't widen the picture, so its
  // last cell would start at 32 + 9 * 16 = 176, outside.
  Paint(*root.Find("A")->Get<engine::Tilemap>(), earth, {{0, 0}, {9, 4}});
  Paint(*root.Find("B")->Get<engine::Tilemap>(), earth, {{0, 0}, {3, 7}});
  // In place of its pixels, each sprite gets 32 x 32 pixels of half transparent red.
  auto read = [](const engine::Sprite&) {
    engine::Pixels red{32, 32, {}};
    for (int i = 0; i < 32 * 32; ++i) red.rgba.insert(red.rgba.end(), {128, 0, 0, 128});
    return red;
  };
  const engine::Pixels picture = root.Get<TilemapToPng>()->WriteTilemapsToTexture(read);
  EXPECT_EQ(picture.width, 160);
  EXPECT_EQ(picture.height, 128);
  auto opacity = [&picture](int x, int yFromBelow) {
    // Rows are stored from the top down, with four bytes per pixel and opacity last. So (63, 127)
    // is in the first row, at byte 63 * 4 + 3 = 255.
    return int(picture.rgba.at(std::size_t((127 - yFromBelow) * 160 + x) * 4 + 3));
  };
  EXPECT_EQ(opacity(0, 0), 128);
  EXPECT_EQ(opacity(16, 0), 0);
  EXPECT_EQ(opacity(32, 0), 128) << "the other map's first cell lies further to the right";
  EXPECT_EQ(opacity(0, 70), 0) << "and its last one beyond the picture";
  EXPECT_EQ(opacity(63, 127), 128);
}

}  // namespace
}  // namespace game
