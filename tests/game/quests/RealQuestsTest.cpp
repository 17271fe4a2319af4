// Tests that players get exactly the rewards that a quest has shown to them.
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

// This quest gives experience, which raises the hero's level. The other rewards must still have the
// amounts for the old level, because the quest has shown these.
TEST_F(RealQuests, PayExactlyTheRewardsTheyHaveShown) {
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

// This quest gives a sword with random bonuses. They are rolled only when the player gets the
// sword, so the description must not show any.
TEST_F(RealQuests, ShowNoRandomBonusesOfTheirRewards) {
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
