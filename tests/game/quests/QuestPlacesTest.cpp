// Tests quests in locations: their NPCs, their goals and the objects that belong to them.
#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/core/CommonFiles.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/containers/PlayerItems.h"
#include "game/people/InteractAction.h"
#include "game/people/Npc.h"
#include "game/quests/QuestFiles.h"
#include "game/quests/QuestManager.h"
#include "game/quests/QuestNote.h"
#include "game/quests/objects/QuestInteractable.h"
#include "tests/game/world/PlacesTest.h"

namespace game {
namespace {

// Counts the calls of Ring. In the JSON of these tests, events of other components call Ring.
class Bell : public engine::Component {
 public:
  // The counts are static, so they outlive the single Bell and the location that holds it, and a
  // test can still read them after Travel. Reading a name that was never rung gives 0, because
  // operator[] adds the missing entry.
  static inline std::map<std::string, int> rung;
  void Ring(const std::string& name) { ++rung[name]; }
  static void Describe(engine::Description<Bell>& d) { d.Method("Ring", &Bell::Ring); }
};
ENGINE_CLASS(Bell);

// Builds the JSON of an event with one listener, the Bell on the same object, which gets the name
// as its argument. The result is a JSON array, so the callers paste it behind a key without
// quotes. A name with a single quote in it would end the string too early.
std::string Ring(const std::string& name) {
  return "[{'on': '.:Bell', 'call': 'Ring', 'value': '" + name + "'}]";
}

class QuestPlacesTest : public PlacesTest {
 protected:
  QuestPlacesTest() {
    // Without this, the counts of an earlier test in the same process would remain.
    Bell::rung.clear();
    catalogue.Initialize();
    assets.AddSource<engine::Sprite>(std::make_shared<Sprites>());
    AddContent("test/hat", R"({'$class': 'QuestItemBase', 'id': 'hat', 'name': 'Hat', 'icon': 'any',
        'rarity': 'items/rarities/common', 'subrarity': 'items/subrarities/Normal'})");
    itemFiles.itemAssets.push_back(assets.Get<ItemAsset>("test/hat"));
    itemFiles.Initialize();
    // Both NPCs have the same display name. The quest tells them apart by their assets, test/ann
    // and test/bob.
    for (const char* name : {"ann", "bob"}) {
      AddContent("test/" + std::string(name), "{'$class': 'NPCName', 'name': 'Ann'}");
    }
    AddContent("test/wolf", "{'$class': 'Tag', 'name': 'Wolf'}");
    AddContent("test/only_hard",
               "{'$class': 'LocationDifficulties', 'difficulties': ['test/hard']}");
    AddContent("test/quests/files", "{'$class': 'QuestFiles', 'questAssets': 'test/quests'}");
    // The quest has four steps, which must be done in order: talk, kill, use the rope, find the
    // hat. The two kill goals share a step, so both are open at once and one kill can count for
    // both. A kill in the wood on "hard" adds 1 to each, while a kill there on another difficulty
    // adds 1 to "wolves" only.
    AddContent("test/quests/hunt", R"({'$class': 'QuestAsset', 'id': 'hunt', 'name': 'hunt',
        'startModule': {'npcName': 'test/ann', 'locationAsset': 'test/wood'},
        'endModule': {'npcName': 'test/bob', 'locationAsset': 'test/wood'},
        'stepAssets': [
          {'goalAssets': [
            {'$class': 'TalkGoalAsset', 'name': 'ask', 'npcName': 'test/bob',
             'locationAsset': 'test/wood'}]},
          {'goalAssets': [
            {'$class': 'KillGoalBase', 'name': 'wolves', 'requiredAmount': 2,
             'enemyTag': 'test/wolf', 'locationBase': 'test/wood'},
            {'$class': 'KillGoalBase', 'name': 'hard wolf', 'enemyTag': 'test/wolf',
             'locationBase': 'test/wood', 'difficulties': 'test/only_hard'}]},
          {'goalAssets': [{'$class': 'MessageGoalAsset', 'name': 'bell'}]},
          {'goalAssets': [
            {'$class': 'CollectGoalBase', 'name': 'hat', 'itemBase': 'test/hat'}]}]})");
    // The three quest components of the rope share one Bell, so each event rings under its own
    // name: "rope" when it is used, "before", "now" and "after" for the state of the goal "bell",
    // and "end" for the finished quest.
    AddPlace("wood", "'type': 'WildArea'", "'west'", "test/town", "east",
             R"(,
      {'name': 'Ann', 'from': 'people/person', 'components': {'Npc': {'npcName': 'test/ann'}}},
      {'name': 'Bob', 'from': 'people/person', 'components': {'Npc': {'npcName': 'test/bob'}}},
      {'name': 'Rope', 'components': {'Bell': {}, 'BoxCollider': {'enabled': false},
        'SimpleQuestInteractable': {'questInProgress': 'test/quests/hunt', 'questGoalName': 'bell',
          'collider': '.', 'InteractedEvent': )" +
                 Ring("rope") + R"(},
        'QuestGoalEvent': {'questAsset': 'test/quests/hunt', 'questGoalName': 'bell',
          'notTakenState': )" +
                 Ring("before") + R"(, 'inProgressState': )" + Ring("now") +
                 R"(, 'completeState': )" + Ring("after") + R"(},
        'ActionIfQuestIsFinished': {'quest': 'test/quests/hunt', 'action': )" +
                 Ring("end") + R"(}}},
      {'name': 'Peg', 'components': {'BoxCollider': {'enabled': false},
        'QuestGoalCollectable': {'questInProgress': 'test/quests/hunt', 'questGoalName': 'hat',
          'collider': '.', 'spawnPoint': '.', 'type': 'Collect',
          'itemBaseInfo': {'itemBase': 'test/hat', 'amount': 1}}}},
      {'name': 'Sign', 'components': {'Label': {}, 'Localizer': {'key': 'Two hats'},
        'GoalSign': {'questInProgress': 'test/quests/hunt', 'questGoalName': 'ask',
          'leftKey': '{0} left', 'hereKey': 'here', 'elsewhereKey': 'elsewhere'}}})");
    // The quest is looked up by its id "hunt", not by its path, and only after QuestFiles was
    // initialized with the content added above.
    assets.Get<QuestFiles>("test/quests/files")->Initialize();
    hunt = QuestFiles::TryGetQuestBase("hunt");
  }
  struct Sprites : engine::AssetSource {
    engine::Sprite sprite;
    // Returns the same sprite for any name, so the content can name icons such as 'any' that don't
    // exist as images.
    engine::Asset* Find(const std::string&) override { return &sprite; }
    std::shared_ptr<engine::Resource> Acquire(engine::Asset&) override { return nullptr; }
  };

  // Starts the game in the location "wood".
  void Begin() {
    auto& scene = Make(R"({'children': [
      {'name': 'Places', 'components': {'LocationManager': {'gameStartLocationBase': 'test/wood'}}},
      {'name': 'Quests', 'components': {'QuestManager': {
        'locationManager': '../Places', 'sprites': 'people/marks'}}}]})");
    manager = scene.GetInChildren<LocationManager>();
    // The QuestManager gets the player before the LocationManager starts, so it is ready when the
    // first location appears.
    scene.GetInChildren<QuestManager>()->Initialize(*player);
    manager->Initialize();
    world.Run(2);
  }
  // Takes both names without their folder: "hard" selects test/hard, the difficulty that
  // test/only_hard lists. The game then runs for a while, so that the new location is the current
  // one when the test goes on. Objects found in the old location must not be used after this.
  void Travel(const std::string& place, const std::string& difficulty) {
    LocationLoadData data;
    data.SelectedDifficulty = assets.Get<LocationDifficulty>("test/" + difficulty);
    manager->LoadLocationAsync(Asset(place), data);
    world.Run(2);
  }
  // Returns the class names of the actions that the NPC offers now.
  std::string Offers(const std::string& name) {
    std::string all;
    for (auto* action :
         manager->CurrentLocation()->Object().Find(name)->Get<Npc>()->GetVisibleActions()) {
      // The pointer is dereferenced because typeid then gives the class of the actual object, not
      // the declared type. Each name ends with a space, so one offer reads "QuestGiver " and no
      // offer gives an empty string.
      all += engine::PlainName(typeid(*action)) + " ";
    }
    return all;
  }
  // Reports the kill straight to the player, without a fight. The new wolf only needs the tag that
  // the kill goals look for.
  void KillWolf() {
    auto& wolf = *MakeTemplate("{'components': {'Character': {'tags': ['test/wolf']}}}")
                      .Create()
                      .Get<Character>();
    player->KilledSomeone(wolf);
  }
  QuestNote& Note() { return QuestNote::Of(*player); }
  // The index counts within the current step, so it means another goal once the step changes.
  // During the kill step, 0 is "wolves" and 1 is "hard wolf". A quest must be selected.
  int Amount(int goal) { return Note().SelectedQuest()->CurrentObjectives()[goal].CurrentAmount(); }
  void Use(const std::string& thing) {
    // Calls the object directly, whatever the state of its collider, so the object itself has to
    // refuse a use that comes too early. The lookup by base class serves both the rope and the
    // peg.
    manager->CurrentLocation()->Object().Find(thing)->Get<QuestInteractable>()->Interact(*player);
  }

  CommonFiles catalogue;
  const QuestAsset* hunt = nullptr;
  LocationManager* manager = nullptr;
};

TEST_F(QuestPlacesTest, AQuestLeadsThroughItsNpcsAndObjects) {
  Begin();
  EXPECT_EQ(Offers("Ann"), "QuestGiver ");
  EXPECT_EQ(Offers("Bob"), "");
  Note().TryTakeOn(*hunt);
  EXPECT_EQ(Offers("Ann"), "");
  EXPECT_EQ(Offers("Bob"), "QuestTalker ");
  // Completes the talk goal without a conversation. This starts the kill step, in which Bob has
  // nothing to offer.
  Note().FindGoalInProgress(*hunt, "ask")->AddAmount(1);
  EXPECT_EQ(Offers("Bob"), "");

  KillWolf();
  EXPECT_EQ(Amount(0), 1);
  EXPECT_EQ(Amount(1), 0);  // the second goal counts only on the difficulty "hard"
  Travel("field", "hard");
  KillWolf();
  EXPECT_EQ(Amount(0), 1);  // this location doesn't count for the first goal
  Travel("wood", "hard");
  // Forgets what rang while the locations were loaded, so the checks below see only what happens
  // from here on.
  Bell::rung.clear();
  Use("Rope");
  EXPECT_EQ(Bell::rung["rope"], 0);  // this goal belongs to a later step of the quest
  // This kill counts for both goals: "wolves" goes from 1 to 2 and "hard wolf" from 0 to 1. That
  // ends the step and puts the goal "bell" in progress.
  KillWolf();
  EXPECT_GT(Bell::rung["now"], 0);

  Use("Rope");
  // The first use has completed the goal, so the second must not ring again.
  Use("Rope");
  EXPECT_EQ(Bell::rung["rope"], 1);
  EXPECT_GT(Bell::rung["after"], 0);
  EXPECT_FALSE(Note().CanBeFinished(*hunt));
  struct : engine::Tracked {
    void Note(const LogMessage&) { ++told; }
    int told = 0;
  } log;
  // Subscribes only now, so that messages from the earlier steps don't count. The struct has no
  // name, hence the decltype.
  GlobalEvents::LogMessageEvent.Add(&log, &decltype(log)::Note);
  Use("Peg");
  EXPECT_EQ(log.told, 1) << "the log should name the found item";
  world.Frames(1);
  EXPECT_EQ(Offers("Bob"), "QuestFinisher ");
  EXPECT_EQ(Bell::rung["end"], 0);
  EXPECT_TRUE(Note().TryHandIn(*hunt));
  EXPECT_EQ(Bell::rung["end"], 1);
  EXPECT_EQ(Offers("Bob"), "");
  world.Frames(1);
  // The quest has taken the hat that the player found at the peg.
  EXPECT_TRUE(PlayerItems::Of(*player).Inventory().GetItems().empty());
  // Loading the wood again makes a new rope. Its action also runs for a quest that was finished
  // before, so "end" goes from 1 to 2.
  Travel("wood", "easy");
  EXPECT_EQ(Offers("Ann"), "");
  EXPECT_EQ(Bell::rung["end"], 2);
}

// An object can be used only once until the hero leaves the location. If the player abandons the
// quest and takes it again, the object can be used again.
TEST_F(QuestPlacesTest, ObjectsCanBeUsedAgainAfterTheQuestWasAbandoned) {
  Begin();
  for (int taken = 0; taken < 2; ++taken) {
    ASSERT_TRUE(Note().TryTakeOn(*hunt));
    Note().FindGoalInProgress(*hunt, "ask")->AddAmount(1);
    for (const char* goal : {"wolves", "hard wolf"}) {
      // An amount of 2 is enough for either goal. The second goal is still in progress after the
      // first is complete, because the step ends only when both are.
      Note().FindGoalInProgress(*hunt, goal)->AddAmount(2);
    }
    Use("Rope");
    // The counts are cleared only in the constructor, so they add up over the rounds: 1, then 2.
    EXPECT_EQ(Bell::rung["rope"], taken + 1);
    Note().AbandonQuest(*Note().FindQuest(*hunt));
  }
}

TEST_F(QuestPlacesTest, SignsForgetAQuestThatWasGivenUp) {
  Begin();
  // The reference stays valid because this test never leaves the location.
  const auto& text = *manager->CurrentLocation()->Object().Find("Sign")->Get<engine::Label>();
  EXPECT_EQ(text.Text(), "Two hats");
  ASSERT_TRUE(Note().TryTakeOn(*hunt));
  world.Frames(1);
  // The goal "ask" needs 1, which replaces {0} in the leftKey.
  EXPECT_EQ(text.Text(), "1 left elsewhere");
  Note().AbandonQuest(*Note().FindQuest(*hunt));
  world.Frames(1);
  EXPECT_EQ(text.Text(), "Two hats");
}

}  // namespace
}  // namespace game
