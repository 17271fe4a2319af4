#include "engine/canvas/Label.h"
#include "game/ui/character/CharCanvasManager.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

// Shortly before a new level, the bag must not say "165 / 165" or "1.7m / 1.7m": the player would
// wait for a level that doesn't come.
TEST_F(RealGameTest, ExperienceLooksCompleteOnlyWithTheNewLevel) {
  CharCanvasManager::Instance()->OpenBag();
  Run(0.5);
  const auto& bag = CharCanvasManager::Instance()->Object();
  const auto& amount = *bag.Find("Equipment/Experience/Bar/Amount")->Get<engine::Label>();
  for (const int lvl : {7, Levels::MAX_LVL - 1}) {
    Levels& levels = player->Levels();
    levels.SetLvl(lvl);
    levels.SetExp(levels.RequiredExp() - 0.4f);
    const std::string text = amount.Text(), between = " / ";
    const std::size_t middle = text.find(between);
    ASSERT_NE(middle, std::string::npos) << text;
    EXPECT_NE(text.substr(0, middle), text.substr(middle + between.size())) << "at level " << lvl;
  }
}

}  // namespace
}  // namespace game
