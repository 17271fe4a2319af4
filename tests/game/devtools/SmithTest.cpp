// Whoever pays the smith gets something better for it.
#include "game/devtools/tables/Smith.h"

#include "tests/game/RealHero.h"

namespace game {
namespace {

using SmithTest = RealHeroTest;

TEST_F(SmithTest, NobodyPaysForLess) {
  std::map<std::string, int> services;
  for (int lvl : {1, 4, 8, 13, 20, 27, 33, 50, 80, 120, 160, 200}) {
    for (int round = 0; round < 5; ++round) {
      for (const SmithsWork& each : TrySmith(app, *player, lvl)) {
        ++services[each.service];
        EXPECT_GE(each.after, each.before)
            << each.service << ", " << each.recipe << ", level " << lvl;
      }
    }
  }
  EXPECT_GE(services.size(), 12);
}

}  // namespace
}  // namespace game
