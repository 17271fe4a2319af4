#include "engine/device/Random.h"

namespace engine {

// Save files contain seeds, so a seed must give the same numbers forever. If this test fails,
// correct the generator, not the test.
TEST(SeededRandom, NeverChangesItsResults) {
  struct {
    int seed;
    int rolls[3];
    double next;
  } cases[] = {{0, {883, 431, 26}, 0.9708819781538285},
               {1, {566, 745, 971}, 0.4443592170557721},
               {-7, {135, 133, 34}, 0.057337956352714214},
               {2147483647, {382, 37, 395}, 0.8718711067059306}};
  for (const auto& [seed, rolls, next] : cases) {
    SeededRandom random(seed);
    for (int roll : rolls) EXPECT_EQ(random.Next(1000), roll);
    EXPECT_EQ(random.NextDouble(), next);
  }
}

TEST(Random, StaysInItsRangeAndReachesTheEnds) {
  Random random(1);
  std::array<int, 6> counts{};
  for (int i = 0; i < 60000; ++i) ++counts[static_cast<std::size_t>(random.Range(-3, 3) + 3)];
  for (int count : counts) EXPECT_NEAR(count, 10000, 500);
  EXPECT_EQ(random.Range(5, 5), 5);
  SeededRandom seeded(1);
  for (int i = 0; i < 1000; ++i) {
    int wide = seeded.Next(INT32_MIN, INT32_MAX);
    EXPECT_LT(wide, INT32_MAX);
    float value = random.Range(-1.0f, 2.0f);
    EXPECT_TRUE(value >= -1 && value <= 2);
  }
  // With these seeds, the first number lies at the very end of the range. Rounding must not move it
  // out of the range.
  EXPECT_EQ(Random(1744178).Range(-81.0394669f, 95.4844513f), -81.0394669f);
  EXPECT_EQ(Random(31046804).Range(-81.0394669f, 95.4844513f), 95.4844513f);
}

}  // namespace engine
