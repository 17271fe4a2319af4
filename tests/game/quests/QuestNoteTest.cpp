// The log on a player with a bag, and quests of a few lines.
#include "game/foundation/FrameHelpers.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/world/locations/LocationAsset.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

class QuestNoteTest : public ItemsTest {
 protected:
  QuestNoteTest() {
    MakeTemplate("{'components': {'WaitTillNextFrame': {}}}").Create();
    AddContent("test/fred", "{'$class': 'NPCName', 'name': 'Fred'}");
    AddContent("test/town", R"({'$class': 'LocationAsset', 'id': 'town', 'name': 'Town',
        'templateReference': 'test/fred'})");
    AddContent("test/quests/files", "{'$class': 'QuestFiles', 'questAssets': 'test/quests'}");
    AddQuest("levers", Steps({Lever("left") + "," + Lever("right", 2), Lever("last")}));
    AddQuest("ore", Steps({Collect("dust", 5)}) + ", 'rewardBasesInfo': [" + Item("dust", 2) + "]");
  }

  static std::string Item(const std::string& id, int amount) {
    return "{'itemBase': 'test/" + id + "', 'amount': " + std::to_string(amount) + "}";
  }
  static std::string Lever(const std::string& name, int amount = 1) {
    return "{'$class': 'MessageGoalAsset', 'name': '" + name +
           "', 'requiredAmount': " + std::to_string(amount) + "}";
  }
  static std::string Collect(const std::string& item, int amount) {
    return "{'$class': 'CollectGoalBase', 'name': '" + item +
           "', 'requiredAmount': " + std::to_string(amount) + ", 'itemBase': 'test/" + item + "'}";
  }
  static std::string Steps(const std::vector<std::string>& steps) {
    std::string text;
    for (const std::string& step : steps) {
      text += (text.empty() ? "" : ",") + ("{'goalAssets': [" + step + "]}");
    }
    return "'stepAssets': [" + text + "]";
  }
  void AddQuest(const std::string& id, const std::string& fields) {
    const std::string person = "{'npcName': 'test/fred', 'locationAsset': 'test/town'}";
    AddContent("test/quests/" + id, "{'$class': 'QuestAsset', 'id': '" + id + "', 'name': '" + id +
                                        "', 'startModule': " + person + ", 'endModule': " + person +
                                        ", " + fields + "}");
  }
  // Once all quests are written down.
  void Begin() { assets.Get<QuestFiles>("test/quests/files")->Initialize(); }

  QuestNote& Note() { return QuestNote::Of(*player); }
  static const QuestAsset& Quest(const std::string& id) { return *QuestFiles::TryGetQuestBase(id); }
  void Progress(const std::string& quest, const std::string& goal) {
    Goal* found = Note().FindGoalInProgress(Quest(quest), goal);
    ASSERT_TRUE(found) << goal;
    found->AddAmount(1);
  }
  void Pull(const std::vector<std::string>& goals) {
    for (const std::string& goal : goals) Progress("levers", goal);
  }
};

TEST_F(QuestNoteTest, LeadsThroughTheStepsAndKeepsThemWhenTheGameEnds) {
  Begin();
  EXPECT_EQ(Note().GetQuestState(Quest("levers")), QuestState::NotTaken);
  EXPECT_TRUE(Note().TryAcceptQuest(Quest("levers")));
  EXPECT_FALSE(Note().TryAcceptQuest(Quest("levers")));
  EXPECT_FALSE(Note().FindGoalInProgress(Quest("levers"), "last"));
  Pull({"left", "right"});
  Restart();
  EXPECT_FALSE(Note().FindGoalInProgress(Quest("levers"), "left"));
  Pull({"right"});
  Restart();
  EXPECT_EQ(Note().GetQuestState(Quest("levers")), QuestState::Taken);
  EXPECT_FALSE(Note().TryFinishQuest(Quest("levers")));
  Pull({"last"});
  EXPECT_EQ(Note().GetQuestState(Quest("levers")), QuestState::Completed);
  EXPECT_TRUE(Note().TryFinishQuest(Quest("levers")));
  Restart();
  EXPECT_EQ(Note().GetQuestState(Quest("levers")), QuestState::Finished);
  EXPECT_TRUE(Note().TakenQuests().empty());
  EXPECT_FALSE(Note().TryAcceptQuest(Quest("levers")));
}

TEST_F(QuestNoteTest, TakesWhatWasCollectedAfterPayingMoreOfIt) {
  Begin();
  Bag().ForceAddItem(Make("dust", 3), true);
  Note().TryAcceptQuest(Quest("ore"));
  EXPECT_EQ(Note().SelectedQuest()->CurrentObjectives().front().CurrentAmount(), 3);
  Bag().ForceAddItem(Make("dust", 4), true);
  world.Frames(1);
  EXPECT_TRUE(Note().CanBeFinished(Quest("ore")));
  Bag().TryRemoveItem(Asset("dust"), 3);
  world.Frames(1);
  EXPECT_FALSE(Note().CanBeFinished(Quest("ore")));
  Bag().ForceAddItem(Make("dust", 1), true);
  world.Frames(1);
  EXPECT_TRUE(Note().TryFinishQuest(Quest("ore")));
  world.Frames(2);
  EXPECT_EQ(Show(Bag()), "dust 2");
}

}  // namespace
}  // namespace game
