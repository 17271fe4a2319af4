// Players often tap once more than necessary. Tests that such a second tap does no harm.
#include "engine/canvas/Button.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/PointerRouter.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Input.h"
#include "game/loot/DropManager.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/ui/character/CharCanvasManager.h"
#include "game/world/chests/Chest.h"
#include "game/world/chests/LockedChest.h"
#include "game/world/interaction/Interactables.h"
#include "game/world/interaction/LocalPassage.h"
#include "game/world/locations/LocationManager.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

class SecondTaps : public RealGameTest {
 protected:
  engine::Vector2 PlaceOf(const std::string& path) {
    const auto& rect = *screen.Find(path)->Get<engine::RectTransform>();
    return rect.ToScreen().Point(rect.LocalRect().Center());
  }
  void Tap(engine::Vector2 place) {
    pointers.Press(1, place);
    Run(0.04);
    pointers.Release(1, place);
  }
  void Press(engine::Key key) {
    for (auto kind : {engine::InputEvent::Kind::KeyDown, engine::InputEvent::Kind::KeyUp}) {
      engine::InputEvent event;
      event.kind = kind;
      event.key = key;
      app.world.Get<engine::Input>().Push(event);
      Run(0.02);
    }
  }
  void Drop(const std::string& item, float ahead) {
    const ItemAssetInfo one(assets.Get<ItemAsset>(item), 1);
    DropManager::DropItem(one.GetItemInstance(),
                          player->Object().Position() + engine::Vector2{ahead, 0}, {});
  }
  // Makes an exit from the location, right where the hero stands.
  void MakeGate() {
    constexpr int asWaysOut = 100;
    engine::SceneObject& gate = app.world.scene.Create("Gate");
    gate.SetPosition(player->Object().Position());
    Interactable::Create(
        gate, BoxColliderData{{40, 40}}, [this](Player&) { ++journeys; },
        [] { return IInteractable::Data{}; }, asWaysOut);
  }
  std::string Open() {
    std::string open;
    for (auto* each : app.world.scene.FindAll<Window>()) {
      if (each->IsOpen()) open += each->Object().name + " ";
    }
    return open;
  }

  engine::SceneObject& screen = *CharCanvasManager::Instance()->Object().Parent();
  engine::PointerRouter& pointers = app.world.Get<engine::PointerRouter>();
  int journeys = 0;
};

TEST_F(SecondTaps, HitNothingThatAppearsWithTheBagOrBehindIt) {
  screen.Find("Hud/SeasonButton")->SetActive(true);
  for (engine::Vector2 shape : {engine::Vector2{1280, 720}, {2400, 1080}}) {
    app.SetSize(static_cast<int>(shape.x), static_cast<int>(shape.y));
    Run(0.5);
    for (double after : {0.02, 0.1, 0.2}) {
      for (const char* path : {"Hud/Bag", "Character/Close"}) {
        const engine::Vector2 place = PlaceOf(path);
        Tap(place);
        Run(after);
        Tap(place);
        Run(0.5);
        EXPECT_EQ(Open(), path == std::string("Hud/Bag") ? "Character " : "")
            << path << " at " << shape.x << " after " << after;
      }
    }
    // Tap the button "Close" of a window twice. The second tap comes while the window is fading
    // out, and must do nothing.
    for (const char* window : {"RoadBook", "Quests", "Season"}) {
      screen.Find(window)->Get<Window>()->Open();
      Run(0.5);
      const engine::Vector2 cross = PlaceOf(window + std::string("/Window/Close"));
      Tap(cross);
      Run(0.22);
      Tap(cross);
      Run(0.5);
      EXPECT_EQ(Open(), "") << window << " at " << shape.x;
    }
    // When the player really wants to tap again, a short pause is enough. Keys need no pause.
    Tap(PlaceOf("Hud/Bag"));
    Run(0.35);
    Tap(PlaceOf("Character/Close"));
    Run(0.5);
    EXPECT_EQ(Open(), "");
    Press(engine::Key::I);
    EXPECT_EQ(Open(), "Character ");
    Press(engine::Key::I);
    EXPECT_EQ(Open(), "");
    Run(0.5);
  }
}

// A tap on the button "Town" opens a question. The button that answers this question lies just
// above "Town". So a second tap may easily hit the answer.
TEST_F(SecondTaps, DontAnswerAQuestionBeforeItCanBeRead) {
  Tap(PlaceOf("Hud/Pause"));
  Run(0.5);
  const engine::Vector2 town = PlaceOf("PauseWindow/Window/Buttons/Town");
  const engine::Vector2 upperEdge = town + engine::Vector2{60, 25},
                        answer{town.x + 60, town.y + 45};
  Tap(upperEdge);
  Run(0.1);
  const std::string asked = Open();
  Tap(answer);
  Run(0.3);
  EXPECT_EQ(Open(), asked);
  Tap(answer);
  Run(0.3);
  EXPECT_EQ(Open(), "");
}

// A window can open by itself exactly where the player is tapping. For example, a question may open
// when the player has just pressed "Play" in the menu. The tap must not answer this question.
TEST_F(SecondTaps, LikeFirstOnesDontAnswerAQuestionThatHasJustOpened) {
  int answers = 0;
  auto& question = UserInterface::GenericWindows().GetDefaultWindow();
  for (bool isRead : {false, true}) {
    question.Open("Teleport", "", "Yes", [&answers] { ++answers; });
    Run(isRead ? 0.35 : 0.1);
    const auto& yes =
        *question.Object().Find("Window/Buttons/Button")->Get<engine::RectTransform>();
    Tap(yes.ToScreen().Point(yes.LocalRect().Center()));
    EXPECT_EQ(answers, isRead);
    question.Close();
    Run(0.5);
  }
}

// These windows open only when the player asks for them. Players who know them tap the answer at
// once. It isn't where the button was that has opened the window.
TEST_F(SecondTaps, CountAtOnceIfTheyAnswerWhatThePlayerHasAskedFor) {
  screen.Find("Shop")->Get<Window>()->Open();
  for (const auto& [window, answer] : {std::pair("Shop/HowMany", "Buy"),
                                       {"QuestOffer", "Accept"},
                                       {"Upgrading", "Upgrade"},
                                       {"Splitting", "Move"},
                                       {"Money", "Apply"},
                                       {"Promocode", "Apply"},
                                       {"Store", "Close"}}) {
    screen.Find(window)->Get<Window>()->Open();
    Run(0.24);
    const std::string path = window + std::string("/Window/Buttons/") + answer;
    EXPECT_FALSE(pointers.IsTooSoon(PlaceOf(path))) << path;
  }
}

// The player keeps tapping the lowest button to take items. The button of the exit is above the
// buttons of the items, and moves down when the items are taken. It must not react to these taps.
TEST_F(SecondTaps, TakeOneItemAfterTheOtherButDontLeave) {
  MakeGate();
  for (int i = 0; i < 3; ++i) Drop("items/potions/health_potion", 0);
  Run(3);
  const engine::Vector2 lowest = PlaceOf("Hud/Below/Interactions/Action3");
  for (int i = 0; i < 6; ++i) {
    Tap(lowest);
    Run(0.12);
  }
  EXPECT_EQ(Has("items/potions/health_potion"), 3);
  EXPECT_EQ(journeys, 0);
  Run(0.8);
  Tap(lowest);
  EXPECT_EQ(journeys, 1);

  // Items that don't fit into the bag must not keep the hero from leaving when the player taps the
  // button of the exit.
  while (Bag().FindEmptySlot()) Give("items/gear/1/helmet_uncommon");
  Drop("items/food/apple", 0);
  Run(3);
  const engine::Vector2 above = PlaceOf("Hud/Below/Interactions/Action1");
  for (engine::Vector2 place : {lowest, lowest, above}) {
    Tap(place);
    Run(0.12);
  }
  EXPECT_EQ(journeys, 2);
}

TEST_F(SecondTaps, OfKeysLeaveOnlyWhenAllIsTakenThatTheBagHasRoomFor) {
  MakeGate();
  Give("items/food/apple");
  while (Bag().FindEmptySlot()) Give("items/gear/1/helmet_uncommon");
  for (const char* item : {"food/apple", "gear/1/helmet_uncommon", "food/apple"}) {
    Drop(std::string("items/") + item, 0);
  }
  Run(3);
  const int before = Has("items/food/apple");
  for (int presses = 1; presses <= 5; ++presses) {
    Press(engine::Key::F);
    EXPECT_EQ(Has("items/food/apple"), before + std::min(presses, 2));
    Run(0.3);
  }
  EXPECT_EQ(journeys, 0);
  Run(0.4);
  Press(engine::Key::F);
  EXPECT_EQ(journeys, 1);
}

TEST_F(SecondTaps, TakeWhatLiesBesideALockedChest) {
  GoTo(In<LockedChest>("GraveChest").Object().Position() + engine::Vector2{0, 20});
  for (int i = 0; i < 2; ++i) Drop("items/potions/health_potion", 0);
  Run(3);
  const engine::Vector2 lowest = PlaceOf("Hud/Below/Interactions/Action3");
  for (int i = 0; i < 10; ++i) {
    Tap(lowest);
    Run(0.12);
  }
  EXPECT_EQ(Has("items/potions/health_potion"), 2);
  EXPECT_EQ(Open(), "");
}

// An item and a chest lie side by side, and each has a button. When the item is taken or the chest
// is empty, the other button moves under the finger. The next tap must press it.
TEST_F(SecondTaps, TakeAnItemAndTheContentsOfTheChestBesideIt) {
  for (const auto& [place, chest, byKey] :
       {std::tuple{"field", "RuinChest", false}, {"oldwood", "HollowChest", true}}) {
    SCOPED_TRACE(place);
    Travel(place);
    GoTo(In<Chest>(chest).Object().Position() + engine::Vector2{30, 20});
    Run(1);
    EXPECT_TRUE(screen.Find("Hud/Below/Interactions/Action2")->IsActive());
    const engine::Vector2 lowest = PlaceOf("Hud/Below/Interactions/Action2");
    for (int i = 0; i < 25; ++i) {
      byKey ? Press(engine::Key::F) : Tap(lowest);
      Run(0.16);
    }
    EXPECT_FALSE(screen.Find("Hud/Below/Interactions/Action1")->IsActive());
  }
}

TEST_F(SecondTaps, DontTakeABridgeAwayAgain) {
  engine::SceneObject& island =
      assets.Get<engine::Template>("locations/leaves/halves")->CreateAt({0, 3000});
  // Deactivate the trigger that would begin a fight.
  island.Find("Enter")->SetActive(false);
  GoTo(island.Find("Lever")->Position() + engine::Vector2{0, 20});
  const engine::Vector2 place = PlaceOf("Hud/Below/Interactions/Action1");
  for (bool isSecond : {false, true}) {
    Tap(place);
    Run(0.2);
    EXPECT_TRUE(island.Find("Way")->IsActive()) << isSecond;
  }
}

// The hero comes out at the other end of a passage, where the same button leads back. A second tap
// must not press it. Half of the cases simulate a slow machine with frames of 0.12 seconds. There,
// the screen stays dark for longer after the first tap.
TEST_F(SecondTaps, DontLeadBackThroughAPassage) {
  Travel("crypt");
  LocationManager::Instance()->CurrentLocation()->Object().Find("ShortWayOpen")->SetActive(true);
  const engine::Vector2 near = In<LocalPassage>("ShortWay").Object().Position(),
                        far = In<LocalPassage>("FarEnd").Object().Position();
  const engine::Vector2 aboveGround{0, 20};
  const auto use = [this](bool byKey) {
    byKey ? Press(engine::Key::F) : Tap(PlaceOf("Hud/Below/Interactions/Action1"));
  };
  for (const double frame : {0.02, 0.12}) {
    for (const double pause : {0.1, 0.2, 0.3}) {
      for (const bool byKey : {false, true}) {
        SCOPED_TRACE(std::string(byKey ? "by key" : "by finger") + " every " +
                     std::to_string(pause) + " s, in frames of " + std::to_string(frame));
        GoTo(near + aboveGround);
        Run(3);
        for (int i = 0; i < 5; ++i) {
          use(byKey);
          for (double left = pause; left > 0; left -= frame) app.Frame(frame, false);
        }
        Run(1);
        EXPECT_LT(Distance(player->Object().Position(), far), 50);
        use(byKey);
        Run(1);
        EXPECT_LT(Distance(player->Object().Position(), near), 50);
      }
    }
  }
}

// While the hero runs past several items, the button to take them appears and disappears under the
// finger. Each tap must count.
TEST_F(SecondTaps, TakeItemsThatTheHeroRunsPast) {
  Drop("items/potions/health_potion", 0);
  Run(3);
  const engine::Vector2 lowest = PlaceOf("Hud/Below/Interactions/Action1");
  Tap(lowest);
  for (float ahead = 50; ahead <= 200; ahead += 50) Drop("items/potions/health_potion", ahead);
  Run(3);
  app.world.Get<engine::Input>().Push(
      {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::D});
  for (int i = 0; i < 16; ++i) {
    Tap(lowest);
    Run(0.12);
  }
  EXPECT_EQ(Has("items/potions/health_potion"), 5);
}

// A window covers the joystick. It closes by a tap on it, or by itself while the finger is still
// down. The next touch must move the hero.
TEST_F(SecondTaps, DontKeepTheHeroFromRunning) {
  engine::SceneObject& window = app.world.scene.Create("Window", &screen);
  window.Add<engine::RectTransform>().SetSizeDelta({4000, 4000});
  window.Add<engine::Image>();
  window.Add<engine::Button>();
  const auto keys = screen.GetAllInChildren<engine::Hotkey>();
  const auto steers = std::ranges::find_if(keys, &engine::Hotkey::catchesUp);
  const auto& stick = *(*steers)->Object().Get<engine::RectTransform>();
  const engine::Rect room = stick.LocalRect();
  const engine::Vector2 right =
      stick.ToScreen().Point(room.Center() + engine::Vector2{room.Width() / 3, 0});
  for (const bool goesByItself : {false, true}) {
    window.SetActive(true);
    pointers.Press(1, right);
    Run(0.04);
    if (goesByItself) window.SetActive(false);
    pointers.Release(1, right);
    window.SetActive(false);
    const float before = player->Object().Position().x;
    pointers.Press(1, right);
    Run(0.3);
    EXPECT_GT(player->Object().Position().x, before + 10) << goesByItself;
    pointers.Release(1, right);
    Run(1);
  }
}

// Each of these windows has its "Close" button exactly where the player has just tapped to open the
// window. A second tap must not close it.
TEST_F(SecondTaps, DontCloseAWindowThatHasJustOpened) {
  screen.Find("Hud")->SetActive(false);
  engine::SceneObject& opener = app.world.scene.Create("Opener", &screen);
  opener.Add<engine::RectTransform>().SetSizeDelta({4000, 4000});
  opener.Add<engine::Image>();
  opener.Add<engine::Button>();
  for (const auto& [window, button] : {std::pair("Person", "Stage/Window/Close"),
                                       {"QuestOffer", "Window/Buttons/Close"},
                                       {"QuestTalk", "Window/Okay"},
                                       {"Shop", "Window/Close"}}) {
    const std::string path = std::string(window) + "/" + button;
    Window& opened = *screen.Find(window)->Get<Window>();
    opened.Open();
    Run(0.5);
    const engine::Vector2 place = PlaceOf(path);
    opened.Close();
    Run(0.5);
    opener.SetActive(true);
    Tap(place);
    opener.SetActive(false);
    opened.Open();
    for (const auto& [pause, open] : {std::pair(0.1, window), {0.3, ""}}) {
      Run(pause);
      Tap(place);
      Run(0.02);
      EXPECT_EQ(Open(), *open ? open + std::string(" ") : "") << path;
    }
    Run(0.5);
  }
}

}  // namespace
}  // namespace game
