// Tests the quest board. A small server in this process plays the service that tells the time.
#include <chrono>
#include <thread>

#include "engine/device/Http.h"
#include "game/core/RealTime.h"
#include "game/core/SavedRecords.h"
#include "game/quests/QuestBoard.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "tests/TimeService.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

class QuestBoardTest : public ItemsTest {
 protected:
  QuestBoardTest() {
    AddContent("test/board/files", "{'$class': 'QuestFiles', 'questAssets': 'test/board'}");
    for (int i = 0; i < 8; ++i) {
      const std::string id = "task " + std::to_string(i);
      AddContent("test/board/" + id, "{'$class': 'QuestAsset', 'id': '" + id + "', 'name': '" + id +
                                         "', 'stepAssets': [{'goalAssets': []}]}");
    }
    assets.Get<QuestFiles>("test/board/files")->Initialize();
    std::vector<SerializablePair<std::string, FinishedQuestData>> finished;
    for (const QuestAsset* quest : QuestFiles::Assets()) finished.push_back({quest->Id(), {1, 0}});
    SaveList(CharacterKey(player->Id(), "FinishedQuestsData"), finished);
    board = MakeTemplate("{'components': {'QuestBoard': {'possibleQuestBases': 'test/board'}}}")
                .Create()
                .Get<QuestBoard>();
  }
  int Free() {
    return static_cast<int>(std::ranges::count_if(QuestFiles::Assets(), [&](const auto* quest) {
      return QuestNote::Of(*player).CanBeAccepted(*quest);
    }));
  }
  // Waits until the server has told the time, but at most for a few seconds.
  void Wait() {
    for (int i = 0; i < 300 && !RealTime::CurrentTime(); ++i) {
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
      world.Frames(5);
    }
  }

  QuestBoard* board = nullptr;
};

TEST_F(QuestBoardTest, SelectsFiveQuestsEachDayByTheNetworksTime) {
  world.Add<engine::Http>();
  TimeService service({"<html>Please log in</html>", R"({"dateTime": "2026-03-05T07:08:09"})"});
  auto& clock =
      MakeTemplate("{'components': {'RealTime': {'address': '" + service.address + "'}}}");
  // The save file contains an impossible time. The board must still offer new quests.
  SaveSystem::SaveTime(std::numeric_limits<std::int64_t>::max(),
                       "QuestBoardLastUpdateTime" + player->Id());
  board->Open(*player);
  board->Open(*player);
  EXPECT_EQ(Free(), 0);
  clock.Create().Get<RealTime>()->Initialize();
  Wait();
  ASSERT_TRUE(RealTime::CurrentTime());
  EXPECT_EQ(Free(), 5);
  const auto today = board->DailyQuests();
  ASSERT_EQ(today.size(), 5u);
  EXPECT_TRUE(std::ranges::is_sorted(today, {}, &QuestAsset::Id));

  // When the player opens the board again on the same day, a finished quest must stay finished.
  QuestNote& note = QuestNote::Of(*player);
  note.TryAcceptQuest(*today[0]);
  EXPECT_TRUE(board->TryFinishQuest(*player, *note.FindQuest(*today[0])));
  board->Open(*player);
  EXPECT_EQ(board->DailyQuests(), today);
  EXPECT_EQ(Free(), 4);

  const std::int64_t now = *RealTime::CurrentTime();
  SaveSystem::SaveTime(now - QuestBoard::updateEvery - 1,
                       "QuestBoardLastUpdateTime" + player->Id());
  board->Open(*player);
  EXPECT_GE(Free(), 5);
}

}  // namespace
}  // namespace game
