// Checks that the smith's services are worth their price: they must not make gear worse.
#include <numeric>

#include "engine/device/Random.h"
#include "game/devtools/tables/Smith.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

using SmithTest = RealHeroTest;

TEST_F(SmithTest, NoServiceMakesGearWorse) {
  engine::SeedSharedRandom(1);
  constexpr int rounds = 15;
  std::set<std::string> services;
  // For each service: the gear score after the service, divided by the gear score before it.
  std::map<std::string, std::vector<double>> atOneLevel, atAll;
  for (int lvl : {1, 20, 33, 100, 200}) {
    for (int round = 0; round < rounds; ++round) {
      for (const SmithsWork& each : TrySmith(app, *player, lvl)) {
        const bool isNew = each.service.starts_with("made new");
        const std::string name = each.service + (isNew ? "" : " " + each.recipe);
        const double gain = each.after / std::max(each.before, 1.0f);
        services.insert(each.service);
        atOneLevel[name + ", level " + std::to_string(lvl)].push_back(gain);
        atAll[name].push_back(gain);
        // Before paying for this service, the player sees the resulting item. So it must never be
        // worse than the old one.
        if (each.service == "a better ring or amulet") {
          EXPECT_GE(gain, 1) << name;
        }
      }
    }
  }
  // The results of the other services are partly random. A single result may be worse than an
  // unusually good old item, so check only the average.
  for (const auto& [gains, least] : {std::pair{&atOneLevel, 0.85}, {&atAll, 0.99}}) {
    for (const auto& [name, each] : *gains) {
      EXPECT_GE(std::accumulate(each.begin(), each.end(), 0.0) / std::ssize(each), least) << name;
    }
  }
  EXPECT_GE(services.size(), 12);
}

}  // namespace
}  // namespace game
