// Fingers that tap once more than they had to.
#include "engine/canvas/Pointers.h"
#include "engine/canvas/RectTransform.h"
#include "engine/device/Input.h"
#include "game/interface/character/CharCanvasManager.h"
#include "game/loot/DropManager.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "game/presentation/interface/windows/GenericWindows.h"
#include "game/presentation/interface/windows/PopupWindow.h"
#include "game/presentation/interface/windows/UserInterface.h"
#include "tests/game/RealGame.h"

namespace game {
namespace {

// Taps at places on the screen rather than on objects, as a finger does. A place is measured while
// its button is there and can be tapped again after the button has gone or another has come.
class SecondTaps : public RealGameTest {
 protected:
  // Gives the centre in screen coordinates as of now, so it has to be asked again when the screen
  // changes its size. The path must exist, since the result of Find is used unchecked.
  engine::Vector2 PlaceOf(const std::string& path) {
    const auto& rect = *screen.Find(path)->Get<engine::RectTransform>();
    return rect.ToScreen().Point(rect.LocalRect().Center());
  }
  // The finger stays down for 0.04. Nothing runs after the release, so a caller who waits for an
  // animation has to run on.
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
  // Each name is followed by a space, so one open window gives "Character " and none gives an
  // empty text.
  std::string Open() {
    std::string open;
    for (auto* each : app.world.scene.FindAll<Window>()) {
      if (each->IsOpen()) open += each->Object().name + " ";
    }
    return open;
  }

  engine::SceneObject& screen = *CharCanvasManager::Instance()->Object().Parent();
  engine::Pointers& pointers = app.world.Get<engine::Pointers>();
};

TEST_F(SecondTaps, HitNothingThatAppearsWithTheBagOrBehindIt) {
  // It has to be visible, or a stray second tap couldn't hit it.
  screen.Find("Hud/SeasonButton")->SetActive(true);
  for (engine::Vector2 shape : {engine::Vector2{1280, 720}, {2400, 1080}}) {
    app.SetSize(static_cast<int>(shape.x), static_cast<int>(shape.y));
    Run(0.5);
    for (double after : {0.02, 0.1, 0.2}) {
      // The order matters: the bag opens the window that the second path closes, so each round of
      // pauses starts and ends with nothing open.
      for (const char* path : {"Hud/Bag", "Character/Close"}) {
        const engine::Vector2 place = PlaceOf(path);
        Tap(place);
        Run(after);
        Tap(place);
        Run(0.5);
        // One side is a std::string, so the texts are compared and not the pointers.
        EXPECT_EQ(Open(), path == std::string("Hud/Bag") ? "Character " : "")
            << path << " at " << shape.x << " after " << after;
      }
    }
    // Windows that fade out are in the way for a part of that time.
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
    // Who means it needn't wait long, and keys needn't at all.
    Tap(PlaceOf("Hud/Bag"));
    // A pause of 0.2 was still too short for a second tap above; 0.35 is long enough.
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

// The answer lies a little above the button that asks, so a finger needn't even slip far.
TEST_F(SecondTaps, AnswerNoQuestionUnread) {
  Tap(PlaceOf("Hud/Pause"));
  Run(0.5);
  const engine::Vector2 town = PlaceOf("PauseWindow/Window/Buttons/Town");
  // Both places lie 60 to the right of the button's centre, one 25 and the other 45 above it, so
  // the finger moves up by just 20.
  const engine::Vector2 upperEdge = town + engine::Vector2{60, 25},
                        answer{town.x + 60, town.y + 45};
  Tap(upperEdge);
  Run(0.1);
  const std::string asked = Open();
  Tap(answer);
  Run(0.3);
  // The first answer comes 0.1 after the question and changes nothing. The same tap counts later,
  // about 0.44 after the question, and then closes everything.
  EXPECT_EQ(Open(), asked);
  Tap(answer);
  Run(0.3);
  EXPECT_EQ(Open(), "");
}

// While somebody taps Play in the menu, say.
TEST_F(SecondTaps, NorDoFirstOnesAnswerWhatHasJustCome) {
  int answers = 0;
  auto& question = UserInterface::GenericWindows().GetDefaultWindow();
  // The count isn't set back between the rounds. It must be 0 after the hasty tap and 1 after the
  // patient one, so a hasty tap that counted late would show as well.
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

// The lowest button always stands for what is nearest, however many lie there.
TEST_F(SecondTaps, TakeOneThingAfterTheOther) {
  const ItemAssetInfo potion(assets.Get<ItemAsset>("items/potions/health_potion"), 1);
  for (int i = 0; i < 3; ++i) {
    DropManager::DropItem(potion.GetItemInstance(), player->Object().Position(), {});
  }
  Run(3);
  const auto things = [this] { return app.world.scene.FindAll<ItemDropHolder>().size(); };
  ASSERT_EQ(things(), 3u);
  // Measured once, as the button stays where it is while the things behind it change. Pauses of
  // 0.1 would be too short for a newly opened window, but here each tap has to count.
  const engine::Vector2 lowest = PlaceOf("Hud/Below/Interactions/Action1");
  for (int i = 0; i < 3; ++i) {
    Tap(lowest);
    Run(0.1);
  }
  Run(1);
  EXPECT_EQ(things(), 0u);
}

// Each takes the place of the button that opens it.
TEST_F(SecondTaps, AnswerNobodyWhoHasJustBegunToSpeak) {
  // With the HUD hidden, the taps at an empty place can't open anything there.
  screen.Find("Hud")->SetActive(false);
  for (const auto& [window, button] : {std::pair("Person", "Stage/Window/Close"),
                                       {"QuestOffer", "Window/Buttons/Close"},
                                       {"QuestTalk", "Window/Okay"},
                                       {"Shop", "Window/Close"}}) {
    const std::string path = std::string(window) + "/" + button;
    Window& opened = *screen.Find(window)->Get<Window>();
    // Opened a first time just to measure where its button will be. The tap at that place while
    // the window is closed then plays the one that opens it.
    opened.Open();
    Run(0.5);
    const engine::Vector2 place = PlaceOf(path);
    opened.Close();
    Run(0.5);
    Tap(place);
    opened.Open();
    // The first tap comes 0.1 after the opening and leaves the window open. The second comes 0.3
    // after that and closes it, for which the empty text stands.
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
