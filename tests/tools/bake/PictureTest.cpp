/*
 * Tests the operations on pictures that the bake tool is built from: changing the size, blurring,
 * grading, recolouring and reading PNG files. Pictures hold colors multiplied by their opacity, so
 * the tests divide by it before they compare colors. The last test is of another kind: it reads
 * the tables of the game's own art and uses Widened to draw each chosen drawing beyond its frame.
 * It can therefore fail after a change to the art alone.
 */
#include <nlohmann/json.hpp>
#include <regex>
#include <set>

#include "tools/bake/Files.h"
#include "tools/bake/Magnify.h"
#include "tools/bake/Picture.h"
#include "tools/bake/Png.h"
#include "tools/bake/Recolour.h"

namespace bake {
namespace {

namespace fs = std::filesystem;

// The pixel's channels, each from 0 to 255. Here, red, green and blue are not multiplied by the
// opacity.
std::array<int, 4> Bytes(const Pixel& p) {
  // A fully transparent pixel has no color to restore, so it becomes black instead of being
  // divided by 0. For example, {0.4, 0.2, 0.1, 0.5} gives 204, 102, 51 and 128.
  float k = p.a > 0 ? 1 / p.a : 0;
  auto byte = [](float value) { return int(std::lround(value * 255)); };
  return {byte(p.r * k), byte(p.g * k), byte(p.b * k), byte(p.a)};
}

TEST(Picture, ChangingTheSizeKeepsColorsAtTransparentEdges) {
  Picture picture(12, 12);
  for (int y = 3; y < 9; ++y)
    for (int x = 3; x < 9; ++x) picture.At(x, y) = Color("#20c060");

  const std::pair<const char*, Picture> changed[] = {{"smaller", Scaled(picture, 5, 5)},
                                                     {"larger", Scaled(picture, 31, 31)},
                                                     {"blurred", Blurred(picture, 1.5f)},
                                                     {"doubled", Doubled(picture)},
                                                     {"doubled twice", Doubled(Doubled(picture))}};
  for (const auto& [name, result] : changed) {
    float sum = 0;
    for (const Pixel& p : result.Pixels()) {
      sum += p.a;
      // Where the opacity is near 0, the division below gives no dependable color, and at 0 it
      // isn't a number at all.
      if (p.a < 0.1f) continue;
      EXPECT_NEAR(p.g / p.a, 0xc0 / 255.f, 0.02) << name << ": darkened where it is translucent";
      EXPECT_NEAR(p.r / p.a, 0x20 / 255.f, 0.02) << name;
    }
    // The square fills 6 · 6 of 12 · 12 pixels, a share of 0.25. The mean opacity keeps this value
    // at any size of the result, as long as softened edges lose as much inside as they gain
    // outside.
    float share = sum / float(result.Width() * result.Height());
    EXPECT_NEAR(share, 0.25, 0.03) << name << ": it covers more or less than before";
  }
}

TEST(Picture, DoublingSmoothsStairsAndLeavesStraightEdgesAlone) {
  Picture stairs(16, 16), straight(16, 16);
  for (int y = 0; y < 16; ++y)
    for (int x = 0; x < 16; ++x) {
      // The diagonal makes a step in each row, 15 between the 16 rows, and at least that many
      // pixels must become translucent. The other picture ends exactly between two columns, so
      // doubling it needs no pixel in between.
      if (x <= y) stairs.At(x, y) = {1, 1, 1, 1};
      if (x < 7) straight.At(x, y) = {1, 1, 1, 1};
    }
  auto between = [](const Picture& picture) {
    return std::ranges::count_if(picture.Pixels(),
                                 [](const Pixel& p) { return p.a > 0 && p.a < 1; });
  };
  EXPECT_GE(between(Doubled(stairs)), 15);
  EXPECT_EQ(between(Doubled(straight)), 0);
}

TEST(Picture, GradeChangesSaturationGammaFactorsAndHazeInThisOrder) {
  // The values are already multiplied by the opacity of 0.5: the color is 0.8, 0.4, 0.2.
  Picture picture(1, 1, {0.4f, 0.2f, 0.1f, 0.5f});
  auto graded = [&](const Grade& grade) { return Bytes(Graded(picture, grade).At(0, 0)); };
  EXPECT_EQ(graded({}), (std::array{204, 102, 51, 128}));
  // The color's brightness is 0.3 · 0.8 + 0.59 · 0.4 + 0.11 · 0.2 = 0.498.
  EXPECT_EQ(graded({.saturation = 0}), (std::array{127, 127, 127, 128}));
  // Gamma works as an exponent on the color without its opacity: 0.8² = 0.64 gives 163, 0.4² =
  // 0.16 gives 41.
  EXPECT_EQ(graded({.gamma = 2}), (std::array{163, 41, 10, 128}));
  // Blue would be 0.2 · 9 = 1.8 and is limited to 1.
  EXPECT_EQ(graded({.multiply = {0.5f, 1, 9}}), (std::array{102, 102, 255, 128}));
  // Gamma gives 0.64, 0.16, 0.04, the factors make green 0.32, and half a share of white leads to
  // 0.82, 0.66, 0.52. With the factors before the gamma, green would be (0.4 · 2)² = 0.64 and end
  // at 0.82.
  EXPECT_EQ(graded({.gamma = 2, .multiply = {1, 2, 1}, .haze = {1, 1, 1, 1}, .hazeShare = 0.5f}),
            (std::array{209, 168, 133, 128}));
}

TEST(Picture, RecolouringTurnsAroundTheColorWheel) {
  struct Case {
    nlohmann::ordered_json data;
    std::array<int, 4> expected;
  };
  // The color is 204, 51, 51. Angles wrap around, so 480° equals 120°. Without saturation, the
  // largest channel remains as grey. A value of 3 limits each channel separately: red stops at
  // 255, while the others reach 0.6, which is 153. The ramp is read at the brightness 0.3 · 0.8 +
  // 0.59 · 0.2 + 0.11 · 0.2 = 0.38, which gives a blue of 97.
  const Case cases[] = {
      {{{"hue", 120}}, {51, 204, 51, 128}},
      {{{"hue", -120}}, {51, 51, 204, 128}},
      {{{"hue", 480}}, {51, 204, 51, 128}},
      {{{"saturation", 0}}, {204, 204, 204, 128}},
      {{{"value", 0.5}}, {102, 26, 26, 128}},
      {{{"value", 3}}, {255, 153, 153, 128}},
      {{{"tint", "#00ff00"}}, {0, 131, 0, 128}},
      {{{"ramp", {"#000000", "#0000ff"}}}, {0, 0, 97, 128}},
  };
  Picture picture(1, 1, {0.4f, 0.1f, 0.1f, 0.5f});
  for (const Case& change : cases)
    EXPECT_EQ(Bytes(Recoloured(picture, change.data).At(0, 0)), change.expected) << change.data;
}

TEST(Picture, TheGammaOfAFileIsIgnored) {
  fs::path path = fs::path(BUILD_FOLDER) / "bake_test" / "gamma.png";
  WritePng(path, {1, 1, {10, 120, 200, 255}});
  // The header ends at byte 33: 8 bytes of signature, then 4 for the length, 4 for the type, 13 of
  // data and 4 of checksum. The inserted chunk contains zero bytes, so its length of 16 is given;
  // otherwise the string would end at the first zero.
  std::string png = ReadFile(path);
  // Inserts a gamma value of 0.55 and its checksum after the header of the PNG file.
  png.insert(33, std::string("\0\0\0\4gAMA\0\0\xD6\xD8\xD4\x4F\x58\x32", 16));
  WriteFile(path, png);
  EXPECT_EQ(ReadPng(path).rgba, (std::vector<std::uint8_t>{10, 120, 200, 255}));
}

// Draws an SVG file with a frame that is larger by "room" on each side, to show what the real frame
// cuts off.
Picture Widened(std::string svg, float room) {
  std::smatch frame;
  const std::regex head(
      R"re(width="([\d.]+)" height="([\d.]+)" viewBox="([-\d.]+) ([-\d.]+) ([\d.]+) ([\d.]+)")re");
  // The pattern needs width, height and viewBox side by side in this order. Anything else gives an
  // empty picture, which the caller recognizes by its width of 0.
  if (!std::regex_search(svg, frame, head)) return {};
  auto number = [&](int i) { return std::stof(frame[i]); };
  // Width and height are taken from the viewBox, so one unit becomes one pixel and "room" means
  // the same in both. With a room of 30, the viewBox "0 0 40 20" becomes "-30 -30 100 80". The
  // matches point into svg, so this text must be complete before svg is changed.
  std::ostringstream wider;
  wider << "width=\"" << number(5) + 2 * room << "\" height=\"" << number(6) + 2 * room
        << "\" viewBox=\"" << number(3) - room << " " << number(4) - room << " "
        << number(5) + 2 * room << " " << number(6) + 2 * room << "\"";
  return DrawingFrom(svg.replace(frame.position(), frame.length(), wider.str()));
}

TEST(Picture, DrawingsInTheWorldAreNotCutByTheirFrame) {
  constexpr int room = 30, unseen = 6;
  const fs::path art = fs::path(SOURCE_FOLDER) / "content" / "art";
  std::set<std::string> drawings;
  for (const auto& table : fs::directory_iterator(art)) {
    if (table.path().extension() != ".json") continue;
    // A file without "rows" gives null, and the loop over it does nothing.
    const auto rows = nlohmann::json::parse(ReadFile(table.path())).value("rows", nlohmann::json());
    for (const auto& row : rows) {
      // Of the background layers of a location, check only those whose pictures repeat at some
      // distance ("every"). The other layers repeat without a gap, so their frame has to cut them.
      for (const auto& layer : row.value("layers", nlohmann::json::array())) {
        if (layer.contains("every")) drawings.insert(layer["picture"].value("file", ""));
      }
      const bool stands = row.contains("stands") || row.contains("pivot");
      // Tiles are meant to fill their frame, so they are left out even if they have a pivot.
      if (stands && !row.value("tiles", false)) drawings.insert(row.value("file", ""));
    }
  }
  std::erase_if(drawings, [](const std::string& file) { return !file.starts_with("svg/"); });
  // Guards against a test that passes because it found hardly any drawings, for example after a
  // key of the tables was renamed.
  ASSERT_GT(drawings.size(), 100u);
  for (const std::string& file : drawings) {
    const Picture whole = Widened(ReadFile(art / file), room);
    ASSERT_GT(whole.Width(), 0) << file << " has no frame";
    int beyond = 0;
    // Pixels below the frame don't matter: in the game, the ground hides them.
    for (int y = 0; y < whole.Height() - room; ++y)
      for (int x = 0; x < whole.Width(); ++x) {
        if (whole.At(x, y).a < 0.1f) continue;
        // The real frame begins "room" pixels inside the picture. In a picture 100 wide, a pixel
        // at x = 25 lies 5 beyond the left edge, and one at 72 lies 72 + 1 + 30 − 100 = 3 beyond
        // the right one. Pixels within the frame give 0 or less.
        beyond = std::max({beyond, room - x, x + 1 + room - whole.Width(), room - y});
      }
    EXPECT_LE(beyond, unseen) << file;
  }
}

}  // namespace
}  // namespace bake
