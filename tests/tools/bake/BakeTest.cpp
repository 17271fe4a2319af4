#include <filesystem>

#include "engine/graphics/Atlases.h"
#include "tests/TestWorld.h"
#include "tools/bake/Atlas.h"
#include "tools/bake/Bakery.h"
#include "tools/bake/Files.h"
#include "tools/bake/Look.h"
#include "tools/bake/Packing.h"

namespace bake {
namespace {

namespace fs = std::filesystem;

TEST(Packing, RectanglesNeverOverlapAndStayOnTheirPage) {
  constexpr int side = 512;
  std::vector<Size> sizes = {{side, side}, {side, 1}, {1, side}};
  unsigned random = 7;
  for (int i = 0; i < 600; ++i) {
    random = random * 1103515245 + 12345;
    sizes.push_back({1 + int(random >> 16) % 90, 1 + int(random >> 8) % 60});
  }
  std::vector<Place> places = Pack(sizes, side);
  ASSERT_EQ(places.size(), sizes.size());

  int pages = 0;
  std::int64_t area = 0;
  for (const Place& place : places) pages = std::max(pages, place.page + 1);
  std::vector<std::vector<bool>> taken(pages, std::vector<bool>(side * side));
  for (std::size_t i = 0; i < places.size(); ++i) {
    ASSERT_LE(places[i].x + sizes[i].width, side);
    ASSERT_LE(places[i].y + sizes[i].height, side);
    area += sizes[i].width * sizes[i].height;
    for (int y = 0; y < sizes[i].height; ++y)
      for (int x = 0; x < sizes[i].width; ++x) {
        std::size_t at = std::size_t(places[i].y + y) * side + places[i].x + x;
        ASSERT_FALSE(taken[places[i].page][at]) << "rectangle " << i;
        taken[places[i].page][at] = true;
      }
  }
  EXPECT_LE(pages, area / (side * side) + 2) << "pages are badly filled";
}

// Gives each test a folder with tables (JSON files that list sprites) and drawings. The real bake
// tool turns them into atlases.
class BakeTest : public testing::Test {
 protected:
  BakeTest() {
    fs::remove_all(root);
    Write("libraries.json", R"({"gone": {"folder": "/nowhere", "package": "more-pictures"},
                                "lib": {"folder": "/usr", "package": "some-pictures"}})");
    // dot.svg shows a green rectangle with transparent space around it, tile.svg a grey square that
    // fills the whole drawing.
    Write("svg/dot.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" width="20" height="30">
               <rect x="4" y="10" width="8" height="5" fill="#0f0" opacity="0.5"/></svg>)");
    Write("svg/tile.svg",
          R"(<svg xmlns="http://www.w3.org/2000/svg" width="16" height="16">
               <rect width="16" height="16" fill="#808080"/></svg>)");
    WriteRows(R"("dot": {"file": "svg/dot.svg", "pivot": [3, 2]},
                 "tile": {"file": "svg/tile.svg", "tiles": true, "border": 5})");
  }
  ~BakeTest() override { fs::remove_all(root); }

  void Write(const std::string& file, const std::string& text) {
    WriteFile(folders.content / file, text);
  }
  void WriteRows(const std::string& rows) {
    Write("things.json", R"({"recipe": "drawing", "atlas": "all", "rows": {)" + rows + "}}");
  }
  std::map<std::string, Cell> Cells() {
    std::map<std::string, Cell> cells;
    for (Cell& cell : ReadAtlas(folders.output / "atlases", "all"))
      cells[cell.key] = std::move(cell);
    return cells;
  }
  static std::vector<int> PixelAt(const Cell& cell, int x, int y) {
    auto from =
        cell.pixels.begin() + ((y + Cell::rim) * (cell.width + 2 * Cell::rim) + x + Cell::rim) * 4;
    return {from, from + 4};
  }

  fs::path root = fs::path(BUILD_FOLDER) / "bake_test" /
                  testing::UnitTest::GetInstance()->current_test_info()->name();
  Folders folders{root / "art", root / "out", fs::path(SOURCE_FOLDER) / "tools/bake"};
};

TEST_F(BakeTest, TrimmedSpritesKeepTheirPivotAndTilesRepeatTheirEdges) {
  ASSERT_THAT(BakeChanged(folders).errors, testing::IsEmpty());
  auto cells = Cells();
  const Cell& dot = cells.at("dot");
  EXPECT_EQ(dot.width, 8);
  EXPECT_EQ(dot.height, 5);
  EXPECT_EQ(dot.pivotX, 3 - 4);
  EXPECT_EQ(dot.pivotY, 2 - 15);
  EXPECT_THAT(PixelAt(dot, 0, 0), testing::ElementsAre(0, 128, 0, 128)) << "not premultiplied";
  EXPECT_THAT(PixelAt(dot, -1, 0), testing::ElementsAre(0, 0, 0, 0));

  const Cell& tile = cells.at("tile");
  EXPECT_EQ(tile.width, 16);
  EXPECT_THAT(PixelAt(tile, -1, -1), testing::ElementsAre(128, 128, 128, 255));
  EXPECT_THAT(PixelAt(tile, 16, 16), testing::ElementsAre(128, 128, 128, 255));

  // When the game reads the atlases, the sprites have the same size, pivot and border.
  engine::TestWorld world;
  engine::Atlases atlases(world, folders.output / "atlases");
  auto* sprite = dynamic_cast<engine::Sprite*>(atlases.Find("dot"));
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->pixels.Size(), engine::Vector2(8, 5));
  EXPECT_EQ(sprite->pivot, engine::Vector2(-1, -13));
  sprite = dynamic_cast<engine::Sprite*>(atlases.Find("tile"));
  ASSERT_TRUE(sprite);
  EXPECT_EQ(sprite->border.top, 5);
}

TEST_F(BakeTest, OnlyWhatChangedIsBakedAgain) {
  EXPECT_EQ(BakeChanged(folders).rows, 2);
  Report second = BakeChanged(folders);
  EXPECT_EQ(second.rows, 0);
  EXPECT_THAT(second.atlases, testing::IsEmpty());

  // Only the row of "dot" has changed, so only this sprite is drawn again. The sprite "tile" is
  // copied from the old atlas.
  Cell tile = Cells().at("tile");
  WriteRows(R"("dot": {"file": "svg/dot.svg", "pivot": [5, 2]},
               "tile": {"file": "svg/tile.svg", "tiles": true, "border": 5})");
  EXPECT_EQ(BakeChanged(folders).rows, 1);
  EXPECT_EQ(Cells().at("dot").pivotX, 5 - 4);
  EXPECT_EQ(Cells().at("tile").pixels, tile.pixels);

  // The drawing of "tile" has changed, so this sprite is drawn again.
  Write("svg/tile.svg", R"(<svg xmlns="http://www.w3.org/2000/svg" width="9" height="9"/>)");
  EXPECT_EQ(BakeChanged(folders).rows, 1);
  EXPECT_EQ(Cells().at("tile").width, 9);

  // When a row is deleted from the table, its sprite disappears from the atlas. When an atlas is
  // missing, it is made again.
  WriteRows(R"("dot": {"file": "svg/dot.svg"})");
  EXPECT_EQ(BakeChanged(folders).rows, 1);
  EXPECT_FALSE(Cells().contains("tile"));
  fs::remove(folders.output / "atlases/all.json");
  EXPECT_EQ(BakeChanged(folders).rows, 1);
  EXPECT_TRUE(Cells().contains("dot"));
  Write("things.json", R"({"recipe": "drawing", "atlas": "all", "rows": {}})");
  BakeChanged(folders);
  EXPECT_TRUE(fs::is_empty(folders.output / "atlases"));
}

TEST_F(BakeTest, ARowLikeAnotherNamesOnlyWhatIsDifferent) {
  const std::string dot = R"("dot": {"file": "svg/dot.svg", "pivot": [3, 2]}, )";
  WriteRows(dot + R"("other": {"like": "dot", "pivot": [5, 2]})");
  ASSERT_THAT(BakeChanged(folders).errors, testing::IsEmpty());
  EXPECT_EQ(Cells().at("other").width, 8);
  EXPECT_EQ(Cells().at("other").pivotX, 5 - 4);

  WriteRows(dot + R"("other": {"like": "other"})");
  EXPECT_THROW(BakeChanged(folders), std::runtime_error);
}

TEST_F(BakeTest, ErrorsNameTableRowAndWhatIsWrong) {
  struct Case {
    std::string row;
    std::vector<std::string> told;
  };
  const Case cases[] = {
      {R"({"file": "lib:a/x.png"})", {"/usr/a/x.png", "package some-pictures"}},
      {R"({"file": "svg/none.svg"})", {"svg/none.svg"}},
      {R"({"file": "other:x.png"})", {"other:x.png", "libraries.json"}},
      {R"({"file": "svg/dot.svg", "piwot": [1, 2]})", {"piwot"}},
      {R"({"file": "svg/dot.svg", "paint": "red"})", {"red"}},
      {R"({"file": "svg/tile.svg", "crop": [0, 0, 2100, 1], "trim": false})",
       {"larger than an atlas page"}},
  };
  for (const Case& wrong : cases) {
    WriteRows(R"("good": {"file": "svg/dot.svg"}, "bad/one": )" + wrong.row);
    // A row that has failed is tried again the next time, so its error is reported again.
    for (int i = 0; i < 2; ++i) {
      Report report = BakeChanged(folders);
      ASSERT_EQ(report.errors.size(), 1u) << wrong.row;
      EXPECT_THAT(report.errors[0], testing::HasSubstr("things.json, row \"bad/one\""));
      for (const std::string& part : wrong.told)
        EXPECT_THAT(report.errors[0], testing::HasSubstr(part));
    }
    EXPECT_TRUE(Cells().contains("good"));
  }

  // Hundreds of rows may use pictures of a package that isn't installed. That must be reported only
  // once.
  WriteRows(R"("a": {"file": "gone:a.png"}, "b": {"file": "gone:b.png"})");
  EXPECT_THAT(BakeChanged(folders).errors,
              testing::ElementsAre("the package more-pictures isn't installed, as /nowhere is "
                                   "missing: run tools/install"));

  Write("more.json", R"({"recipe": "drawing", "rows": {"good": {"file": "svg/tile.svg"}}})");
  WriteRows(R"("good": {"file": "svg/dot.svg"})");
  EXPECT_THAT(BakeChanged(folders).errors,
              testing::ElementsAre(testing::HasSubstr("\"good\" is made twice")));

  WriteRows(R"("a": {"file": "svg/dot.svg"}, "a": {"file": "svg/tile.svg"})");
  EXPECT_THROW(BakeChanged(folders), std::runtime_error);
}

// Draws all samples (pictures that are composed like screens of the game, see Look.h) with the
// game's own art. If a picture that a sample uses was renamed, no other test would notice.
TEST(Sample, EachSampleFindsItsPictures) {
  const fs::path root = SOURCE_FOLDER;
  for (const auto& file : fs::directory_iterator(root / "content/art/samples")) {
    const std::string name = file.path().stem();
    EXPECT_NO_THROW(DrawSample(root / "content/art", root / "build/art", name, {})) << name;
  }
}

}  // namespace
}  // namespace bake
