// Tests the deprecated kinds of quests and dialogues.
#include "engine/content/Describe.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/text/WorldText.h"
#include "game/foundation/FrameHelpers.h"
#include "game/people/NPCName.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/quests/deprecated/ComponentQuest.h"
#include "game/quests/deprecated/Interlocutor.h"
#include "game/quests/deprecated/OldInterlocutor.h"
#include "game/quests/deprecated/QuestDescriptions.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// Runs quests, goals and dialogues that are built from components or dialogue nodes, and checks
// them against the player's quest log. The base fixture adds a small world of content, in which
// Fred both gives and takes back the quest "errand". Its tests move that quest from not taken to
// taken, completed and finished, and read marks and talk branches from its state. A second fixture
// builds a quest that keeps its own progress and steps, apart from the quest log.
class OlderDesigns : public ItemsTest {
 protected:
  OlderDesigns() {
    MakeTemplate("{'components': {'WaitTillNextFrame': {}}}").Create();
    AddContent("test/fred", "{'$class': 'NPCName', 'name': 'Fred'}");
    AddContent("test/town", R"({'$class': 'LocationAsset', 'id': 'town', 'name': 'Town',
        'templateReference': 'test/fred'})");
    AddContent("test/quests/files", "{'$class': 'QuestFiles', 'questAssets': 'test/quests'}");
    AddContent("test/quests/errand", R"({'$class': 'QuestAsset', 'id': 'errand', 'name': 'Errand',
        'startModule': {'npcName': 'test/fred', 'locationAsset': 'test/town'},
        'endModule': {'npcName': 'test/fred', 'locationAsset': 'test/town'},
        'stepAssets': [{'goalAssets': [{'$class': 'MessageGoalAsset', 'name': 'go'}]}]})");
    // Loads the quests found under "test/quests", so it must come after the errand has been added.
    assets.Get<QuestFiles>("test/quests/files")->Initialize();
  }

  QuestNote& Note() { return QuestNote::Of(*player); }
  // The lookup uses the id inside the asset, not its content path. The result is dereferenced
  // unchecked, so the constructor must have loaded the errand.
  static const QuestAsset& Errand() { return *QuestFiles::TryGetQuestBase("errand"); }
  // Call this only while the errand is taken and its goal is still open, because otherwise there
  // is no goal to find. An amount of 1 is enough to complete it.
  void CompleteErrand() { Note().FindGoalInProgress(Errand(), "go")->AddAmount(1); }
};

class ComponentQuests : public OlderDesigns {
 protected:
  // Creates a quest of three steps called a, b and c. Each step has one goal.
  ComponentQuests() {
    std::string steps;
    for (const char* name : {"a", "b", "c"}) {
      // Each step is a child object that carries its goal itself, so '.' points back to the same
      // object. Step and goal share one name, which lets the tests use "a" for both.
      steps += std::string(steps.empty() ? "" : ",") + "{'name': '" + name +
               "', 'components': {'QuestsV3.QuestStep': {'goals': ['.']}, 'QuestsV3.Goal': "
               "{'name': '" +
               name + "', 'requiredAmount': 2}}}";
    }
    // The names in 'steps' refer to the child objects, and their order there is the order of the
    // quest.
    quest = MakeTemplate(
                "{'components': {'QuestsV3.Quest': {'id': 'old', 'name': 'Old', "
                "'endModule': '.', 'steps': ['a', 'b', 'c'], 'rewardAssetsInfo': "
                "[{'itemBase': 'test/dust', 'amount': 2}]}, 'QuestsV3.EndQuestModule': "
                "{'npcName': 'test/fred', 'locationAsset': 'test/town'}}, 'children': [" +
                steps + "]}")
                .Create()
                .Get<QuestsV3::Quest>();
  }
  std::string CurrentStep() { return quest->CurrentStep()->Object().name; }
  // Loads saved progress into the quest: one amount for each goal.
  void Restore(std::vector<int> amounts) {
    QuestData data;
    // The amounts are matched to goals by position, so a caller must pass three, in the order a,
    // b, c.
    for (int amount : amounts) data.GoalDatas.push_back({amount});
    EXPECT_TRUE(quest->TrySetQuestData(data));
  }

  QuestsV3::Quest* quest;
};

TEST_F(ComponentQuests, GoOnFromStepToStep) {
  quest->Initialize(*player);
  EXPECT_EQ(CurrentStep(), "a");
  EXPECT_FALSE(quest->FindCurrentGoal("b"));
  quest->FindCurrentGoal("a")->AddAmount(1);
  EXPECT_EQ(CurrentStep(), "a");
  // The goal already has 1, so the sum is 2,000,000,001, which still fits into a 32-bit int. The
  // amount stops at the required 2, as the saved data below shows.
  quest->FindCurrentGoal("a")->AddAmount(2'000'000'000);
  EXPECT_EQ(CurrentStep(), "b");
  EXPECT_TRUE(quest->HasCompletedGoal("a"));
  quest->FindCurrentGoal("b")->SetAmount(2);
  // Goal c can be found only because the line before completed step b. Swapping the two lines
  // would dereference null.
  quest->FindCurrentGoal("c")->SetAmount(2);
  EXPECT_TRUE(quest->IsCompleted());
  // This counts kinds of reward, not items: two pieces of dust are one entry.
  EXPECT_EQ(quest->GetRewards(*player).size(), 1u);
  EXPECT_EQ(engine::ToJson(quest->GetQuestData()),
            R"({"Id":"old","GoalDatas":[{"CurrentAmount":2},{"CurrentAmount":2},)"
            R"({"CurrentAmount":2}]})");
  EXPECT_THAT(quest->GetReportObjectiveDescription(), testing::HasSubstr("Fred - NPC "));
}

TEST_F(ComponentQuests, BeginAfterTheLastCompletedStep) {
  // Two amounts don't match three goals, so the quest refuses the data.
  EXPECT_FALSE(quest->TrySetQuestData({"old", {{1}, {2}}}));
  // Step a has 0 of 2, but b is complete. The quest goes on after the last completed step, so it
  // begins at c and doesn't return to a.
  Restore({0, 2, 0});
  quest->Initialize(*player);
  EXPECT_EQ(CurrentStep(), "c");
  quest->Terminate();
  Restore({2, 2, 2});
  quest->Initialize(*player);
  // No step follows c, so the quest stays there and counts as completed.
  EXPECT_EQ(CurrentStep(), "c");
  EXPECT_TRUE(quest->IsCompleted());
}

TEST_F(OlderDesigns, DescribedGoalsMakeNewModulesEachTime) {
  auto* goal = MakeTemplate(R"({'components': {'QuestsV2.GoalAsset': {}}, 'children': [
      {'name': 'letter', 'components': {'QuestsV2.MessageReceiverModuleAsset': {'Message': 'm'}}},
      {'name': 'talk', 'components': {'QuestsV2.TalkModuleAsset': {'NpcName': 'test/fred'}}}]})")
                   .Create()
                   .Get<QuestsV2::GoalAsset>();
  // Both lists stay alive together, so different addresses really mean different modules. A freed
  // module could otherwise pass its address on to a new one.
  const auto first = goal->GetModules(), second = goal->GetModules();
  ASSERT_EQ(first.size(), 2u);
  EXPECT_NE(first[0], second[0]);
  // The modules come in the order of the child objects, so the letter is first. The cast throws if
  // the type is another one.
  auto& letter = dynamic_cast<QuestsV2::MessageReceiverModule&>(*first[0]);
  EXPECT_EQ(letter.Asset().Message, "m");
}

// The mark above an NPC is "!" while the NPC offers a quest, and "?" when the player can hand in a
// quest.
TEST_F(OlderDesigns, NpcsShowTheMarkOfTheirMostImportantQuest) {
  world.Add<engine::RenderSystem>();
  auto& person = MakeTemplate(R"({'components': {
      'BoxCollider': {'size': [20, 40], 'trigger': true}, 'DialoguesV2.Interlocutor': {
        'npcName': 'test/fred', 'collider': '.', 'questStatusText': 'Mark'}},
      'children': [{'name': 'Mark', 'components': {'WorldText': {}}}]})")
                     .Create();
  auto& interlocutor = *person.Get<DialoguesV2::Interlocutor>();
  auto& mark = *person.GetInChildren<engine::WorldText>();
  EXPECT_EQ(mark.Text(), "");
  interlocutor.AddQuestFinisher(Errand());
  // Fred could take the errand back, but the player hasn't taken it yet, so there is nothing to
  // show.
  EXPECT_EQ(mark.Text(), "");
  interlocutor.AddQuestGiver(Errand());
  EXPECT_EQ(mark.Text(), "!");
  Note().TryAcceptQuest(Errand());
  // A taken quest can't be offered again, and its goal is still open, so neither mark applies.
  EXPECT_EQ(mark.Text(), "");
  CompleteErrand();
  EXPECT_EQ(mark.Text(), "?");

  player->Object().SetPosition({-100, 0});
  interlocutor.OnInteract(*player);
  // The player stands to the left, and the negative scale mirrors the NPC to face that way.
  EXPECT_LT(person.LocalScale().x, 0);
  // AddQuestFinisher put this component on the NPC's own object. Once it is gone, the completed
  // errand has nobody here to take it, and the mark disappears after a frame.
  person.Get<DialoguesV2::QuestFinisher>()->Destroy();
  world.Frames(1);
  EXPECT_EQ(mark.Text(), "");
}

TEST_F(OlderDesigns, TalksBranchByQuestsAndMoney) {
  // The fields are pasted directly after the class name, so they must begin with a comma.
  auto node = [this](const std::string& name, const std::string& kind, const std::string& fields) {
    AddContent("test/talk/" + name, "{'$class': 'Dialogues." + kind + "'" + fields + "}");
  };
  node("start", "Start", ", 'nextNode': 'test/talk/state'");
  // There is no branch for a quest that is taken but not completed.
  node("state", "QuestSwitch",
       ", 'questBase': 'test/quests/errand', 'nextNodeNotTaken': 'test/talk/offer', "
       "'nextNodeCompleted': 'test/talk/take', 'nextNodeFinished': 'test/talk/sell'");
  node("offer", "GiveQuest", ", 'questBase': 'test/quests/errand'");
  node("take", "FinishQuest", ", 'questBase': 'test/quests/errand'");
  node("sell", "BuyItem",
       ", 'amount': 10, 'itemBaseInfo': {'itemBase': 'test/arrow', 'amount': 3}, "
       "'nextNodeTrue': 'test/talk/tip'");
  node("tip", "PayCurrency", ", 'amount': 5");
  AddContent("test/talk/all",
             "{'$class': 'Dialogues.Dialogue', 'startNode': 'test/talk/start', 'newNodes': "
             "['test/talk/offer', 'test/talk/take']}");
  auto& person =
      MakeTemplate("{'components': {'OldInterlocutor': {'dialogue': 'test/talk/all'}}}").Create();
  auto& talker = *person.Get<OldInterlocutor>();
  // The mark is read after a call to UpdateUI, which is repeated below whenever the state of the
  // errand has changed.
  talker.UpdateUI();
  EXPECT_EQ(talker.ActionMark(), ActionMark::YellowExclamationMark);
  EXPECT_EQ(talker.InteractableData().Name, "Errand");

  Note().TryAcceptQuest(Errand());
  talker.UpdateUI();
  EXPECT_EQ(talker.ActionMark(), ActionMark::None);
  CompleteErrand();
  talker.UpdateUI();
  EXPECT_EQ(talker.ActionMark(), ActionMark::YellowQuestionMark);
  // The errand is completed, so the talk goes from "start" through "state" to "take", which hands
  // it in.
  talker.Interact(*player);
  EXPECT_TRUE(Note().IsFinished(Errand()));

  // In this talk, the player first buys three arrows for 10 gold, and then pays another 5 gold.
  // With less than 10 gold, the player gets nothing.
  Items().Wallet().SetCurrency(CurrencyType::Gold, 9);
  // The errand is now finished, so the same dialogue leads to "sell" instead.
  talker.Interact(*player);
  EXPECT_EQ(Bag().GetAmount(Asset("arrow")), 0);
  Items().Wallet().SetCurrency(CurrencyType::Gold, 100);
  talker.Interact(*player);
  EXPECT_EQ(Bag().GetAmount(Asset("arrow")), 3);
  // 100 - 10 - 5 = 85. A result of 90 would mean that the talk ended after the purchase, without
  // reaching "tip".
  EXPECT_EQ(Items().Wallet().Gold(), 85);
}

}  // namespace
}  // namespace game
