// Tests the actions that quests add to NPCs.
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "game/characters/Tag.h"
#include "game/characters/actors/MobCharacter.h"
#include "game/core/GameTimer.h"
#include "game/core/RealTime.h"
#include "game/core/SaveSystem.h"
#include "game/people/NPCName.h"
#include "game/people/Npc.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestNote.h"
#include "game/quests/objects/QuestInteractable.h"
#include "game/quests/people/QuestInteractions.h"
#include "game/quests/screens/QuestHUD.h"
#include "game/quests/screens/TalkWindow.h"
#include "game/ui/GameUI.h"
#include "game/world/locations/LocationManager.h"
#include "game/world/spawners/VisualZoneEnemySpawner.h"
#include "tests/OtherThreads.h"
#include "tests/Templates.h"
#include "tests/TimeService.h"
#include "tests/game/RealGame.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class QuestInteractionsTest : public RealHeroTest {
 protected:
  // Creates the NPC Osric without any actions. Each test adds the actions for its quests.
  QuestInteractionsTest() {
    npc = engine::MakeTemplate(R"({"from": "people/person", "components": {
        "Npc": {"npcName": "people/names/osric"}}})")
              .Create()
              .Get<Npc>();
    npc->Initialize(app.world.scene.Create("place").Add<Location>());
  }
  template <class T>
  T& Add(const QuestAsset& quest) {
    auto& added = npc->Object().Add<T>();
    added.Construct(*assets.Get<ActionMarkSprites>("people/marks"), quest);
    npc->AddAction(added);
    return added;
  }

  Npc* npc = nullptr;
};

TEST_F(QuestInteractionsTest, MarksFollowTheStateOfTheQuest) {
  const QuestAsset& quest = *assets.Get<QuestAsset>("quests/freds_package");
  auto& giver = Add<QuestGiver>(quest);
  auto& finisher = Add<QuestFinisher>(quest);
  EXPECT_EQ(giver.ActionMark(), ActionMark::YellowExclamationMark);
  EXPECT_EQ(finisher.ActionMark(), ActionMark::None);
  QuestNote& note = QuestNote::Of(*player);
  ASSERT_TRUE(note.TryAcceptQuest(quest));
  EXPECT_EQ(giver.ActionMark(), ActionMark::None);
  EXPECT_FALSE(giver.IsVisible());
  EXPECT_EQ(finisher.ActionMark(), ActionMark::GreyQuestionMark);
  EXPECT_FALSE(finisher.IsVisible());
  note.FindGoalInProgress(quest, "robert")->AddAmount(1);
  Give("items/quest/freds_package");
  Run(0.1);
  EXPECT_EQ(finisher.ActionMark(), ActionMark::YellowQuestionMark);
  EXPECT_EQ(npc->GetFirstAvailableAction(), &finisher);
  ASSERT_TRUE(note.TryFinishQuest(quest));
  EXPECT_TRUE(npc->GetVisibleActions().empty());
}

// When the hero gains a level, the NPC offers more quests at once, not only after the hero has left
// the location and come back.
TEST_F(QuestInteractionsTest, AGainedLevelMakesMoreQuestsAvailable) {
  auto& giver = Add<QuestGiver>(*assets.Get<QuestAsset>("quests/rebeccas_vase"));
  EXPECT_EQ(giver.ActionMark(), ActionMark::None);
  player->Levels().GiveExp(player->Levels().RequiredExp());
  EXPECT_EQ(giver.ActionMark(), ActionMark::YellowExclamationMark);
}

TEST_F(QuestInteractionsTest, ARepeatableQuestShowsItsCooldown) {
  SaveSystem::SaveTime(100, "GameTime" + player->Id());
  app.world.scene.Create("clock").Add<GameTimer>().Initialize();
  QuestAsset hourly;
  engine::FromJson(R"({"id": "hourly", "name": "Talk", "type": "Repeatable", "cooldown": 3600})",
                   hourly);
  auto& giver = Add<QuestGiver>(hourly);
  EXPECT_TRUE(giver.IsVisible());
  EXPECT_FALSE(giver.CanBeUsed());
  EXPECT_EQ(giver.ActionMark(), ActionMark::None);
  EXPECT_EQ(giver.GetMessageUnavailable(), "Again in 0:58:20");

  // The quest board may choose a quest again before its cooldown ends. So for these quests, the
  // message says "Within 1:00:00" instead of "Again in 1:00:00".
  TimeService service({R"({"dateTime": "2026-12-24T12:00:00"})"});
  SaveSystem::Settings().SetString("TimeAddress", service.address);
  assets.Get<engine::Template>("core/real_time")->Create().Get<RealTime>()->Initialize();
  ASSERT_TRUE(
      engine::RunUntil([] { return RealTime::CurrentTime().has_value(); }, [this] { Run(0.02); }));
  QuestAsset ofBoard;
  engine::FromJson(R"({"id": "fish", "name": "Talk", "type": "RepeatableRealtime",
                       "cooldown": 3600, "stepAssets": [{"goalAssets": []}]})",
                   ofBoard);
  QuestNote& note = QuestNote::Of(*player);
  ASSERT_TRUE(note.TryAcceptQuest(ofBoard) && note.TryFinishQuest(ofBoard));
  EXPECT_EQ(Add<QuestGiver>(ofBoard).GetMessageUnavailable(), "Within 1:00:00");
}

// Without a network, the board shows its quests as unavailable. It leaves out quests that are
// already taken or belong to a later chapter of the story.
TEST_F(QuestInteractionsTest, WithoutANetworkTheBoardShowsWhatItWouldOffer) {
  TimeService service({R"({"dateTime": "2026-12-24T12:00:00"})"});
  SaveSystem::Settings().SetString("TimeAddress", service.address);
  auto& clock = *assets.Get<engine::Template>("core/real_time")->Create().Get<RealTime>();
  clock.Initialize();
  ASSERT_TRUE(
      engine::RunUntil([] { return RealTime::CurrentTime().has_value(); }, [this] { Run(0.02); }));
  const QuestAsset& taken = *assets.Get<QuestAsset>("quests/board/board_wood");
  ASSERT_TRUE(QuestNote::Of(*player).TryAcceptQuest(taken));
  // Initialize asks the server for the time again. The server answers only one request, so from
  // here on the game doesn't know the time.
  clock.Initialize();
  EXPECT_TRUE(Add<QuestGiver>(*assets.Get<QuestAsset>("quests/board/board_herbs")).IsVisible());
  EXPECT_FALSE(Add<QuestGiver>(taken).IsVisible());
  EXPECT_FALSE(Add<QuestGiver>(*assets.Get<QuestAsset>("quests/board/board_webs")).IsVisible());
}

TEST_F(QuestInteractionsTest, StoryQuestsComeFirstThenThoseOfHigherLevels) {
  engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": ["quests/freds_package"]}}})")
      .Create();
  Run(0.1);
  player->Levels().SetLvl(43);
  std::vector<const InteractAction*> offers;
  for (const char* quest : {"rebeccas_vase", "not_at_home", "toll", "five_rounds"}) {
    offers.push_back(&Add<QuestGiver>(*assets.Get<QuestAsset>("quests/" + std::string(quest))));
  }
  EXPECT_THAT(npc->GetVisibleActions(),
              testing::ElementsAre(offers[2], offers[3], offers[1], offers[0]));
}

// The HUD always shows the selected quest, which is the one taken last. Progress in another quest
// is shown below it for some seconds.
TEST_F(QuestInteractionsTest, ProgressInOtherQuestsShowsForAMoment) {
  engine::SceneObject& hud = assets.Get<engine::Template>("interface/hud")->Create();
  hud.Get<GameUI>()->Initialize(*player);
  engine::SceneObject& others = *hud.GetInChildren<QuestHUD>(true)->Object().Find("Others");
  engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": ["quests/freds_package"]}}})")
      .Create();
  Run(0.1);
  const auto& toll = *assets.Get<QuestAsset>("quests/toll");
  const auto& steps = *assets.Get<QuestAsset>("quests/ten_steps");
  QuestNote& note = QuestNote::Of(*player);
  player->Levels().SetLvl(5);
  ASSERT_TRUE(note.TryTakeOn(toll) && note.TryTakeOn(steps));
  note.FindGoalInProgress(steps, "piglets")->AddAmount(1);
  EXPECT_FALSE(others.IsActive());
  note.FindGoalInProgress(toll, "signs")->AddAmount(1);
  ASSERT_TRUE(others.IsActive());
  const std::string& line = others.GetInChildren<engine::Label>()->Text();
  EXPECT_TRUE(line.find("Toll") != line.npos && line.find("(1/3)") != line.npos) << line;
  Run(6);
  EXPECT_FALSE(others.IsActive());
  // When the player abandons this other quest, it disappears from the HUD at once.
  note.FindGoalInProgress(toll, "signs")->AddAmount(1);
  ASSERT_TRUE(others.IsActive());
  note.AbandonQuest(*note.FindQuest(toll));
  EXPECT_FALSE(others.IsActive());
}

TEST_F(QuestInteractionsTest, EnteringTheGameShowsTheGoalsOfStoryQuests) {
  engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": ["quests/freds_package"]}}})")
      .Create();
  Run(0.1);
  player->Levels().SetLvl(5);
  for (const char* quest : {"toll", "rebeccas_vase", "ten_steps"}) {
    ASSERT_TRUE(
        QuestNote::Of(*player).TryTakeOn(*assets.Get<QuestAsset>("quests/" + std::string(quest))));
  }
  engine::SceneObject& hud = assets.Get<engine::Template>("interface/hud")->Create();
  hud.Get<GameUI>()->Initialize(*player);
  Run(1);
  engine::SceneObject& others = *hud.GetInChildren<QuestHUD>(true)->Object().Find("Others");
  ASSERT_TRUE(others.IsActive());
  for (const auto* label : others.GetAllInChildren<engine::Label>()) {
    EXPECT_THAT(label->Text(), testing::HasSubstr("Toll</color>:"));
  }
  // The HUD shows the selected quest separately, so the list of other quests must leave it out.
  QuestNote& note = QuestNote::Of(*player);
  note.SetSelectedQuest(note.FindQuest(*assets.Get<QuestAsset>("quests/toll")));
  EXPECT_FALSE(others.IsActive());
}

TEST_F(QuestInteractionsTest, EachTalkAboutTheLatePostTakesOneLetter) {
  const auto& post = *assets.Get<QuestAsset>("quests/late_post");
  const auto letters = [this] {
    const auto& letter = *assets.Get<ItemAsset>("items/quest/old_letter");
    return PlayerItems::Of(*player).Inventory().GetAmount(letter);
  };
  ASSERT_TRUE(post.StartModule().CallActions(*player));
  int left = 3;
  for (const auto& goal : post.StepAssets().front().goalAssets) {
    EXPECT_EQ(letters(), left--);
    EXPECT_TRUE(goal->CallActions(*player));
  }
  EXPECT_EQ(letters(), 0);
}

class RealTown : public RealGameTest {
 protected:
  // Completes these quests one after the other. Pass them as a list in JSON, such as
  // R"("quests/toll", "quests/beacon")".
  void Finish(const std::string& quests) {
    engine::MakeTemplate(R"({"components": {"QuestGift": {"quests": [)" + quests + "]}}}").Create();
    Run(0.1);
  }
};

// For these goals, any ford or any barrel must count. Otherwise the player would have to search for
// one certain object.
TEST_F(RealTown, AnyFordWashesASpoonAndAnyBarrelFillsABottle) {
  struct Case {
    const char *place, *quest, *goal;
    int atLeast;
  };
  for (const Case& each : {Case{"oldwood", "seventh_spoon", "wash", 5},
                           {"workings", "board/board_ink", "bottles", 1}}) {
    Travel(each.place);
    const auto& quest = *assets.Get<QuestAsset>("quests/" + std::string(each.quest));
    int answers = 0;
    for (const auto* thing : app.world.scene.FindAll<QuestInteractable>()) {
      answers += thing->IsWantedFor(quest, each.goal) ? 1 : 0;
    }
    EXPECT_GE(answers, each.atLeast) << each.place;
  }
}

// When the hero comes back to a location, objects that were used for a quest must still be used.
// Otherwise the player could use one object three times in place of three objects.
TEST_F(RealTown, ObjectsUsedForAQuestStayUsedInTheNextVisit) {
  assets.Get<engine::Template>("devtools/level_9")->Create();
  struct Case {
    const char *quest, *place;
    int things;
    const char* after;
  };
  for (const Case& each : {
           Case{"ten_steps", "fernhollow", 3, R"("quests/freds_package")"},
           {"toll", "fernhollow", 3, ""},
           {"ribbons", "oldwood", 4,
            R"("quests/paper_eater", "quests/soup_first", "quests/oath", "quests/jory")"},
           {"three_brakes", "workings", 3, R"("quests/ribbons", "quests/nest")"},
           {"spilled", "workings", 3, R"("quests/three_brakes")"},
       }) {
    Finish(each.after);
    const auto& quest = *assets.Get<QuestAsset>("quests/" + std::string(each.quest));
    ASSERT_TRUE(QuestNote::Of(*player).TryAcceptQuest(quest)) << each.quest;
    const std::string goal = quest.StepAssets()[0].goalAssets[0]->Name();
    for (int left = each.things; left >= 0; --left) {
      engine::MakeTemplate(R"({"components": {"QuickStart": {"location": "locations/)" +
                           std::string(each.place) + R"("}}})")
          .Create();
      Run(2);
      std::vector<QuestInteractable*> wanted;
      for (auto* thing : app.world.scene.FindAll<QuestInteractable>()) {
        if (thing->IsWantedFor(quest, goal)) wanted.push_back(thing);
      }
      ASSERT_EQ(wanted.size(), left) << each.quest;
      if (left > 0) wanted[0]->Interact(*player);
      LocationManager::Instance()->LoadLastRespawnLocation();
      Run(2);
    }
  }
}

// When the hero arrives, the log names the NPC who begins the next chapter of the story. The marks
// above the NPCs don't tell this, because many of them may look the same.
TEST_F(RealTown, TheLogNamesTheNpcWithTheNextChapter) {
  struct : engine::Tracked {
    std::vector<std::string> lines;
    void Add(const LogMessage& message) { lines.push_back(message.Text); }
  } log;
  const auto arrive = [&] {
    log.lines.clear();
    GlobalEvents::LogMessageEvent.Add(&log, &decltype(log)::Add);
    LocationManager::Instance()->LoadLastRespawnLocation();
    Run(2);
    GlobalEvents::LogMessageEvent.Remove({&log, &decltype(log)::Add});
    return log.lines;
  };
  using testing::ElementsAre;
  EXPECT_THAT(arrive(), ElementsAre()) << "the log has named the NPC a moment ago";
  Run(30);
  EXPECT_THAT(arrive(), ElementsAre("<color=#f3cf87>Fred’s package</color>\nFred, Larkmoor"));
  Finish(R"("quests/freds_package", "quests/paper_eater", "quests/soup_first", "quests/oath",
      "quests/jory", "quests/ribbons", "quests/nest")");
  EXPECT_THAT(arrive(), ElementsAre("<color=#f3cf87>Three brakes</color>\nBerrin, Larkmoor"));

  QuestNote& note = QuestNote::Of(*player);
  const auto& brakes = *assets.Get<QuestAsset>("quests/three_brakes");
  ASSERT_TRUE(note.TryAcceptQuest(brakes));
  EXPECT_THAT(arrive(), ElementsAre());
  note.AbandonQuest(*note.FindQuest(brakes));
  EXPECT_EQ(arrive().size(), 1u);

  Finish(R"("quests/three_brakes", "quests/spilled", "quests/blank", "quests/three_signposts",
      "quests/tea")");
  EXPECT_EQ(arrive().size(), 2u) << "there are two quests for the last chapter";
  Finish(R"("quests/a_name")");
  EXPECT_THAT(arrive(), ElementsAre()) << "after one of them, the other is not offered";
}

// One goal of this quest is a talk with Ilse. If the player abandons the quest and takes it again,
// another talk must be possible.
TEST_F(RealTown, AnAbandonedQuestCanBeDiscussedAgain) {
  LocationManager::Instance()->LoadLastRespawnLocation();
  Run(2);
  Finish(R"("quests/freds_package", "quests/paper_eater")");
  const auto& soup = *assets.Get<QuestAsset>("quests/soup_first");
  QuestNote& note = QuestNote::Of(*player);
  auto ask = [&] { return dynamic_cast<QuestTalker*>(In<Npc>("Ilse").GetFirstAvailableAction()); };
  for (int taken = 0; taken < 2; ++taken) {
    ASSERT_TRUE(note.TryTakeOn(soup));
    ASSERT_TRUE(ask());
    ask()->Interact(*player);
    UserInterface::GetWindow<TalkWindow>()->Close();
    EXPECT_TRUE(note.FindGoalInProgress(soup, "door"));
    EXPECT_FALSE(ask());
    note.AbandonQuest(*note.FindQuest(soup));
  }
}

// After a fight, this boss normally stays away for a while. But when the player takes its quest
// again, the boss must be there.
TEST_F(RealTown, ABossReturnsWhenItsQuestIsTakenAgain) {
  Finish(R"("quests/freds_package", "quests/paper_eater", "quests/soup_first", "quests/oath",
      "quests/jory", "quests/ribbons")");
  const auto& nest = *assets.Get<QuestAsset>("quests/nest");
  const auto tag = assets.Get<Tag>("characters/tags/wyvern");
  QuestNote& note = QuestNote::Of(*player);
  for (int taken = 0; taken < 2; ++taken) {
    ASSERT_TRUE(note.TryTakeOn(nest));
    Travel("oldwood");
    GoTo({9930, 170});
    In<VisualZoneEnemySpawner>("Wyvern").Trigger();
    Run(1);
    ASSERT_TRUE(note.FindGoalInProgress(nest, "wyvern"));
    for (auto* each : app.world.scene.FindAll<MobCharacter>()) {
      if (each->HasTag(*tag)) each->Stats().health.ChangeHealth(-1e9f, player);
    }
    Run(2);
    ASSERT_FALSE(note.FindGoalInProgress(nest, "wyvern"));
    note.AbandonQuest(*note.FindQuest(nest));
    EXPECT_EQ(Has("items/quest/wyverns_scale"), 0);
  }
}

}  // namespace
}  // namespace game
