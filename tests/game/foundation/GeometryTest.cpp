/*
 * Tests rectangles, both plain ones and those of interface elements in the world, and the blending
 * of single colors and whole blocks into an image. The expected values are worked out by hand from
 * sizes, scales and alpha.
 */
#include "engine/graphics/GpuRenderer.h"
#include "game/foundation/Rectangles.h"
#include "game/foundation/deprecated/PixelBlending.h"
#include "tests/TestWorld.h"

namespace game {

using engine::Rect;
using engine::Vector2;

TEST(Rectangles, OverlapWhenTheyShareMoreThanAnEdge) {
  const Rect square{{0, 0}, {10, 10}};
  EXPECT_FALSE(square.Overlaps({{10, 0}, {20, 10}}));
  EXPECT_TRUE(square.Overlaps({{9, 9}, {20, 20}}));
  // A rectangle without width still overlaps when it lies inside.
  EXPECT_TRUE(square.Overlaps({{5, 2}, {5, 4}}));

  engine::TestWorld world;
  auto& element = world.Make<engine::RectTransform>();
  element.SetSizeDelta({20, 10});
  element.Object().SetLocalScale({2, 1});
  element.Object().SetPosition({100, 50});
  // The size of 20 by 10 is scaled to 40 by 10 and lies around (100, 50), so x goes from 80 to 120
  // and y from 45 to 55.
  EXPECT_EQ(GetWorldRect(element), (Rect{{80, 45}, {120, 55}}));
  auto& filling = world.scene.Create("filling", &element.Object()).Add<engine::RectTransform>();
  // Anchored to both corners with no extra size, the child is exactly as large as its parent,
  // scale included.
  filling.SetAnchors({0, 0}, {1, 1});
  filling.SetSizeDelta({});
  EXPECT_EQ(GetWorldRect(filling), GetWorldRect(element));

  EXPECT_EQ(Clamp({5, -5}, {0, 0}, {1, 1}), Vector2(1, 0));
  EXPECT_EQ(GetLargest({3, 4}), 4);
  // The fractions are cut off towards zero, so -1.7 becomes -1 and not -2.
  EXPECT_EQ(ToCell({-1.7f, 2.9f}), (engine::Cell{-1, 2}));
}

TEST(PixelBlending, BlendsColorsOverTheImage) {
  engine::Pixels pixels{3, 3, std::vector<std::uint8_t>(36)};
  const engine::Color red(1, 0, 0), glass(0, 0, 1, 0.5f), nothing(1, 1, 1, 0);
  auto pixel = [&](int x, int y) {
    auto from = pixels.rgba.begin() + 4 * (3 * y + x);
    return std::vector<int>(from, from + 4);
  };
  SetPixelBlended(pixels, 1, 1, nothing);
  EXPECT_THAT(pixel(1, 1), testing::ElementsAre(0, 0, 0, 0));
  SetPixelBlended(pixels, 1, 1, glass);
  // Over an empty pixel the color stays pure and only alpha is halved: 0.5 * 255 = 127.5, rounded
  // to 128.
  EXPECT_THAT(pixel(1, 1), testing::ElementsAre(0, 0, 255, 128));

  // Six colors for a block of nine pixels fill the first two rows, and the third stays as it was.
  SetPixelsBlended(pixels, 0, 0, 3, 3, std::vector(6, red));
  SetPixelBlended(pixels, 1, 1, nothing);
  SetPixelBlended(pixels, 2, 1, glass);
  EXPECT_THAT(pixel(1, 1), testing::ElementsAre(255, 0, 0, 255));
  EXPECT_THAT(pixel(2, 1), testing::ElementsAre(128, 0, 128, 255));
  EXPECT_THAT(pixel(0, 2), testing::ElementsAre(0, 0, 0, 0));
}

}  // namespace game
