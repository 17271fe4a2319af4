#include "game/devtools/CustomJson.h"
#include "game/devtools/SimpleStopwatch.h"
#include "game/devtools/experiments/AlphaBlendCalculator.h"
#include "game/devtools/pixels/PixelRotation.h"
#include "game/devtools/pixels/Transparency.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

using namespace std::chrono_literals;

TEST(SimpleStopwatch, FormatsTimes) {
  using Testing::SimpleStopwatch;
  EXPECT_EQ(SimpleStopwatch::ToString(0s), "00:00:00");
  EXPECT_EQ(SimpleStopwatch::ToString(1250ms), "00:00:01.2500000");
  EXPECT_EQ(SimpleStopwatch::ToString(26h + 3min + 4s + 100ns), "1.02:03:04.0000001");

  std::vector<std::string> lines;
  auto print = [&lines](const std::string& line) { lines.push_back(line); };
  {
    SimpleStopwatch stopwatch("Block", print);
    stopwatch.Dispose();
    stopwatch.Dispose();
  }
  ASSERT_EQ(lines.size(), 2u);
  EXPECT_EQ(lines[0], lines[1]);
  EXPECT_TRUE(lines[0].starts_with("Block 00:00:0"));
}

struct Knight {
  std::string name = "Sir \"Ivo\"";
  std::vector<int> wounds{1, 2, 3};
  bool awake = true;
  float weight = 0.1f;
  const Knight* friend_ = nullptr;
  double secret = 7;

  static std::vector<CustomJsonProperty<Knight>> JsonProperties() {
    return {CustomJson::Property("called", &Knight::name),
            CustomJson::Property("wounds", &Knight::wounds),
            CustomJson::Property("awake", &Knight::awake),
            CustomJson::Property("weight", &Knight::weight),
            CustomJson::Property("friend", &Knight::friend_)};
  }
};
struct Plain {};

TEST(CustomJson, WritesListedMembers) {
  CustomJson json;
  EXPECT_EQ(json.ToJson(Knight()),
            "{\"called\": \"Sir \"Ivo\"\", \"wounds\": [1, 2, 3], \"awake\": 1, "
            "\"weight\": 0.1, \"friend\": null}");
  EXPECT_EQ(json.ToJson(Plain()), "{}");
}

constexpr Pixel red{255, 0, 0, 255}, blue{0, 0, 255, 255};

// An image of 3 × 2 pixels: a red row above a blue row. The last blue pixel is replaced by a
// transparent one.
PixelGrid MakeFlag() {
  PixelGrid flag(3, 2);
  for (int x = 0; x < 3; ++x) {
    flag.Set(x, 0, blue);
    flag.Set(x, 1, red);
  }
  flag.Set(2, 0, {});
  return flag;
}

// Draws the grid as text, with the upper row first.
std::string Draw(const PixelGrid& grid) {
  std::string rows;
  for (int y = grid.height; y-- > 0;) {
    for (int x = 0; x < grid.width; ++x) {
      const Pixel pixel = grid.At(x, y);
      rows += pixel == red ? 'r' : pixel == blue ? 'b' : pixel.a == 0 ? '.' : '?';
    }
    rows += '\n';
  }
  return rows;
}

TEST(PixelRotation, TurnsASmallPicture) {
  const PixelRotation rotation(MakeFlag());
  // The result is a square in which the image fits at any angle. The diagonal is 3.6 pixels long,
  // so the square has 4 × 4 pixels.
  EXPECT_EQ(Draw(rotation.Rotate(0)),
            "....\n"
            ".rrr\n"
            ".bb.\n"
            "....\n");
  // A quarter turn, counterclockwise. The image turns around the corner between four pixels, so it
  // also moves by one pixel.
  EXPECT_EQ(Draw(rotation.Rotate(90)),
            "..r.\n"
            "..rb\n"
            "..rb\n"
            "....\n");
  EXPECT_EQ(rotation.GetOffset(0, {1, 1}), engine::Vector2(0, 0));
}

TEST(PixelRotation, HasRoomForEveryAngle) {
  const std::tuple<int, int, int> cases[] = {{8, 6, 10}, {16, 16, 24}, {3, 4, 6}};
  for (const auto& [width, height, size] : cases) {
    EXPECT_EQ(PixelRotation(PixelGrid(width, height)).Size(), size) << width << "x" << height;
  }
}

// When an image is enlarged, diagonal edges must become smooth. Straight edges must stay as they
// are.
TEST(PixelRotation, EnlargesAlongEdges) {
  PixelGrid stairs(6, 6);
  for (int y = 0; y < 6; ++y) {
    for (int x = 0; x < 6; ++x) stairs.Set(x, y, x + y < 6 ? red : blue);
  }
  const PixelGrid larger = Enlarge(stairs, {0, 0}, {6, 6});
  PixelGrid middle(8, 8);
  for (int y = 0; y < 8; ++y) {
    for (int x = 0; x < 8; ++x) middle.Set(x, y, larger.At(x + 2, y + 2));
  }
  EXPECT_EQ(Draw(middle),
            "rbbbbbbb\n"
            "rrrbbbbb\n"
            "rrrbbbbb\n"
            "rrrrrbbb\n"
            "rrrrrbbb\n"
            "rrrrrrrb\n"
            "rrrrrrrb\n"
            "rrrrrrrr\n");
}

TEST(AlphaBlendCalculator, BlendsTransparentColours) {
  Testing::AlphaBlendCalculator glass;
  glass.colors = {{1, 0, 0}, {0, 0, 1, 0.5f}};
  EXPECT_EQ(glass.Result(), (engine::Color{0.5f, 0, 0.5f, 0.75f}));
}

TEST(CutOut, CalculatesTransparency) {
  // The pixels are transparent, opaque white, opaque red, and half transparent red. They were
  // painted once over black and once over white.
  const engine::Pixels overBlack{4,
                                 1,
                                 {0, 0, 0, 255, 255, 255, 255, 255,  //
                                  255, 0, 0, 255, 128, 0, 0, 255}};
  const engine::Pixels overWhite{4,
                                 1,
                                 {255, 255, 255, 255, 255, 255, 255, 255,  //
                                  255, 0, 0, 255, 255, 127, 127, 255}};
  const std::vector<std::uint8_t> expected{0,   0, 0, 0,   255, 255, 255, 255,  //
                                           255, 0, 0, 255, 255, 0,   0,   128};
  EXPECT_EQ(CutOut(overBlack, overWhite).rgba, expected);
}

}  // namespace
}  // namespace game
