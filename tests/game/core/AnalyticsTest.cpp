/*
 * Leads AnalyticsService through milestones of a player and checks which event names reach
 * events.log. Told reads the log and then removes it, so each expectation covers just the steps
 * since the call before.
 */
#include "engine/device/Files.h"
#include "engine/device/services/Services.h"
#include "game/core/CharacterDatabase.h"
#include "game/core/services/AnalyticsService.h"
#include "tests/game/core/CoreTest.h"

namespace game {

struct AnalyticsTest : CoreTest {
  // Returns the names of all events that were reported since the last call.
  std::string Told() {
    const std::filesystem::path log = folder.path / "events.log";
    std::string told;
    std::istringstream lines(engine::ReadFile(log).value_or(""));
    for (std::string line; std::getline(lines, line);) {
      // The name is the last word of a line. A line without a space is taken whole, since npos + 1
      // is 0.
      told += line.substr(line.find_last_of(' ') + 1) + " ";
    }
    std::filesystem::remove(log);
    return told;
  }
};

TEST_F(AnalyticsTest, ReportsMilestonesOfThePlayer) {
  Store().SetInt("Analytics", 1);
  world->Add<engine::Services>(engine::Folders{folder.path, folder.path});
  auto& service = world->Make<AnalyticsService>();
  EXPECT_EQ(Told(), "Entered ");
  CharacterDatabase::SelectChar(CharacterDatabase::CreateChar(Class::Archer, "Ivo"));
  CharacterDatabase::CreateChar(Class::Mage, "Ada");
  EXPECT_EQ(Told(), "Archer_First_Char ");
  for (int level : {30, 31}) service.LvlUp(level);
  EXPECT_EQ(Told(), "Got_Lvl_30 Archer_Got_Lvl_30 ");
  // Of these 11 ads, just the 5th and the 10th are reported.
  for (int film = 0; film < 11; ++film) service.WatchedAd();
  EXPECT_EQ(Told(), "AdsWatched_5 AdsWatched_10 ");
  Store().SetInt("Analytics", 0);
  service.LvlUp(40);
  EXPECT_EQ(Told(), "");
}

}  // namespace game
