/*
 * Rolls entries with a chance in percent many times, and checks how often they happen and that
 * equal seeds repeat.
 */
#include "game/foundation/Chanceable.h"

namespace game {

TEST(Chanceable, HappensWithItsChance) {
  engine::SeedSharedRandom(5);
  const std::vector<Chanceable<int>> list{{1, 100}, {2, 0}, {3, 50}, {4, 100}};
  int thirds = 0;
  for (int i = 0; i < 2000; ++i) {
    std::vector<int> happened = Roll(list);
    // Removes the uncertain 3, so the rest must be the same each time.
    thirds += static_cast<int>(std::erase(happened, 3));
    EXPECT_EQ(happened, (std::vector{1, 4}));
  }
  EXPECT_NEAR(thirds, 1000, 100);
  EXPECT_TRUE(Roll(std::vector<Chanceable<int>>()).empty());
}

TEST(Chanceable, GivesTheSameResultsForTheSameSeed) {
  const Chanceable<int> entry{1, 30};
  engine::SeededRandom random(7);
  engine::SeededRandom same(7);
  int happened = 0;
  for (int i = 0; i < 2000; ++i) {
    // The factor 2 raises 30 to 60 percent: about 1200 of 2000.
    bool now = entry.Roll(random, 2);
    EXPECT_EQ(now, entry.Roll(same, 2));
    happened += now;
  }
  EXPECT_NEAR(happened, 1200, 100) << "twice its chance";
}

}  // namespace game
