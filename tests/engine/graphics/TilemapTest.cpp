/*
 * Checks a tile map in a scene with a camera, physics and one shared tile. Cells are set with
 * SetTile or SetTiles, the map gets sprite and shape from a tile's Fill, and the tests read the
 * result back as sprite names, vertices, solid points or bounds. CountingTile makes refreshes
 * visible, because a neighbour that wasn't filled again would show an outdated digit. Bounds
 * shrink only on CompressBounds, and the collider follows an edit in the next frame or on
 * UpdateCollider.
 */
#include "engine/content/Template.h"
#include "engine/graphics/DrawList.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/physics/GroundCollider.h"
#include "engine/physics/Physics.h"
#include "tests/engine/graphics/PictureTest.h"

namespace engine {
namespace {

// A tile whose sprite is named after the number of neighbouring tiles. Counts the calls of Fill.
class CountingTile : public Tile {
 public:
  std::vector<std::unique_ptr<Sprite>> sprites;
  // Mutable, because Fill is const and must still count.
  mutable int asked = 0;

  // A cell has zero to four neighbours, so the five keys "0" to "4" cover each case and the count
  // can serve as the index in Fill.
  CountingTile() {
    for (int i = 0; i < 5; ++i) {
      sprites.push_back(std::make_unique<Sprite>());
      sprites.back()->key = std::to_string(i);
    }
  }
  void Fill(const Tilemap& map, Cell cell, TileData& data) const override {
    ++asked;
    std::size_t count = 0;
    // Diagonal cells don't count. In a full 3 × 3 square a corner therefore gets "2", an edge "3"
    // and the centre "4".
    for (Cell beside : {Cell{-1, 0}, Cell{1, 0}, Cell{0, -1}, Cell{0, 1}}) {
      count += map.TileAt(cell + beside) ? 1 : 0;
    }
    data.sprite = sprites[count].get();
    data.shape = CellShape::Full;
  }
};

}  // namespace

class TilemapTest : public PictureTest {
 protected:
  Physics& physics = world.Add<Physics>();
  Tilemap& map = world.Make<Tilemap>("map");
  CountingTile tile;

  // The names of the sprites in a rectangle of cells, beginning with the top row. A dot stands for
  // an empty cell.
  std::string Shown(Cell min, Cell max) {
    // max is exclusive, so {0, 0} to {3, 3} reads the rows y = 2, 1, 0 and puts a slash between
    // them.
    std::string shown;
    for (int y = max.y - 1; y >= min.y; --y) {
      for (int x = min.x; x < max.x; ++x) {
        auto sprite = map.SpriteAt({x, y});
        shown += sprite ? sprite->key : ".";
      }
      shown += y > min.y ? "/" : "";
    }
    return shown;
  }
};

TEST_F(TilemapTest, BoundsGrowAndShrinkOnlyWhenAsked) {
  EXPECT_EQ(map.CellBounds(), CellRange());
  map.SetTile({-2, 3}, &tile);
  // The upper end of a range is exclusive: a single tile at {-2, 3} ends at {-1, 4}.
  EXPECT_EQ(map.CellBounds(), (CellRange{{-2, 3}, {-1, 4}}));
  map.SetTile({4, -1}, &tile);
  EXPECT_EQ(map.CellBounds(), (CellRange{{-2, -1}, {5, 4}}));
  map.SetTile({4, -1}, nullptr);
  // Clearing a cell outside the bounds must not make them grow.
  map.SetTile({9, 9}, nullptr);
  EXPECT_EQ(map.CellBounds(), (CellRange{{-2, -1}, {5, 4}}));
  map.CompressBounds();
  EXPECT_EQ(map.CellBounds(), (CellRange{{-2, 3}, {-1, 4}}));
  // A cell is 16 units wide and high, so cell {-2, 3} begins at (-32, 48).
  EXPECT_EQ(map.LocalBounds(), Rect({-32, 48}, {-16, 64}));
  // Tiles without a sprite and transparent tiles belong to the bounds, too.
  Tile unseen;
  unseen.color.a = 0;
  map.SetTile({0, 0}, &unseen);
  map.CompressBounds();
  EXPECT_EQ(map.CellBounds(), (CellRange{{-2, 0}, {1, 4}}));
  map.ClearTiles();
  map.CompressBounds();
  EXPECT_EQ(map.CellBounds(), CellRange());
}

TEST_F(TilemapTest, ConvertsBetweenCellsAndPlaces) {
  map.Object().SetPosition({100, 0});
  // The object's position is added to the cell's: 100 + 2 × 16 = 132. The centre lies 8 units
  // further on both axes.
  EXPECT_EQ(map.CellToWorld({2, -1}), Vector2(132, -16));
  EXPECT_EQ(map.CellCenterToWorld({2, -1}), Vector2(140, -8));
  EXPECT_EQ(map.WorldToCell({132, -16}), (Cell{2, -1}));
  // Cells are found by rounding down, not towards zero: (99.9 - 100) / 16 is slightly below 0 and
  // belongs to cell -1.
  EXPECT_EQ(map.WorldToCell({131.9f, -16.1f}), (Cell{1, -2}));
  EXPECT_EQ(map.WorldToCell({99.9f, 0}), (Cell{-1, 0}));
  map.WorldToCell({std::numeric_limits<float>::infinity(), std::nanf("")});  // must not crash
}

TEST_F(TilemapTest, TilesLookAtTheirNeighbours) {
  std::vector<std::pair<Cell, Ref<Tile>>> square;
  for (int y = 0; y < 3; ++y) {
    for (int x = 0; x < 3; ++x) square.emplace_back(Cell{x, y}, &tile);
  }
  map.SetTiles(square);
  EXPECT_EQ(Shown({0, 0}, {3, 3}), "232/343/232");
  // SetTile also fills the neighbours again, so nine single calls would ask more often than nine
  // times.
  EXPECT_EQ(tile.asked, 9) << "in a batch, each cell is filled once";
  // When a tile is removed, its neighbours change their sprites.
  map.SetTile({1, 1}, nullptr);
  EXPECT_EQ(Shown({0, 0}, {3, 3}), "222/2.2/222");
  Tile other;
  // The new tile has no sprite and shows as a dot, but its neighbours count it again and return to
  // "3".
  map.SetTile({1, 1}, &other);
  EXPECT_EQ(Shown({0, 0}, {3, 3}), "232/3.3/232");
}

TEST_F(TilemapTest, ShowsTheColourThatItsTilesHaveNow) {
  Texture texture(16, 16);
  TestSprite sprite(texture, {{0, 0}, {16, 16}});
  Tile plain;
  plain.sprite = &sprite;
  map.SetTile({0, 0}, &plain);
  map.SetTile({1, 0}, &plain);
  map.SetTile({1000, 0}, &plain);
  world.Frames(1);
  // The view ends at x = 160, while cell 1000 begins at x = 16000. The two tiles in view give four
  // vertices each.
  EXPECT_EQ(pictures.Paint().Vertices().size(), 8u) << "only what the camera sees";
  EXPECT_EQ(pictures.Paint().Vertices()[2].position, Vector2(16, 16));
  // Changed on the tile itself, without SetTile or a new frame. The next Paint must already use
  // the new opacity, and a fully transparent tile adds no vertices.
  plain.color.a = 0;
  EXPECT_TRUE(pictures.Paint().Vertices().empty());
}

TEST_F(TilemapTest, GivesItsSolidCellsToTheGround) {
  Tile slope;
  slope.shape = CellShape::Up45;
  Tile air;
  air.shape.reset();
  map.SetTile({0, 0}, &tile);
  map.SetTile({1, 0}, &slope);
  map.SetTile({2, 0}, &air);
  auto& ground = map.Object().Add<GroundCollider>();
  // A point lies in the ground if the ground's closest point to it is the point itself.
  auto solid = [&ground](Vector2 point) { return ground.ClosestPoint(point) == point; };
  map.UpdateCollider();  // at once; otherwise the collider would change only in the next frame
  EXPECT_TRUE(solid({8, 8}));
  // Within the slope's cell this is (12, 4), below the diagonal. The point (20, 12) is (4, 12)
  // there, above it.
  EXPECT_TRUE(solid({28, 4}));
  EXPECT_FALSE(solid({20, 12}));
  EXPECT_FALSE(solid({40, 8}));
  map.SetTile({2, 0}, &tile);
  map.SetTile({0, 0}, nullptr);
  world.Frames(1);
  EXPECT_TRUE(solid({40, 8}));
  EXPECT_FALSE(solid({8, 8}));
}

TEST_F(TilemapTest, IsReadFromRowsOfCharacters) {
  Write("tiles/earth", R"({"$class": "Tile"})");
  Write("tiles/slope", R"({"$class": "Tile", "shape": "Up45"})");
  Write("tiles/grass", R"({"$class": "Tile", "shape": null})");
  Write("place", R"({"components": {"GroundCollider": {}, "Tilemap": {"map": {
      "legend": {"#": "tiles/earth", "/": "tiles/slope", "w": "tiles/grass"},
      "rows": ["  w ",
               " /##",
               "####"], "at": [-1, -2]}}}})");
  // Checked before the files are loaded for real, so that a mistake in the JSON is reported as
  // text.
  EXPECT_EQ(Errors(), "");
  auto& assets = world.Add<Assets>(std::vector{folder});
  SceneObject& place = assets.Get<Template>("place")->Create();
  auto& read = *place.Get<Tilemap>();
  // "at" names the lower left cell and the first row is the top one. Four columns and three rows
  // from {-1, -2} end at {3, 1}, and "w" in column 2 of the top row is cell {1, 0}.
  EXPECT_EQ(read.CellBounds(), (CellRange{{-1, -2}, {3, 1}}));
  EXPECT_EQ(read.TileAt({1, 0})->Name(), "grass");
  EXPECT_EQ(read.ShapeAt({0, -1}), CellShape::Up45);
  // A null shape leaves the tile visible but not solid, which is why the collider's bounds below
  // end at y = 0 and not at 16.
  EXPECT_FALSE(read.ShapeAt({1, 0}));
  // The ground must be solid right after the map was created, so that a character can be put on it
  // in the same frame.
  EXPECT_EQ(place.Get<GroundCollider>()->Bounds(), Rect({-16, -32}, {48, 0}));

  Write("place", R"({"components": {"Tilemap": {"map": {"legend": {"#": "tiles/earth"},
                                                        "rows": ["#?"]}}}})");
  EXPECT_THAT(Errors(), ::testing::HasSubstr("the legend lacks \"?\""));
}

}  // namespace engine
