#include "game/skills/manager/ActiveSkillsManager.h"
#include "game/ui/character/CharCanvasManager.h"
#include "game/ui/skills/SkillScreen.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

using SkillScreen = RealGameTest;

// Tries several sizes of the window, because positions on the screen are rounded differently in
// each.
TEST_F(SkillScreen, ClosesItsQuestionOnceASlotIsChosen) {
  CharCanvasManager::Instance()->OpenBag();
  auto& question = *app.world.scene.FindFirst<SkillEquipWindow>(true);
  Skill& skill = *player->ActiveSkillsManager()->ClassSkills().front().skill;
  for (const auto& [width, height] : {std::pair{1280, 720}, {1366, 768}, {1536, 864}}) {
    app.SetSize(width, height);
    Run(0.1);
    for (auto* slot : question.Object().GetAllInChildren<SkillEquipSlotUI>(true)) {
      question.Open(skill);
      Run(0.3);
      slot->Click();
      Run(1);
      EXPECT_FALSE(question.IsOpen()) << slot->Object().name << " at " << width;
    }
  }
}

}  // namespace
}  // namespace game
