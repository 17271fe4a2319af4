#include "game/core/GlobalEvents.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

struct NewSkills : RealGameTest {
  struct Log : engine::Tracked {
    std::vector<std::string> lines;
    void Add(const LogMessage& message) {
      EXPECT_TRUE(message.Sprite);
      lines.push_back(message.Text);
    }
  } log;
};

// For the first five skills a button appears, so only later skills need a message.
TEST_F(NewSkills, AreAnnouncedWhenNoButtonIsFree) {
  GlobalEvents::LogMessageEvent.Add(&log, &Log::Add);
  Levels& levels = player->Levels();
  while (levels.Lvl() < 10) levels.GiveExp(levels.RequiredExp());
  EXPECT_THAT(log.lines,
              testing::ElementsAre("New skill: Berserker Rage", "New skill: Sword Guard"));
  // Developers can jump to level 20. That must not announce all skills at once.
  assets.Get<engine::Template>("devtools/level_20")->Create();
  Run(0.1);
  EXPECT_EQ(levels.Lvl(), 20);
  EXPECT_EQ(log.lines.size(), 2u);
}

}  // namespace
}  // namespace game
