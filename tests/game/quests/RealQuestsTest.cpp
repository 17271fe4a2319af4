// What a quest promises to a real hero, and what it gives.
#include "engine/canvas/Label.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/quests/screens/QuestWindow.h"
#include "game/ui/GameUI.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

struct RealQuests : RealHeroTest {};

// The experience brings a level, and somebody of that level would get more.
TEST_F(RealQuests, PayWhatTheyTell) {
  struct : engine::Tracked {
    std::vector<std::string> lines;
    void Add(const LogMessage& message) { lines.push_back(message.Text); }
  } log;
  player->Levels().SetLvl(10);
  player->Levels().GiveExp(player->Levels().RequiredExp() - 1);
  QuestNote& note = QuestNote::Of(*player);
  const QuestAsset& package = *QuestFiles::TryGetQuestBase("freds_package");
  ASSERT_TRUE(note.TryTakeOn(package));
  Quest& quest = *note.FindQuest(package);
  while (!quest.IsCompleted()) {
    for (Goal& goal : quest.CurrentStep()->Goals()) goal.SetAmount(goal.RequiredAmount());
  }
  const int promised = quest.GetRewards().front().Amount();
  GlobalEvents::LogMessageEvent.Add(&log, &decltype(log)::Add);
  ASSERT_TRUE(note.TryHandIn(package));
  EXPECT_GT(player->Lvl(), 10);
  EXPECT_THAT(log.lines.front(), testing::EndsWith("x" + std::to_string(promised)));
}

// What luck will add to the sword differs each time it is made.
TEST_F(RealQuests, PromiseOnlyWhatIsSure) {
  assets.Get<engine::Template>("interface/hud")->Create().Get<GameUI>()->Initialize(*player);
  const QuestAsset& package = *QuestFiles::TryGetQuestBase("freds_package");
  auto& offer = *UserInterface::GetWindow<QuestWindow>();
  auto& told = *UserInterface::GetWindow<InspectableItemWindow>();
  offer.Open(package, QuestWindow::Mode::Offer);
  offer.Object().GetAllInChildren<InspectableItemTranslation>().back()->OnPointerClick({});
  Run(0.1);
  std::string text;
  for (auto* label : told.Object().GetAllInChildren<engine::Label>()) text += label->Text() + "\n";
  EXPECT_THAT(text, testing::HasSubstr(Localize("LuckAddsDescription")));
}

}  // namespace
}  // namespace game
