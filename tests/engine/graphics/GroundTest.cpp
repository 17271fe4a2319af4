#include <deque>
#include <set>

#include "engine/graphics/Material.h"
#include "engine/graphics/tiles/GroundRenderer.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/physics/GroundCollider.h"
#include "tests/engine/graphics/PictureTest.h"

namespace engine {

class GroundPictures : public PictureTest {
 protected:
  Tilemap& map = world.Make<Tilemap>("map");
  Tile full;
  Tile slope;

  void Fill(const std::vector<std::string>& rows) {
    slope.shape = CellShape::Up45;
    map.SetRows({{{"#", &full}, {"/", &slope}}, rows, {0, 0}});
  }
  // Draws one character for each cell, beginning with the top row.
  std::string Draw(const GroundCells& cells, int width, int height,
                   const std::function<int(Cell)>& number) {
    std::string drawn;
    for (int y = height - 1; y >= 0; --y) {
      for (int x = 0; x < width; ++x) {
        Cell cell{x, y};
        drawn += cells.IsSolid(cell) ? std::to_string(number(cell)) : ".";
      }
      drawn += y > 0 ? "/" : "";
    }
    return drawn;
  }
};

TEST_F(GroundPictures, ChooseTheirPartsByTheNeighbours) {
  Fill({"       ",  //
        " #     ",  //
        "    /##",  //
        "#######"});
  GroundCells cells;
  cells.Follow(map);
  EXPECT_EQ(Draw(cells, 7, 4, [&](Cell cell) { return cells.Row(cell); }),
            "......./.3...../....400/0000000");
  // Outside of the map, the ground goes on to both sides and below. Above the map is only air.
  EXPECT_TRUE(cells.IsSolid({-30, 0}) && cells.IsSolid({30, 1}) && cells.IsSolid({3, -30}));
  EXPECT_FALSE(cells.IsSolid({-30, 1}) || cells.IsSolid({5, 30}));

  map.SetTile({1, 2}, nullptr);
  cells.Follow(map);
  EXPECT_FALSE(cells.IsSolid({1, 2}));
}

TEST_F(GroundPictures, DarkenWithTheDistanceToTheAir) {
  Fill({"#######",  //
        "#######",  //
        "### ###",  //
        "#######",  //
        "#######",  //
        "#######",  //
        "#######"});
  GroundCells cells;
  cells.Follow(map);
  // Each digit is the depth below the surface at the lower left corner of a cell. The space above
  // the map counts as air, too.
  EXPECT_EQ(Draw(cells, 7, 7, [&](Cell corner) { return cells.DepthAt(corner); }),
            "1111111/2210012/321.012/3211112/3222222/3333333/4444444");
}

TEST_F(GroundPictures, FillTheViewOfAnySensibleWindow) {
  Fill(std::vector<std::string>(150, std::string(300, '#')));
  SpriteSeries look;
  map.Object().Add<GroundRenderer>().look = &look;
  camera->Object().SetPosition(map.LocalBounds().Center());
  auto painted = [&](Vector2 screen) {
    pictures.SetScreenSize(screen);
    world.Frames(1);
    auto corners = pictures.Paint().Vertices();
    Rect covered{corners[0].position, corners[0].position};
    for (const Vertex& corner : corners) covered = covered.Including(corner.position);
    return covered;
  };
  for (Vector2 screen : {Vector2{1280, 720}, Vector2{2400, 1080}, Vector2{400, 800}}) {
    Rect covered = painted(screen);
    EXPECT_TRUE(covered.Contains(camera->View().min) && covered.Contains(camera->View().max));
  }
  // A very wide and flat window would show thousands of cells. To save time, the ground is painted
  // only in a part of such a window.
  EXPECT_LT(painted({4000, 10}).Width(), 1800);
  EXPECT_GT(camera->View().Width(), 4000);
}

TEST_F(GroundPictures, TheLookCanChangeAtAColumn) {
  Fill({"########"});
  Texture texture(1, 1);
  TestSprite grass(texture, {{0, 0}, {16, 16}}), stone(texture, {{0, 0}, {16, 16}});
  // Stone is painted half as wide as grass, so the test can tell them apart.
  stone.pixelsPerUnit = 2;
  SpriteSeries meadow, ruin;
  for (int part = 0; part < 24; ++part) {
    meadow.sprites["earth_0_" + std::to_string(part)] = &grass;
    ruin.sprites["earth_0_" + std::to_string(part)] = &stone;
  }
  auto& ground = map.Object().Add<GroundRenderer>();
  ground.look = &meadow;
  ground.ChangeLookAt(2, &ruin);
  ground.ChangeLookAt(5, &meadow);
  world.Frames(1);
  std::map<float, float> widths;  // width of each painted quad, by its left edge
  const auto corners = pictures.Paint().Vertices();
  for (std::size_t i = 0; i + 3 < corners.size(); i += 4) {
    const float left = corners[i].position.x;
    if (left >= 0 && left < 8 * 16 && !widths.contains(left)) {
      widths[left] = corners[i + 1].position.x - left;
    }
  }
  std::string seen;
  for (const auto& [left, width] : widths) seen += width == 16 ? 'm' : 'r';
  EXPECT_EQ(seen, "mmrrrmmm");
}

// The renderer keeps its triangles from frame to frame while nothing has changed. After each change
// below, it must build them anew.
TEST_F(GroundPictures, AreRenewedAfterEachChange) {
  Fill({"########"});
  Texture texture(1, 1), other(1, 1);
  TestSprite grass(texture, {{0, 0}, {16, 16}}), stone(other, {{0, 0}, {16, 16}});
  SpriteSeries meadow, ruin;
  for (int part = 0; part < 24; ++part) {
    meadow.sprites["earth_0_" + std::to_string(part)] = &grass;
    ruin.sprites["earth_0_" + std::to_string(part)] = &stone;
  }
  Material material;
  auto& ground = map.Object().Add<GroundRenderer>();
  ground.look = &meadow;
  auto picture = [&] {
    world.Frames(1);
    const DrawList& list = pictures.Paint();
    std::string seen;
    for (const Vertex& corner : list.Vertices()) {
      seen += std::to_string(corner.position.x) + " " + std::to_string(corner.position.y) + " ";
    }
    for (const DrawList::Batch& batch : list.Batches()) {
      seen += batch.texture == &other ? 's' : 'g';
      seen += batch.material ? 'm' : '-';
    }
    return seen;
  };
  const std::function<void()> changes[] = {
      [&] {
        map.SetTile({2, 0}, nullptr);
      },
      [&] {
        camera->Object().SetPosition({-100, 0});
      },
      [&] {
        map.Object().SetPosition({0.5f, 0});
      },
      [&] { ground.ChangeLookAt(1, &ruin); },
      [&] { ground.look = &ruin; },
      [&] { ground.SetMaterial(&material); },
  };
  for (std::string before = picture(); const auto& change : changes) {
    EXPECT_EQ(picture(), before);
    change();
    EXPECT_NE(picture(), before) << &change - changes;
    before = picture();
  }
}

// A GroundCover hides a cave. While it does, the ground must look as if there were no cave, also at
// the edges of the cover.
TEST_F(GroundPictures, HideACaveUnderACover) {
  Texture texture(96, 64);
  std::deque<TestSprite> stones;
  SpriteSeries look;
  for (int part = 0; part < 24; ++part) {
    const Vector2 corner = Vector2{static_cast<float>(part % 6), static_cast<float>(part / 6)} * 16;
    for (const char* kind : {"earth_0_", "left_", "right_", "under_"}) {
      stones.emplace_back(texture, Rect{corner, corner + Vector2{16, 16}});
      look.sprites[kind + std::to_string(part)] = &stones.back();
    }
  }
  auto& place = world.scene.Create("place");
  map.Object().SetParent(&place);
  map.Object().Add<GroundRenderer>().look = &look;
  Fill(std::vector<std::string>(9, std::string(12, '#')));
  auto painted = [&] {
    world.Frames(1);
    std::set<std::string> quads;
    const auto corners = pictures.Paint().Vertices();
    for (std::size_t i = 0; i + 3 < corners.size(); i += 4) {
      std::ostringstream quad;
      for (const Vertex& each : corners.subspan(i, 4)) {
        quad << each.position.x << " " << each.position.y << " " << each.uv.x << " " << each.uv.y
             << " " << int{each.color[3]} << ", ";
      }
      quads.insert(quad.str());
    }
    return quads;
  };
  const auto whole = painted();
  for (int x : {5, 6, 7}) map.SetTile({x, 4}, nullptr);
  EXPECT_THAT(whole, testing::Not(testing::IsSubsetOf(painted())));

  auto& cover = world.Make<Tilemap>("cover");
  cover.Object().SetParent(&place);
  cover.Object().SetPosition({80, 64});
  cover.SetRows({{{"#", &full}}, {"###"}, {0, 0}});
  cover.Object().Add<GroundCover>();
  EXPECT_THAT(whole, testing::IsSubsetOf(painted()));
  cover.color.a = 0;
  EXPECT_THAT(whole, testing::Not(testing::IsSubsetOf(painted())));
}

TEST_F(GroundPictures, PlatformsHaveTwoEndsAndAMiddle) {
  SpriteSeries series;
  std::vector<std::unique_ptr<Sprite>> sprites;
  for (const char* part : {"left_", "middle_", "right_"}) {
    for (int i = 0; i < 6; ++i) {
      std::string name = part + std::to_string(i);
      sprites.push_back(std::make_unique<Sprite>());
      sprites.back()->key = name;
      series.sprites[name] = sprites.back().get();
    }
  }
  PlatformTile plank;
  plank.look = &series;
  for (int x : {-1, 0, 1, 2}) map.SetTile({x, 0}, &plank);
  std::string shown;
  for (int x = -1; x <= 2; ++x) shown += map.SpriteAt({x, 0})->key + " ";
  EXPECT_EQ(shown, "left_5 middle_0 middle_1 right_2 ");
}

}  // namespace engine
