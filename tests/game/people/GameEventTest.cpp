// Tests seasonal events. They begin and end by the time from the network, because players can
// change the clock of their device.
#include <chrono>

#include "engine/canvas/Label.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "game/core/GlobalEvents.h"
#include "game/core/RealTime.h"
#include "game/core/SaveSystem.h"
#include "game/core/SavedRecords.h"
#include "game/items/screens/ItemTranslation.h"
#include "game/items/screens/ItemWindows.h"
#include "game/loot/LootTree.h"
#include "game/people/events/EventAsset.h"
#include "game/people/events/EventPanel.h"
#include "game/people/events/GameEvent.h"
#include "game/people/events/GameEventHandler.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/GameUI.h"
#include "tests/Templates.h"
#include "tests/TimeService.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

// Checks an event from its calendar dates down to the stars and saved data that the player depends
// on. The fixture builds a small event by hand, with bones as the progress item, so that limits
// and rewards have known numbers. The first tests pass this asset and saved data straight to a
// GameEvent, without a handler or a clock. The later tests load the game's own events and check
// the reward window, the change of years and the full path from a time service through
// GameEventHandler to drops, saving and the reward hint.
class GameEventTest : public RealHeroTest {
 protected:
  // Sets up an event that lasts for three days and gives rewards for a progress of 10, 20 and 100.
  GameEventTest() {
    event.id = "holidays";
    event.name = "Holidays";
    event.start = {24, Month::December, 2025};
    event.end = {26, Month::December, 2025};
    event.progressItemAsset = assets.Get<ItemAsset>("items/resources/bone");
    // The required progress also serves as the id of the reward, so each id is unique. The rewards
    // stand in rising order, and the tests claim them by index: 0 needs 10, 1 needs 20 and 2 needs
    // 100.
    for (int required : {10, 20, 100}) {
      event.rewards.push_back({.id = std::to_string(required),
                               .requiredProgress = required,
                               .itemAssetsInfo = {{assets.Get<ItemAsset>("items/food/apple"), 1}}});
    }
  }

  EventAsset event;
};

// IsActiveAt takes seconds counted from the start of year 1. 63902131200 is midnight at the start
// of 24 December 2025, and the second before it is still outside. The event lasts 259199 seconds
// from there, so 23:59:58 on 26 December is inside and 23:59:59 is not.
TEST_F(GameEventTest, LastsFromTheFirstDayToTheEndOfTheLast) {
  EXPECT_FALSE(event.IsActiveAt(63902131199));
  EXPECT_TRUE(event.IsActiveAt(63902131200));
  EXPECT_TRUE(event.IsActiveAt(63902390398));
  EXPECT_FALSE(event.IsActiveAt(63902390399));
}

TEST_F(GameEventTest, CountsWhatIsPickedUp) {
  GameEvent active(event, {});
  // Only the progress item counts: 98 bones give 98, and the five apples add nothing. Five more
  // bones would make 103, but progress stops at 100, which is what the last reward requires.
  active.OnItemPickedUp(*Make("items/resources/bone", 98), {});
  active.OnItemPickedUp(*Make("items/food/apple", 5), {});
  EXPECT_EQ(active.Progress(), 98);
  active.OnItemPickedUp(*Make("items/resources/bone", 5), {});
  EXPECT_EQ(active.Progress(), 100);
  constexpr int most = std::numeric_limits<int>::max();
  // Adding the largest int to 100 would overflow if the sum were formed before it is limited.
  active.AddProgress(most);
  EXPECT_EQ(active.Progress(), 100);
  // A saved progress can also be far above the limit. It must be brought down to 100 too, and
  // adding to it must not overflow.
  GameEvent damaged(event, {.p = most});
  damaged.AddProgress(most);
  EXPECT_EQ(damaged.Progress(), 100);
}

TEST_F(GameEventTest, RewardsAreGivenOnceAndRemembered) {
  GameEvent active(event, {});
  // A progress of 15 reaches only the first reward, which needs 10. Of the six claims below, just
  // the first may give an apple: the second is a repeat, and the other four ask for rewards that
  // need 20 and 100.
  active.AddProgress(15);
  const int before = Has("items/food/apple");
  for (int i = 0; i < 3; ++i) {
    active.TryClaimReward(i, *player);
    active.TryClaimReward(i, *player);
  }
  EXPECT_EQ(Has("items/food/apple"), before + 1);
  // Loads the event again from its own data, as after a restart. The data must hold the claimed
  // rewards as well as the progress, or the claim below would give a second apple.
  GameEvent later(event, active.GetData());
  EXPECT_EQ(later.Progress(), 15);
  later.TryClaimReward(0, *player);
  EXPECT_EQ(Has("items/food/apple"), before + 1);
}

// The level of some rewards depends on the player's level. The window must show the level that the
// reward will really have.
TEST_F(GameEventTest, ARewardIsShownExactlyAsThePlayerGetsIt) {
  engine::SceneObject& hud = assets.Get<engine::Template>("interface/hud")->Create();
  hud.Get<GameUI>()->Initialize(*player);
  // The level must be set before the reward is shown and claimed, because both the promise and the
  // real item depend on it.
  player->Levels().SetLvl(40);
  GameEvent season(*assets.Get<EventAsset>("people/events/candle_weeks"), {});
  season.AddProgress(season.MaxProgress());
  auto& block = *assets.Get<engine::Template>("interface/people/event_reward")
                     ->Create(hud.Find("Screen"))
                     .Get<EventRewardBlock>();
  block.Translate(season.Progress(), {}, season.Rewards().back(), {});
  auto& window = *UserInterface::GetWindow<InspectableItemWindow>();
  // Joins the text of the window's labels, so that two states of the window can be compared as a
  // whole. It runs the game briefly first, to let the window update.
  const auto told = [&] {
    Run(0.1);
    std::string all;
    for (const auto* label : window.Object().GetAllInChildren<engine::Label>(false)) {
      all += label->Text() + "\n";
    }
    return all;
  };
  block.Object().GetInChildren<InspectableItemTranslation>()->OnPointerClick({});
  const std::string promised = told();
  // TryClaimReward takes an index, while the block above was given the reward itself. Both mean
  // the last reward, so the two sides of the comparison belong together.
  season.TryClaimReward(static_cast<int>(season.Rewards().size()) - 1, *player);
  const auto mittens = Bag().GetItems().back();
  // Without this check, the comparison at the end could also succeed if both texts were empty or
  // told of something else. The item's name proves that the click opened the right window.
  ASSERT_THAT(promised, testing::HasSubstr(mittens->LocalizedName()));
  window.OpenWindow(mittens, player);
  EXPECT_EQ(promised, told());
}

TEST_F(GameEventTest, ProgressStartsAnewEachYear) {
  EventData withoutYear;  // saved in the first year, when there was no field for the year
  // The reward "roast" is already claimed here, so the loop can tell whether claims are carried
  // over as well as progress.
  ASSERT_TRUE(engine::FromJson(R"({"p": 40, "rrids": ["roast"]})", withoutYear));
  const EventAsset* first = nullptr;
  for (int year = 2026; year <= 2036; ++year) {
    const engine::DateTime start(year, 12, 24);
    const EventAsset* season = nullptr;
    for (const auto& each : assets.GetAll<EventAsset>("people/events")) {
      // IsActiveAt expects seconds, so the ticks are divided first. The search covers every event
      // in the folder, and a year without an active one fails the test below.
      if (each->IsActiveAt(start.Ticks() / engine::DateTime::ticksPerSecond)) season = each.Get();
    }
    ASSERT_TRUE(season) << year;
    // The event of 2026 becomes the reference. Events of later years may be separate assets, but
    // they must keep its id.
    if (!first) first = season;
    EXPECT_EQ(season->id, first->id)
        << "content that refers to the event would miss it in " << year;

    // Data without a year belongs to the first event only. There the progress stays 40 and the
    // reward counts as received. For an event of another year, the same data must give 0 and an
    // unclaimed reward.
    const bool isOfThisYear = season == first;
    GameEvent active(*season, withoutYear);
    EXPECT_EQ(active.Progress(), isOfThisYear ? 40 : 0) << year;
    EXPECT_EQ(active.Rewards()[0].received, isOfThisYear) << year;
    active.AddProgress(7);
    // Data that is saved now must load again with the same event. For a later event this works
    // only if the data tells which year it belongs to, since data without a year starts at 0
    // there.
    EXPECT_EQ(GameEvent(*season, active.GetData()).Progress(), active.Progress()) << year;
  }
}

// Tests the whole chain: the time from the network starts the event, and then the items of the
// event drop.
TEST_F(GameEventTest, BeginsWhenTheNetworkTellsTheDate) {
  engine::Template season = engine::MakeTemplate(R"({
      "components": {"GameEventHandler": {"events": "people/events"},
                     "EventRewardHint": {"handler": ".", "sign": "Star"}},
      "children": [{"name": "Star", "active": false}]})");
  engine::SceneObject& calendar = season.Create();
  auto& handler = *calendar.Get<GameEventHandler>();
  engine::SceneObject& star = *calendar.Find("Star");
  const EventAsset& candles = *assets.Get<EventAsset>("people/events/candle_weeks");
  // Tells whether the progress item is among the possible drops of an ordinary loot table. It is
  // asked before and after the event starts, so the table must follow the event's state.
  auto drops = [&] {
    for (const auto& info : assets.Get<LootTable>("loot/common_finds")->GetAllPossibleDrop(1)) {
      if (info.Asset() == candles.progressItemAsset.Get()) return true;
    }
    return false;
  };
  for (auto* view : calendar.GetAllInChildren<IPlayerView>()) view->Initialize(*player);
  EXPECT_FALSE(GameEventHandler::IsActive(candles));
  EXPECT_FALSE(drops());

  TimeService service({R"({"dateTime": "2026-12-24T12:00:00"})"});
  // The address must be in the settings before RealTime is initialized below, so that the time
  // comes from the local service and the test doesn't depend on the real date.
  SaveSystem::Settings().SetString("TimeAddress", service.address);
  assets.Get<engine::Template>("core/real_time")->Create().Get<RealTime>()->Initialize();
  // The answer arrives in real time, but the handler reacts in game time, so each round sleeps and
  // then runs the game. The loop ends as soon as an event is active and gives up after 500 rounds,
  // at least five seconds, so a missing answer fails the test instead of blocking it.
  for (int i = 0; i < 500 && handler.ActiveEvents().empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    Run(0.02);
  }
  EXPECT_TRUE(GameEventHandler::IsActive(candles));
  EXPECT_TRUE(drops());

  // The event is active, but there is no progress yet and so nothing to claim. The star must
  // depend on rewards, not on the event alone.
  EXPECT_FALSE(star.IsActive());
  // Progress is saved at once, so it isn't lost if the game is killed.
  GlobalEvents::CallItemPickedUp(*Make(candles.progressItemAsset->key, 5), {});
  Run(0.02);
  const auto saved = LoadDictionary<std::string, EventData>(CharacterKey(player->Id(), "Events"));
  EXPECT_EQ(saved.at(candles.id).p, 5);

  // Unclaimed rewards are lost when the event ends, so a star points the player to them.
  EXPECT_TRUE(star.IsActive());
  // Five items were enough for the first reward. Once it is claimed, nothing else can be claimed
  // and the star goes out again.
  handler.ActiveEvents().front()->TryClaimReward(0, *player);
  EXPECT_FALSE(star.IsActive());
}

}  // namespace
}  // namespace game
