#include "game/core/Seeds.h"

namespace game {

// Chests of saved games follow from these.
TEST(Seeds, FollowFromTheSeedBefore) {
  EXPECT_EQ(Seeds::GenerateRandomSeed(0), 1726737503);
  EXPECT_EQ(Seeds::GenerateRandomSeed(-7), 668168359);
  EXPECT_EQ(Seeds::GenerateRandomSeed(2147483647), -87413353);
}

}  // namespace game
