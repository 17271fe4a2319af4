/*
 * Tests how windows open, close and pause the game, from the animators up to the UserInterface,
 * which finds windows and hands out popups. Closing a window changes its state, its callbacks and
 * the pause at once, while an animator keeps the object active until the fade ends. The tests
 * therefore check state right after a call, and run frames to let fades finish. The pause is
 * shared through GameTime, so a window left open would affect the checks on another one.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/TextField.h"
#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "game/foundation/GameTime.h"
#include "game/presentation/deprecated/UIAnimatorNew.h"
#include "game/presentation/widgets/windows/ButtonsBlock.h"
#include "game/presentation/widgets/windows/GenericWindows.h"
#include "game/presentation/widgets/windows/InputWindow.h"
#include "game/presentation/widgets/windows/PopupWindow.h"
#include "game/presentation/widgets/windows/UIAnimator.h"
#include "game/presentation/widgets/windows/UserInterface.h"
#include "game/presentation/widgets/windows/WaitWindow.h"
#include "game/presentation/widgets/windows/Window.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

// Length of a frame in seconds. The expected scales and the numbers of frames in the animation
// tests are worked out from it.
constexpr double frame = 0.05;

// Both windows start inactive, so nothing is animated before a test opens them. The first has no
// CanvasGroup in its JSON, so Alpha relies on the animator adding one.
struct AnimatorsTest : InterfaceTest {
  UIAnimator& window = Build<UIAnimator>(
      R"({"active": false, "components": {"Image": {}, "UIAnimator": {"offSound": true}}})");
  UIAnimatorNew& soft = Build<UIAnimatorNew>(R"({"active": false, "components": {
      "Image": {}, "CanvasGroup": {}, "UIAnimatorNew": {"canvasGroup": "."}}})");

  AnimatorsTest() { world.clock.SetScale(0); }  // the animations also run while the game is paused
  static float Scale(const engine::Component& of) { return of.Object().LocalScale().x; }
  static float Alpha(const engine::Component& of) {
    return of.Object().Get<engine::CanvasGroup>()->Alpha();
  }
};

TEST_F(AnimatorsTest, WindowsGrowInAndOut) {
  window.OpenWindow();
  EXPECT_EQ(Scale(window), 1.25f);
  EXPECT_EQ(Alpha(window), 0);
  world.Frame(frame);
  // The opening takes 0.175 seconds, so one frame is 0.05 / 0.175 = 0.28571 of it, and the scale
  // is 1.25 - 0.25 * 0.28571 = 1.17857.
  EXPECT_NEAR(Scale(window), 1.17857f, 1e-5f);
  EXPECT_NEAR(Alpha(window), 0.28571f, 1e-5f);
  world.Frames(3, frame);
  EXPECT_EQ(Scale(window), 1);
  EXPECT_EQ(Alpha(window), 1);
  EXPECT_EQ(canvases.Hit(canvases.ScreenSize() * 0.5f), &window.Object());
  window.CloseWindow();
  // After 0.15 seconds the window is still fading out. The fourth frame ends the fade, turns the
  // object off and puts the scale back to 1.
  world.Frames(3, frame);
  EXPECT_TRUE(window.Object().IsActive());
  world.Frame(frame);
  EXPECT_FALSE(window.Object().IsActive());
  EXPECT_EQ(Scale(window), 1);
}

TEST_F(AnimatorsTest, OpeningAndClosingInterruptEachOther) {
  window.OpenWindow();
  world.Frames(2, frame);
  window.CloseWindow();
  // Closing starts from full alpha and opening from 0, wherever the interrupted animation was.
  EXPECT_EQ(Alpha(window), 1);
  world.Frames(2, frame);
  window.OpenWindow();
  EXPECT_EQ(Alpha(window), 0);
  world.Frames(10, frame);
  EXPECT_TRUE(window.Object().IsActive());
  EXPECT_EQ(Alpha(window), 1);
  window.CloseWindow();
  world.Frames(10, frame);
  EXPECT_FALSE(window.Object().IsActive());
}

TEST_F(AnimatorsTest, AWindowHiddenInTheMiddleEndsClosed) {
  window.OpenWindow();
  // Hiding the parent breaks off the opening, and the window turns itself off, so it doesn't come
  // back half open with its parent.
  canvas.Object().SetActive(false);
  canvas.Object().SetActive(true);
  EXPECT_FALSE(window.Object().IsActive());
  EXPECT_FALSE(window.IsOpening());
}

TEST_F(AnimatorsTest, SoftWindowsCloseFromWhereTheyAre) {
  using State = UIAnimatorNew::State;
  soft.OpenWindow();
  world.Frames(2, frame);
  // Two frames are half of the 0.2 seconds that this opening takes, so the scale is halfway
  // between 1.25 and 1. Closing goes on from there without a jump.
  EXPECT_NEAR(Scale(soft), 1.125f, 1e-5f);
  soft.CloseWindow();
  EXPECT_NEAR(Scale(soft), 1.125f, 1e-5f);
  EXPECT_EQ(soft.GetState(), State::Closing);
  world.Frames(2, frame);
  soft.OpenWindow();
  EXPECT_EQ(Scale(soft), 1.25f);
  canvas.Object().SetActive(false);  // the animation goes on even while a parent is inactive
  world.Frames(4, frame);
  canvas.Object().SetActive(true);
  EXPECT_EQ(soft.GetState(), State::None);
  EXPECT_EQ(Scale(soft), 1);
  EXPECT_EQ(Alpha(soft), 1);
  soft.CloseWindow();
  world.Frames(4, frame);
  EXPECT_FALSE(soft.Object().IsActive());
  EXPECT_EQ(soft.GetState(), State::None);
  soft.OpenWindow();
  soft.Object().Destroy();
  world.Frames(4, frame);  // the animation must not use the destroyed window
}

// Counts the callbacks, so that tests can tell a window closed once from one closed twice.
// ENGINE_CLASS and Describe let JSON name it as a component, and describing the base gives it the
// fields of Window, such as `pauses`.
class CountingWindow : public Window {
 public:
  int opened = 0;
  int closed = 0;
  static void Describe(engine::Description<CountingWindow>& d) { d.Base<Window>(); }

 protected:
  void OnOpened() override { ++opened; }
  void OnClosed() override { ++closed; }
};
ENGINE_CLASS(CountingWindow);

struct WindowTest : InterfaceTest {
  // `animator` is a piece of JSON that starts with a comma and adds a component beside the
  // window's, as `fading` does. Without it the same tests run on a window that has no fade.
  CountingWindow& Make(const char* animator = "") {
    return Build<CountingWindow>(std::string(R"({"active": false, "components": {
        "RectTransform": {"margins": {}}, "Image": {}, "CountingWindow": {"pauses": true})") +
                                 animator + "}}");
  }
  static constexpr const char* fading = R"(, "UIAnimator": {"offSound": true})";

  void Escape() {
    Hold(engine::Key::Escape);
    Hold(engine::Key::Escape, false);
  }
};

// Whichever way a window ends, with or without a fade, the pause must be over before another frame
// runs. A window that still exists must have been opened and closed exactly once.
TEST_F(WindowTest, TheGameContinuesHoweverAWindowEnds) {
  const std::pair<const char*, std::function<void(Window&)>> ways[] = {
      {"closed", [](Window& window) { window.Close(); }},
      {"Escape", [this](Window&) { Escape(); }},
      {"deactivated", [](Window& window) { window.Object().SetActive(false); }},
      {"hidden with what it lies in", [this](Window&) { canvas.Object().SetActive(false); }},
      {"switched off", [](Window& window) { window.SetEnabled(false); }},
      {"destroyed", [this](Window& window) { world.scene.DestroyNow(window.Object()); }},
  };
  for (const char* animator : {"", fading}) {
    for (const auto& [name, end] : ways) {
      CountingWindow& window = Make(animator);
      // One of the ways destroys the window, which leaves `window` dangling. The Ref then tests as
      // false, and the checks skip the window.
      engine::Ref<CountingWindow> ref = &window;
      window.Open();
      world.Frames(20);
      EXPECT_TRUE(GameTime::IsPaused() && window.IsOpen()) << name;
      end(window);
      EXPECT_FALSE(GameTime::IsPaused()) << name;
      EXPECT_TRUE(!ref || (!window.IsOpen() && window.opened == 1 && window.closed == 1)) << name;
      world.Frames(20);
      // One of the ways turns the canvas off, and the next window could not be shown in it.
      canvas.Object().SetActive(true);
      if (ref) world.scene.DestroyNow(window.Object());
    }
  }
}

TEST_F(WindowTest, WindowsInsideItAreClosedWithIt) {
  for (const char* animator : {"", fading}) {
    CountingWindow& outer = Make(animator);
    CountingWindow& inner = Make(animator);
    inner.Object().SetParent(&outer.Object());
    outer.Open();
    inner.Open();
    world.Frames(20);
    outer.Close();
    // No frame has run since Close, so the inner window closes at once even if the outer one has a
    // fade to play. Opening the outer window again must not bring the inner one back.
    EXPECT_FALSE(inner.IsOpen());
    outer.Open();
    world.Frames(20);
    EXPECT_TRUE(outer.IsOpen());
    EXPECT_FALSE(inner.IsOpen());
    EXPECT_EQ(inner.closed, 1);
    outer.Close();
  }
}

TEST_F(WindowTest, EscapeClosesOneAtATimeAndEachOnce) {
  CountingWindow& first = Make(fading);
  CountingWindow& second = Make(fading);
  second.Open();
  first.Open();  // opening moves a window above the others, wherever it was in the scene
  Escape();
  EXPECT_FALSE(first.IsOpen());
  EXPECT_TRUE(second.IsOpen());
  // The first window is still fading out, and must not be closed a second time.
  Escape();
  EXPECT_EQ(first.closed, 1);
  // Reopening during the fade counts as a new opening, so `opened` becomes 2.
  first.Open();
  EXPECT_TRUE(first.IsOpen());
  EXPECT_EQ(first.opened, 2);
  world.Frames(20);
  Escape();
  world.Frames(20);
  Escape();
  EXPECT_FALSE(second.IsOpen());
  EXPECT_FALSE(GameTime::IsPaused());
}

// "Button/Text" is a path through children, and "^PopupWindow" finds the component on an object
// above. Button calls the popup's Click, by tap or by Enter, while Close calls the window's Close
// and so skips the action. Close stands 200 units to the side so that it doesn't cover Button and
// take its taps.
constexpr const char* popup = R"({"active": false,
    "components": {
      "Image": {}, "UIAnimator": {"offSound": true},
      "PopupWindow": {"pauses": true, "heading": "Heading", "description": "Description",
                      "buttonText": "Button/Text", "button": "Button", "closeButton": "Close"}},
    "children": [
      {"name": "Heading", "components": {"Label": {}}},
      {"name": "Description", "components": {"Label": {}}},
      {"name": "Button", "components": {"Image": {}, "Button": {"clicked": [{"on": "^PopupWindow", "call": "Click"}]},
                                         "Hotkey": {"keys": [{"key": "Enter"}]}},
       "children": [{"name": "Text", "components": {"Label": {}}}]},
      {"name": "Close", "components": {"RectTransform": {"anchoredPosition": [200, 0]}, "Image": {}, "Button": {"clicked": [{"on": "^Window", "call": "Close"}]}}}]})";

struct PopupTest : InterfaceTest {
  PopupWindow& window = Build<PopupWindow>(popup);
  std::string log;

  // The callback keeps the pointer and not a copy of the word, so pass string literals, which
  // outlive it.
  std::function<void()> Say(const char* word) {
    return [this, word] { log += word; };
  }
};

TEST_F(PopupTest, ItsButtonActsThenCloses) {
  // The last two arguments are the action and the callback for closing. Click runs the action
  // first and then closes the popup, hence "click close ".
  window.Open("Sell?", "All potions", "Sell", Say("click "), Say("close "));
  EXPECT_TRUE(GameTime::IsPaused());
  EXPECT_EQ(TextOf(*window.Object().Find("Button")), "Sell");
  Tap(*window.Object().Find("Button"));
  EXPECT_EQ(log, "click close ");
  EXPECT_FALSE(GameTime::IsPaused());
  // While the popup fades out, a second tap has no effect.
  Tap(*window.Object().Find("Button"));
  Tap(*window.Object().Find("Close"));
  EXPECT_EQ(log, "click close ");
}

TEST_F(PopupTest, AnActionMayCloseItItself) {
  window.Open(
      "", "", "",
      [this] {
        log += "click ";
        window.Close();
      },
      Say("close "));
  // Close inside the action reports the first "close ", and Click reports the second after the
  // action returns. The pause must still end.
  window.Click();
  EXPECT_EQ(log, "click close close ");
  EXPECT_FALSE(GameTime::IsPaused());
}

// A popup with an action is a question, which the player can refuse with Close. Without an action,
// Close is hidden. The second Open gives new contents to a popup that is already open.
TEST_F(PopupTest, OnlyQuestionsHaveACloseButton) {
  engine::SceneObject& safe = *window.Object().Find("Close");
  window.Open("Saved", "", "Okay");
  EXPECT_FALSE(safe.IsActive());
  window.Open("Sell?", "", "Sell", Say("click "), Say("close "));
  EXPECT_TRUE(safe.IsActive());
  Tap(safe);
  EXPECT_EQ(log, "close ");
}

// Escape calls the closing callback, with or without an action to skip. Enter is the hotkey of the
// popup's button, so it runs the action too. The exchange empties the log between the steps.
TEST_F(PopupTest, EscapeClosesItWithoutCallingTheAction) {
  auto press = [this](engine::Key key) {
    Hold(key);
    Hold(key, false);
  };
  window.Open("Saved", "", "Okay", {}, Say("close "));
  press(engine::Key::Escape);
  EXPECT_EQ(std::exchange(log, ""), "close ");
  window.Open("Sell?", "", "Sell", Say("click "), Say("close "));
  press(engine::Key::Escape);
  EXPECT_EQ(std::exchange(log, ""), "close ");
  window.Open("Sell?", "", "Sell", Say("click "), Say("close "));
  press(engine::Key::Enter);
  EXPECT_EQ(log, "click close ");
}

// Hiding the canvas ends the pause but leaves the popup open, so the pause returns with the
// canvas. If Close is called while the popup is hidden, its object must be off as soon as the
// canvas is back, with no frames for a fade.
TEST_F(PopupTest, AHiddenPopupDoesNotStopTheGame) {
  window.Open("", "", "");
  world.Frames(20);
  canvas.Object().SetActive(false);
  EXPECT_FALSE(GameTime::IsPaused());
  canvas.Object().SetActive(true);
  EXPECT_TRUE(GameTime::IsPaused());
  canvas.Object().SetActive(false);
  window.Close();
  canvas.Object().SetActive(true);
  EXPECT_FALSE(window.Object().IsActive());
  EXPECT_FALSE(GameTime::IsPaused());
}

struct RootTest : InterfaceTest {
  engine::SceneObject* root = nullptr;

  // The popup's template must be a file, because templates refer to each other by key.
  RootTest() {
    Write("popup", popup);
    Write("button", R"({"components": {
        "Image": {}, "Button": {"clicked": [{"on": ".", "call": "OnClick"}]},
        "WindowButton": {"button": ".", "textLabel": "Text"}},
      "children": [{"name": "Text", "components": {"Label": {}}}]})");
    world.Add<engine::KeyValueStore>(folder / "settings");
    // Wait is a direct child of the root, but the ButtonsBlock on Deep lies one level further
    // down, where GetWindow doesn't look.
    root = &Build(R"({"components": {"UserInterface": {"genericWindows": "Popups"}}, "children": [
      {"name": "Popups", "components": {"RectTransform": {}, "GenericWindows": {
          "rectTransform": ".", "defaultWindowTemplate": "popup", "specialWindowTemplate": "popup"}}},
      {"name": "Wait", "active": false, "components": {"WaitWindow": {"text": "Text"}},
       "children": [{"name": "Text", "components": {"Label": {}}},
                    {"name": "Deep", "components": {"ButtonsBlock": {"buttonTemplate": "button"},
                                                   "HorizontalLayoutGroup": {}}}]}]})");
  }
};

TEST_F(RootTest, FindsWindowsOnItsChildrenOnly) {
  EXPECT_EQ(UserInterface::GetWindow<WaitWindow>(), root->Find("Wait")->Get<WaitWindow>());
  EXPECT_EQ(UserInterface::GetWindow<ButtonsBlock>(), nullptr);
  auto& late = canvas.Object().Scene().Create("late", root).Add<ButtonsBlock>();
  EXPECT_EQ(UserInterface::GetWindow<ButtonsBlock>(), &late);
  late.Object().Destroy();
  engine::SceneObject& second = world.scene.Create("second");
  // A second UserInterface destroys its own object, and the windows of the first can still be
  // found.
  second.Add<UserInterface>();
  EXPECT_TRUE(second.IsBeingDestroyed());
  world.Frames(1);
  EXPECT_EQ(UserInterface::GetWindow<ButtonsBlock>(), nullptr);

  auto& wait = *UserInterface::GetWindow<WaitWindow>();
  wait.Open();
  wait.Open("Saving");
  EXPECT_EQ(TextOf(wait.Object()), "Saving");
  wait.Close();
  EXPECT_FALSE(wait.Object().IsActive());
}

TEST_F(RootTest, PopupsAreReusedWhenTheyHaveClosed) {
  auto take = []() -> PopupWindow& { return UserInterface::GenericWindows().GetDefaultWindow(); };
  PopupWindow& first = take();
  first.Open("", "", "");
  PopupWindow& second = take();
  second.Open("", "", "");
  EXPECT_NE(&first, &second);
  // Both popups pause the game, so it stays paused until the second one closes too.
  first.Close();
  EXPECT_TRUE(GameTime::IsPaused());
  second.Close();
  EXPECT_FALSE(GameTime::IsPaused());
  EXPECT_NE(&take(), &first);  // the first popup is still fading out, so it isn't reused yet
  world.Frames(20);
  second.Open("", "", "");
  EXPECT_EQ(&take(), &first);
  first.Open("", "", "");
  EXPECT_TRUE(canvases.IsAbove(first.Object(), second.Object()));
  EXPECT_NE(&UserInterface::GenericWindows().GetSpecialWindow(), &first);
}

TEST_F(RootTest, ButtonsOfABlockAreReused) {
  auto& block = *root->Find("Wait/Deep")->Get<ButtonsBlock>();
  block.Clear();
  root->Find("Wait")->SetActive(true);
  std::string log;
  auto say = [&log](const char* word) { return [&log, word] { log += word; }; };
  block.AddButton("Equip", say("equip "));
  block.AddButton("Sell", say("sell "), false);
  // The frame lets the layout group place the buttons side by side before they are tapped.
  world.Frames(1);
  auto children = block.Object().Children();
  ASSERT_EQ(children.size(), 2u);
  EXPECT_FALSE(children[1]->Get<WindowButton>()->Interactable());
  Tap(*children[0]);
  // A closing window disables its buttons, so that they ignore the second tap of a double tap.
  block.SetButtonsEnabled(false);
  Tap(*children[0]);
  EXPECT_EQ(log, "equip ");
  block.Clear();
  EXPECT_FALSE(children[0]->IsActive());
  // Clear turns the buttons off but keeps them. AddButton gives the first one a new text and
  // action, and it reacts to taps again although the buttons were disabled before; the count stays
  // 2.
  block.AddButton("Forge", say("forge "));
  EXPECT_EQ(TextOf(*block.Object().Children()[0]), "Forge");
  Tap(*block.Object().Children()[0]);
  EXPECT_EQ(log, "equip forge ");
  EXPECT_EQ(block.Object().Children().size(), 2u);
}

// Activating the window puts its field into typing, so a key works without a tap and adds to the
// text set before: "Iv" and "o" make "Ivo". Apply sends the text to ApplyEvent and leaves the
// window open.
TEST_F(InterfaceTest, AnInputWindowTakesTypingAtOnce) {
  auto& window = Build<InputWindow>(R"({"active": false,
      "components": {"Image": {}, "InputWindow": {"inputField": "Field"}},
      "children": [{"name": "Field", "components": {"Image": {}, "TextField": {"label": "Text"}},
                    "children": [{"name": "Text", "components": {"Label": {}}}]}]})");
  struct Listener : engine::Tracked {
    std::string heard;
    void Hear(const std::string& text) { heard = text; }
  } listener;
  window.ApplyEvent.Add(&listener, &Listener::Hear);
  window.SetText("Iv");
  window.Object().SetActive(true);
  Type("o");
  window.Apply();
  EXPECT_EQ(listener.heard, "Ivo");
  EXPECT_TRUE(window.Object().IsActive());
  Hold(engine::Key::Escape);
  EXPECT_FALSE(window.Object().IsActive()) << "one press ends the typing and closes the window";
  EXPECT_FALSE(input.IsTyping());
}

}  // namespace
}  // namespace game
