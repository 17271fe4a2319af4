// Tests the quest log (QuestNote) with short quests that exist only here.
#include <random>

#include "game/core/SavedRecords.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/world/locations/LocationAsset.h"
#include "tests/Rounds.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

class QuestNoteTest : public ItemsTest {
 protected:
  QuestNoteTest() {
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
  // "atStart" and "atEnd" are the actions that run when the quest is taken and when it is handed
  // in.
  void AddQuest(const std::string& id, const std::string& fields, const std::string& atStart = "",
                const std::string& atEnd = "", const std::string& file = "") {
    const std::string person =
        "{'npcName': 'test/fred', 'locationAsset': 'test/town', 'actions': [";
    AddContent("test/quests/" + (file.empty() ? id : file),
               "{'$class': 'QuestAsset', 'id': '" + id + "', 'name': '" + id +
                   "', 'startModule': " + person + atStart + "]}, 'endModule': " + person + atEnd +
                   "]}, " + fields + "}");
  }
  // Loads all quests. Call this after the last AddQuest.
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

// Before a quest is taken, the text of its goal ends with the required number, here 2. Afterwards
// it ends with the progress, such as (1/2).
TEST_F(QuestNoteTest, ProgressReplacesTheNumberAtTheEndOfAGoal) {
  const std::string goal = R"({'$class': 'MessageGoalAsset', 'name': 'carrots', 'requiredAmount': 2,
      'text': 'Bring carrots: {0}'})";
  AddQuest("soup", Steps({goal}));
  Begin();
  ASSERT_TRUE(Note().TryAcceptQuest(Quest("soup")));
  const GoalAsset& carrots = Note().FindGoalInProgress(Quest("soup"), "carrots")->Asset();
  EXPECT_EQ(carrots.ToString(false, 0), "Bring carrots: <color=white>2</color>");
  EXPECT_EQ(carrots.ToString(true, 1), "Bring carrots <color=yellow>(1/2)</color>");
  EXPECT_EQ(carrots.ToString(true, 2), "<color=green><s>Bring carrots: 2</s></color>");
}

TEST_F(QuestNoteTest, LeadsThroughTheStepsAndSavesThem) {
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

TEST_F(QuestNoteTest, TakesTheCollectedItemsAndPaysTheRewards) {
  Begin();
  Bag().ForceAddItem(Make("dust", 3));
  Note().TryAcceptQuest(Quest("ore"));
  EXPECT_EQ(Note().SelectedQuest()->CurrentObjectives().front().CurrentAmount(), 3);
  Bag().ForceAddItem(Make("dust", 4));
  world.Frames(1);
  EXPECT_TRUE(Note().CanBeFinished(Quest("ore")));
  Bag().TryRemoveItem(Asset("dust"), 3);
  world.Frames(1);
  EXPECT_FALSE(Note().CanBeFinished(Quest("ore")));
  Bag().ForceAddItem(Make("dust", 1));
  world.Frames(1);
  EXPECT_TRUE(Note().TryFinishQuest(Quest("ore")));
  world.Frames(2);
  EXPECT_EQ(Show(Bag()), "dust 2");
}

TEST_F(QuestNoteTest, CountsAndTakesItemsThatWaitForRoomInTheBag) {
  AddQuest("sand", Steps({Collect("dust", 5)}));
  Begin();
  for (const char* quest : {"ore", "sand"}) ASSERT_TRUE(Note().TryAcceptQuest(Quest(quest)));
  for (ItemSlot& slot : Bag().Slots()) slot.SetItem(Make("relic", 1));
  Bag().ForceAddItem(Make("dust", 7));
  world.Frames(1);
  EXPECT_TRUE(Note().CanBeFinished(Quest("ore")));
  EXPECT_TRUE(Note().TryFinishQuest(Quest("sand")));
  world.Frames(1);
  EXPECT_FALSE(Note().CanBeFinished(Quest("ore"))) << "the dust was taken for the other quest";
  Bag().ForceAddItem(Make("dust", 3));
  Restart();
  EXPECT_TRUE(Note().TryFinishQuest(Quest("ore")));
  Restart();
  EXPECT_EQ(Bag().GetOwnedAmount(Asset("dust")), 7 - 5 + 3 - 5 + 2);
}

// When the player hands in a quest, items that exist only for this quest are removed. They have no
// other use, and could complete a later quest.
TEST_F(QuestNoteTest, RemovesItemsThatExistOnlyForTheQuest) {
  for (const char* thing : {"page", "letter", "key"})
    AddItem(thing, "QuestItemBase", "'stackable': false");
  itemFiles.Initialize();
  const std::string gives = "{'$class': 'GiveItem', 'itemInfo': ";
  AddQuest("book", Steps({Collect("page", 1) + "," + Collect("dust", 2)}),
           gives + Item("letter", 1) + "}," + gives + Item("key", 1) + "}");
  AddQuest("post", Steps({Collect("letter", 9)}));
  Begin();
  ItemContainer& chest = PlayerItems::Of(*player).PersonalStorage();
  Bag().ForceAddItems({Make("page", 1), Make("page", 1), Make("dust", 5)});
  chest.ForceAddItems({Make("page", 1), Make("dust", 1)});
  ASSERT_TRUE(Note().TryTakeOn(Quest("book")) && Note().TryTakeOn(Quest("post")));
  ASSERT_TRUE(Note().TryHandIn(Quest("book")));
  Restart();
  EXPECT_EQ(Show(Bag()), "-, -, dust 3, letter 1");
  EXPECT_EQ(Show(PlayerItems::Of(*player).PersonalStorage()), "-, dust 1");
}

TEST_F(QuestNoteTest, SkipsStepsThatAreCompleteFromTheStart) {
  AddQuest("errand", Steps({Collect("dust", 1), Collect("arrow", 2), Lever("bell")}));
  Begin();
  Bag().ForceAddItems({Make("dust", 1), Make("arrow", 2)});
  Note().TryAcceptQuest(Quest("errand"));
  EXPECT_TRUE(Note().FindGoalInProgress(Quest("errand"), "bell"));
  // The first step, which asks for the dust, is complete. Losing the dust afterwards must not undo
  // that.
  Bag().TryRemoveItem(Asset("dust"), 1);
  world.Frames(1);
  EXPECT_TRUE(Note().FindGoalInProgress(Quest("errand"), "bell"));
}

// The player may lose or store away the collected items once the step is complete. After a restart
// of the game, the step must still be complete.
TEST_F(QuestNoteTest, ACompletedStepStaysCompleteWhenItsItemsAreGone) {
  AddQuest("spoon", Steps({Collect("dust", 1), Lever("wash")}));
  Begin();
  ASSERT_TRUE(Note().TryAcceptQuest(Quest("spoon")));
  Bag().ForceAddItem(Make("dust", 1));
  world.Frames(1);
  ASSERT_TRUE(Note().FindGoalInProgress(Quest("spoon"), "wash"));
  Bag().TryRemoveItem(Asset("dust"), 1);
  Restart();
  EXPECT_TRUE(Note().FindGoalInProgress(Quest("spoon"), "wash"));
}

// Unlocking the door uses up the arrow and completes the step. The quest notices the missing arrow
// only one frame later, and must not undo the step then.
TEST_F(QuestNoteTest, AStepThatUsesUpItsItemsStaysComplete) {
  AddQuest("door", Steps({Collect("arrow", 1) + "," + Lever("unlock"), Lever("push", 2)}));
  Begin();
  ASSERT_TRUE(Note().TryAcceptQuest(Quest("door")));
  Bag().ForceAddItem(Make("arrow", 1));
  world.Frames(1);
  Bag().TryRemoveItem(Asset("arrow"), 1);
  Progress("door", "unlock");
  world.Frames(1);
  Progress("door", "push");
  Restart();
  EXPECT_TRUE(Note().FindGoalInProgress(Quest("door"), "push"));
}

TEST_F(QuestNoteTest, RepeatableQuestsWaitForTheirCooldown) {
  AddQuest("hunt", Steps({Lever("hunt")}) + ", 'type': 'Repeatable', 'cooldown': 3600");
  AddQuest("board", Steps({Lever("board")}) + ", 'type': 'RepeatableRealtime', 'cooldown': 60");
  Begin();
  // These quests were never finished. Still, a new hero must first wait for the whole cooldown of
  // "hunt". The quest "board" needs the time from the network, which is missing here.
  EXPECT_EQ(Note().GetRemainingCooldownTime(Quest("hunt")), 3600);
  EXPECT_FALSE(Note().CanBeAccepted(Quest("hunt")));
  EXPECT_EQ(Note().GetRemainingCooldownTime(Quest("board")),
            std::numeric_limits<std::int64_t>::max());
}

// Several quests are refused here, each for a different reason. Some would give more items than fit
// into the bag, which has one free slot.
TEST_F(QuestNoteTest, GivesAndTakesNothingForAQuestThatIsRefused) {
  const std::string gift = "{'$class': 'GiveItem', 'itemInfo': " + Item("relic", 1) + "}";
  const std::string toll = "{'$class': 'RemoveItem', 'itemInfo': " + Item("dust", 1) + "},";
  const std::string done = "'stepAssets': [{'goalAssets': []}]";
  const auto needs = [&done](const std::string& requirement) {
    return done + ", 'questRequirements': [{'$class': " + requirement + "}]";
  };
  AddQuest("free", done, toll + gift);
  AddQuest("for the strong", needs("'MinLvlRequirement', 'minLvl': 9"), toll + gift);
  AddQuest("for friends", needs("'QuestFinishedRequirement', 'questAsset': 'test/quests/levers'"),
           toll + gift);
  AddQuest("later", done + ", 'type': 'Repeatable', 'cooldown': 60", toll + gift);
  AddQuest("generous", done, toll + gift + "," + gift);
  AddQuest("slow", Steps({Lever("lever")}), "", toll + gift);
  AddQuest("thankful", done, "", toll + gift + "," + gift);
  AddQuest("far", Steps({Lever("lever")}) + ", 'type': 'RepeatableRealtime'", "", toll + gift);
  for (int i = 0; i < 16; ++i) AddQuest("errand " + std::to_string(i), Steps({Lever("lever")}));
  Begin();
  Bag().ForceAddItem(Make("dust", 50));
  for (int i = 0; i < 46; ++i) Bag().ForceAddItem(Make("relic"));
  const std::string before = Show(Bag());

  for (const char* refused : {"for the strong", "for friends", "later", "generous"}) {
    EXPECT_FALSE(Note().TryTakeOn(Quest(refused))) << refused;
    EXPECT_FALSE(Note().IsTaken(Quest(refused))) << refused;
    EXPECT_EQ(Show(Bag()), before) << refused;
  }
  EXPECT_EQ(warnings.Last(), "InventoryIsFull");
  // The save file says that the hero has taken the quest "far". It can't be handed in now, because
  // that needs a network.
  SaveList("TakenQuestsData" + player->Id(),
           std::vector<QuestData>{{"slow", {{0}}}, {"far", {{1}}}});
  Restart();
  EXPECT_TRUE(Note().TryTakeOn(Quest("thankful")));
  for (const char* refused : {"slow", "thankful", "far"}) {
    EXPECT_TRUE(Note().IsTaken(Quest(refused))) << refused;
    EXPECT_FALSE(Note().TryHandIn(Quest(refused))) << refused;
    EXPECT_FALSE(Note().IsFinished(Quest(refused))) << refused;
    EXPECT_EQ(Show(Bag()), before) << refused;
  }
  for (int i = 0; i < 16; ++i) {
    EXPECT_TRUE(Note().TryTakeOn(Quest("errand " + std::to_string(i))));
  }
  EXPECT_TRUE(Note().TryTakeOn(Quest("levers")));
  ASSERT_EQ(Note().TakenQuests().size(), QuestNote::maxTakenQuests);
  EXPECT_FALSE(Note().TryTakeOn(Quest("free")));
  EXPECT_EQ(warnings.Last(), "YouCannotAcceptMoreQuestsThan");
  EXPECT_EQ(Show(Bag()), before);

  Note().AbandonQuest(*Note().TakenQuests().front());
  EXPECT_TRUE(Note().TryTakeOn(Quest("free")));
  EXPECT_EQ(Bag().GetAmount(Asset("dust")), 49);
  EXPECT_EQ(Bag().GetAmount(Asset("relic")), 47);
}

TEST_F(QuestNoteTest, LoadsKnownQuestsAndIgnoresDamagedData) {
  AddQuest("levers", Steps({Lever("lever")}), "", "", "twin");
  Begin();
  const std::string key = "TakenQuestsData" + player->Id();
  SaveList(key, std::vector<QuestData>{{"gone", {{1}}},
                                       {"levers", {{1}, {1}, {0}}},
                                       {"levers", {{0}, {0}, {0}}},
                                       {"ore", {{1}, {2}}}});
  SaveList("FinishedQuestIds" + player->Id(), std::vector<std::string>{"ore", "ore"});
  Restart();
  ASSERT_EQ(Note().TakenQuests().size(), 1u);
  EXPECT_EQ(Note().SelectedQuest()->CurrentObjectives()[1].CurrentAmount(), 1);
  EXPECT_EQ(Note().GetQuestState(Quest("ore")), QuestState::Finished);
  Note().RemoveFinishedQuests({&Quest("ore")});
  EXPECT_EQ(Note().GetQuestState(Quest("ore")), QuestState::NotTaken);
}

// The bag holds an item that counts as a kill. So the quest "wolves" makes progress while the quest
// log is still being loaded. That must not save a log in which other quests are missing.
TEST_F(QuestNoteTest, ProgressWhileLoadingDoesNotLoseQuests) {
  AddContent("test/wolf", "{'$class': 'Tag', 'name': 'Wolf'}");
  AddQuest("wolves", Steps({R"({'$class': 'KillGoalBase', 'name': 'wolves', 'requiredAmount': 2,
      'enemyTag': 'test/wolf', 'proof': 'test/relic'})"}));
  Begin();
  Bag().ForceAddItem(Make("relic"));
  SaveList("TakenQuestsData" + player->Id(),
           std::vector<QuestData>{{"ore", {{0}}}, {"wolves", {{0}}}, {"levers", {{1}, {1}, {0}}}});
  for (int start = 0; start < 2; ++start) {
    Restart();
    ASSERT_EQ(Note().TakenQuests().size(), 3u);
  }
  // Once the quest log is loaded, progress is saved again.
  Bag().ForceAddItem(Make("relic"));
  world.Frames(2);
  EXPECT_EQ(LoadList<QuestData>("TakenQuestsData" + player->Id())[1].GoalDatas[0].CurrentAmount, 2);
}

// Kills during a quest are forgotten when the player abandons it. The item "relic" stands for a
// kill from before the quest. It stays in the bag, so it counts each time the quest is taken.
TEST_F(QuestNoteTest, AnAbandonedQuestBeginsAnew) {
  AddContent("test/wolf", "{'$class': 'Tag', 'name': 'Wolf'}");
  AddQuest("wolves", Steps({R"({'$class': 'KillGoalBase', 'name': 'wolves', 'requiredAmount': 2,
      'enemyTag': 'test/wolf', 'proof': 'test/relic'})",
                            Lever("last")}));
  Begin();
  for (int beaten : {1, 2, 2}) {
    ASSERT_TRUE(Note().TryAcceptQuest(Quest("wolves")));
    Goal* wolves = Note().FindGoalInProgress(Quest("wolves"), "wolves");
    ASSERT_TRUE(wolves);
    EXPECT_EQ(wolves->CurrentAmount(), 0);
    wolves->AddAmount(beaten);
    Note().AbandonQuest(*Note().FindQuest(Quest("wolves")));
    EXPECT_EQ(Bag().GetAmount(Asset("relic")), 0);
  }
  Bag().ForceAddItem(Make("relic"));
  for (int taken = 0; taken < 2; ++taken) {
    ASSERT_TRUE(Note().TryAcceptQuest(Quest("wolves")));
    EXPECT_EQ(Note().FindGoalInProgress(Quest("wolves"), "wolves")->CurrentAmount(), 1);
    Note().AbandonQuest(*Note().FindQuest(Quest("wolves")));
  }
}

// A quest can't be loaded if, for example, an update of the game is incomplete. The next update
// brings the quest back, so the player's progress must be kept until then.
TEST_F(QuestNoteTest, KeepsTheProgressOfQuestsThatCannotBeLoaded) {
  AddQuest("broken", Steps({Lever("lever") + ", {'$class': 'DanceGoal', 'name': 'dance'}"}));
  AddQuest("unwilling", Steps({Lever("lever")}) + ", 'questRequirements': [{'$class': 'Mood'}]");
  Begin();
  EXPECT_EQ(QuestFiles::Assets().size(), 2u);
  const std::string key = "TakenQuestsData" + player->Id();
  SaveList(key, std::vector<QuestData>{{"broken", {{1}, {0}}}});
  Restart();
  EXPECT_TRUE(Note().TakenQuests().empty());
  ASSERT_TRUE(Note().TryTakeOn(Quest("levers")));
  Restart();
  const auto kept = LoadList<QuestData>(key);
  ASSERT_EQ(kept.size(), 2u);
  EXPECT_EQ(kept[0].Id, "broken");
  EXPECT_EQ(kept[0].GoalDatas.size(), 2u);
}

// Takes, finishes and abandons quests at random. In between, the game is closed or killed. The
// player must always have exactly the rewards of the quests that count as finished.
TEST_F(QuestNoteTest, PaysEveryRewardOnce) {
  constexpr int questsCount = 6;
  for (int i = 0; i < questsCount; ++i) {
    AddQuest("quest " + std::to_string(i),
             Steps({Lever("first", 2) + "," + Lever("second"), Lever("third")}) +
                 (i % 2 == 0 ? ", 'type': 'Repeatable'" : "") + ", 'rewardBasesInfo': [" +
                 Item("arrow", i + 1) + "," + Item("relic", 1) + "]");
  }
  Begin();
  Bag().ForceAddItem(Make("oath", 1));

  struct State {
    std::map<std::string, int> progress;  // progress of each quest that is taken
    std::map<std::string, int> finished;  // how often each quest was finished
    bool operator==(const State&) const = default;
  };
  State now, saved;
  int seed = GTEST_FLAG_GET(random_seed);
  if (seed == 0) seed = static_cast<int>(std::random_device()() % 99'999 + 1);
  engine::SeededRandom random(seed);

  for (int i = 0; i < engine::Rounds(1000); ++i) {
    const int number = random.Next(questsCount);
    const std::string id = "quest " + std::to_string(number);
    const QuestAsset& quest = Quest(id);
    const int move = random.Next(20);
    SCOPED_TRACE("seed " + std::to_string(seed) + ", round " + std::to_string(i) + ", move " +
                 std::to_string(move) + ", " + id);
    const bool isTaken = now.progress.contains(id);
    if (move < 6) {
      const char* goals[] = {"first", "second", "third"};
      if (Goal* goal = Note().FindGoalInProgress(quest, goals[random.Next(3)])) {
        goal->AddAmount(1);
        ++now.progress[id];
      }
    } else if (move < 10) {
      const bool isFree = !isTaken && (number % 2 == 0 || now.finished[id] == 0);
      ASSERT_EQ(Note().TryTakeOn(quest), isFree);
      if (isFree) now.progress[id] = 0;
    } else if (move < 14) {
      const bool isDone = isTaken && now.progress[id] == 4;
      ASSERT_EQ(Note().TryHandIn(quest), isDone);
      if (isDone) {
        now.progress.erase(id);
        ++now.finished[id];
      }
    } else if (move == 14) {
      if (isTaken) Note().AbandonQuest(*Note().FindQuest(quest));
      now.progress.erase(id);
    } else if (move < 17) {
      world.Frames(1);
      saved = now;
    } else if (move == 17) {
      Restart();
      saved = now;
    } else {
      KillNow();
      now = saved;
    }

    ASSERT_EQ(Note().TakenQuests().size(), now.progress.size());
    int arrows = 0, relics = 0;
    for (int each = 0; each < questsCount; ++each) {
      const std::string name = "quest " + std::to_string(each);
      arrows += now.finished[name] * (each + 1);
      relics += now.finished[name];
      ASSERT_EQ(Note().IsFinished(Quest(name)), now.finished[name] > 0);
      ASSERT_EQ(Note().IsCompleted(Quest(name)),
                now.progress.contains(name) && now.progress[name] == 4);
    }
    ASSERT_EQ(Bag().GetAmount(Asset("arrow")), arrows);
    // When the bag is full, further relics wait in its overflow container.
    ASSERT_EQ(Bag().GetAmount(Asset("relic")) +
                  static_cast<int>(Bag().OverflowItemContainer().Items().size()),
              relics);
  }
}

}  // namespace
}  // namespace game
