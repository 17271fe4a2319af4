// Whoever pays the smith gets something better for it.
#include "engine/device/Random.h"
#include "game/devtools/tables/Smith.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

using SmithTest = RealHeroTest;

TEST_F(SmithTest, NobodyPaysForLess) {
  engine::SeedSharedRandom(1);
  constexpr int rounds = 15;
  std::set<std::string> services;
  for (int lvl : {1, 20, 33, 100, 200}) {
    // What chance has a part in, on average.
    std::map<std::string, std::pair<double, double>> sums;
    for (int round = 0; round < rounds; ++round) {
      for (const SmithsWork& each : TrySmith(app, *player, lvl)) {
        const bool isNew = each.service.starts_with("made new");
        const std::string name =
            each.service + (isNew ? "" : " " + each.recipe) + ", level " + std::to_string(lvl);
        services.insert(each.service);
        sums[name].first += each.before, sums[name].second += each.after;
        // One sees what comes of it before one pays.
        if (each.service == "a better ring or amulet") {
          EXPECT_GE(each.after, each.before) << name;
        }
      }
    }
    for (const auto& [name, sum] : sums) {
      // New pieces are like found ones, but for their luck.
      const double least = name.starts_with("made new") ? 0.9 : 1;
      EXPECT_GE(sum.second, sum.first * least) << name;
    }
  }
  EXPECT_GE(services.size(), 12);
}

}  // namespace
}  // namespace game
