// Tests which text is hidden when two would cover each other. Titles and the followed quest are the
// most important, then what somebody says, then names.
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/text/WorldText.h"
#include "game/people/Npc.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestAsset.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestHUD.h"
#include "game/ui/cutscenes/CutsceneWindow.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/locations/LocationPassage.h"
#include "tests/Templates.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

class CoveredTexts : public RealGameTest {
 protected:
  static CutsceneWindow& Title() { return *UserInterface::GetWindow<CutsceneWindow>(); }
  static engine::SceneObject& MakeSaying() {
    return engine::MakeTemplate(R"({"from": "locations/things/saying", "children": [
        {"name": "Board", "children": [
          {"name": "Text", "components": {"Localizer": {"key": "EmptyCup"}}}]}]})")
        .Create();
  }
  // Shows what somebody says, and returns for how many frames it can be read. If a title is open,
  // it is closed after four seconds.
  int ReadingTime(engine::SceneObject& saying) {
    const engine::SceneObject& words = *saying.Find("Board");
    int time = 0;
    saying.SetActive(true);
    for (int i = 0; saying.IsActive(); ++i) {
      if (i == 200) Title().Close();
      Run(0.02);
      if (!words.IsActive()) continue;
      EXPECT_FALSE(Title().Object().IsActive()) << i;
      ++time;
    }
    return time;
  }
};

TEST_F(CoveredTexts, SayingsWaitForTheTitleAndStayAsLongAsUsual) {
  Run(5);  // until the title of the location is gone
  engine::SceneObject& saying = MakeSaying();
  const int usual = ReadingTime(saying);
  EXPECT_GT(usual, 250);
  Title().Open("Fed, for now.", {}, 1);
  EXPECT_NEAR(ReadingTime(saying), usual, 1);
}

// The followed quest is always on the screen. So what somebody says must appear beside it, or it
// could never be read.
TEST_F(CoveredTexts, SayingsAppearBesideTheFollowedQuest) {
  QuestNote::Of(*player).TryAcceptQuest(*assets.Get<QuestAsset>("quests/freds_package"));
  Run(8);
  for (const auto& [width, height] : {std::pair{1280, 720}, {2400, 1080}, {1024, 768}}) {
    app.SetSize(width, height);
    engine::SceneObject& saying = MakeSaying();
    saying.SetActive(true);
    Run(0.2);
    EXPECT_TRUE(saying.Find("Board")->IsActive()) << width;
    saying.Destroy();
  }
}

TEST_F(CoveredTexts, TheFollowedQuestNeverHidesTheNameOfANearNpc) {
  LocationManager::Instance()->LoadLastRespawnLocation();
  QuestNote::Of(*player).TryAcceptQuest(*assets.Get<QuestAsset>("quests/freds_package"));
  Run(8);
  for (const Npc* person : app.world.scene.FindAll<Npc>()) {
    const engine::SceneObject* head = person->Object().Find("Head");
    if (!head) continue;
    GoTo(person->Object().Position());
    Run(2);
    EXPECT_TRUE(head->Find("Name")->IsActive()) << person->Object().name;
  }
}

// The marks above NPCs must stay visible: they lead the player to the NPC that the quest names.
TEST_F(CoveredTexts, TheFollowedQuestHidesNamesButNoMarks) {
  QuestNote::Of(*player).TryAcceptQuest(*assets.Get<QuestAsset>("quests/freds_package"));
  Run(8);
  const auto& quest =
      *app.world.scene.FindAll<QuestPanel>().at(0)->Object().Get<engine::RectTransform>();
  auto& head = engine::MakeTemplate(R"({"from": "people/head"})").Create();
  const engine::Vector2 covered = quest.ToScreen().Point(quest.LocalRect().Center());
  head.SetPosition(engine::Camera::Main()->ScreenToWorld(covered));
  Run(0.1);
  EXPECT_FALSE(head.Find("Name")->IsActive());
  EXPECT_TRUE(head.Find("Place")->IsActive());
}

TEST_F(CoveredTexts, NamesHideBehindSayings) {
  Run(5);
  engine::SceneObject& saying = MakeSaying();
  saying.SetActive(true);
  Run(0.1);
  const auto& board = *saying.Find("Board")->Get<engine::RectTransform>();
  auto& head = engine::MakeTemplate(R"({"from": "people/head"})").Create();
  const engine::Vector2 covered = board.ToScreen().Point(board.LocalRect().Center());
  head.SetPosition(engine::Camera::Main()->ScreenToWorld(covered));
  Run(0.1);
  EXPECT_FALSE(head.Find("Place")->IsActive());
  saying.SetActive(false);
  Run(0.1);
  EXPECT_TRUE(head.Find("Place")->IsActive());
}

TEST_F(CoveredTexts, NamesOfWaysOutAppearWhenTheTitleIsGone) {
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(7);
  const engine::SceneObject& way = In<LocationPassage>("ToField").Object();
  GoTo(way.Get<engine::Collider>()->Bounds().Center());
  Run(2);
  const auto canBeRead = [&way] { return !way.GetAllInChildren<engine::WorldText>().empty(); };
  EXPECT_TRUE(canBeRead());
  Title().Open("Larkmoor, as one calls it", {}, 1);
  Run(0.1);
  EXPECT_FALSE(canBeRead());
  Title().Close();
  Run(1);
  EXPECT_TRUE(canBeRead());
}

}  // namespace
}  // namespace game
