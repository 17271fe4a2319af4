/*
 * Checks three formulas at a few points: PowerFormula gives 101 for both 100 and 101, and the
 * damage values are rounded to four decimals, hence the tolerance of 5e-5.
 */
#include <gtest/gtest.h>

#include "game/characters/deprecated/UnusedFormulas.h"

namespace game {

TEST(UnusedFormulas, FollowTheirCurves) {
  EnemyDamageForluma damage;
  PowerFormula power;
  std::pair<float, float> cases[] = {{damage.Evaluate(19), 0.7364f},
                                     {damage.Evaluate(20), 0.7692f},
                                     {power.Evaluate(100), 101},
                                     {power.Evaluate(101), 101}};
  for (const auto& [value, expected] : cases) EXPECT_NEAR(value, expected, 5e-5);
  EXPECT_EQ(SpecialModifierRarityFormula().Evaluate(Rarity::Royal), 1);
}

}  // namespace game
