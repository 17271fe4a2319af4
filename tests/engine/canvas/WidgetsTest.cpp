/*
 * Drives the canvas widgets as a player would and checks what they show and which events they
 * raise. Press, Move, Release, Tap, Turn, Hold and Type come from CanvasTest and stand for
 * fingers, mouse wheel and keyboard, while world.Frame() lets time pass and layouts settle.
 * Listeners derive from Tracked and record what they hear, so that a test can also prove that an
 * event was not raised. ScrollViewTest and TextFieldTest set up one widget with the parts it
 * needs, and the other tests build theirs on the spot.
 */
#include <SDL.h>

#include "engine/canvas/Button.h"
#include "engine/canvas/ContentSizeFitter.h"
#include "engine/canvas/Dropdown.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutGroup.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Window.h"
#include "tests/Templates.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace engine {
namespace {

// Keeps the values in the order in which they arrive, so that a test can compare the whole
// sequence, including events that must be absent.
template <class T>
struct Listener : Tracked {
  std::vector<T> heard;
  void Hear(T value) { heard.push_back(value); }
};

struct WidgetsTest : CanvasTest {};

TEST_F(WidgetsTest, ButtonsShowTheirState) {
  struct Counter : Tracked {
    int clicks = 0;
    void Count() { ++clicks; }
  } counter;
  Sprite normal, changed, pressed, off;
  auto& image = Make<Image>({{0, 0}, {50, 50}});
  image.SetSprite(&normal);
  auto& button = image.Object().Add<Button>();
  button.SetSprites(&pressed, &off);
  button.Clicked.Add(&counter, &Counter::Count);
  Press({10, 10});
  EXPECT_TRUE(image.Sprite() == &pressed);
  Release({10, 10});
  EXPECT_TRUE(image.Sprite() == &normal);
  // The sprite changes after the button has been set up. The button has to take it as the new
  // normal sprite and return to it, not to the one it started with.
  image.SetSprite(&changed);
  button.SetInteractable(false);
  EXPECT_TRUE(image.Sprite() == &off);
  Tap({10, 10});
  // The one click is the Press and Release above. The Tap on the disabled button doesn't count.
  EXPECT_EQ(counter.clicks, 1);
  button.SetInteractable(true);
  EXPECT_TRUE(image.Sprite() == &changed);

  // The second click of a quick series is dropped, and later ones count again: of five clicks 0.2
  // s apart, four count. A pause of 0.35 s is long enough to start a new series.
  button.ignoresDoubleClicks = true;
  // The seconds before each click, and the clicks that count.
  for (const auto& [pauses, counted] : std::vector<std::pair<std::vector<double>, int>>{
           {{1, 0.1, 0.5, 0.1}, 2}, {{1, 0.35, 0.35, 0.35}, 4}, {{1, 0.2, 0.2, 0.2, 0.2}, 4}}) {
    counter.clicks = 0;
    for (double pause : pauses) {
      // The first pause of 1 s separates a case from the clicks of the case before it.
      world.Frame(pause);
      Tap({10, 10});
    }
    EXPECT_EQ(counter.clicks, counted) << "after pauses of " << pauses[1] << " s";
  }
}

TEST_F(WidgetsTest, TextsOfButtonsComeBackToTheirPlace) {
  auto& button = Make<Image>({{0, 0}, {100, 50}}).Object().Add<VerticalLayoutGroup>();
  auto& label = Make<Label>({{0, 0}, {100, 20}}, &button.Object());
  button.Object().Add<Button>();
  // The layout group has to place the label before its place is recorded.
  world.Frame(0);
  const Vector2 place = label.Rect().AnchoredPosition();
  for (bool isLaidOutMeanwhile : {false, true}) {
    Press({10, 10});
    EXPECT_LT(label.Rect().AnchoredPosition().y, place.y);
    // With a single child, the spacing doesn't alter the label's place, but it makes the group lay
    // out again while the text is shifted. The shift must neither get lost nor be undone twice.
    if (isLaidOutMeanwhile) button.SetSpacing({1, 1});
    world.Frame(0);
    // The finger is lifted outside the button, which must restore the text as well.
    Release({500, 400});
    EXPECT_EQ(label.Rect().AnchoredPosition(), place);
  }
}

TEST_F(WidgetsTest, SlidersAreExactForLargeSums) {
  Listener<double> listener;
  auto& slider = Make<Slider>({{100, 0}, {300, 20}});
  slider.Object().Add<Image>();
  slider.Changed.Add(&listener, &Listener<double>::Hear);
  slider.SetWholeNumbers(true);
  slider.SetRange(0, 2'000'000'000);
  // A float can't hold this number and would round it to 2'000'000'000.
  slider.SetValue(1'999'999'999);
  EXPECT_EQ(slider.Value(), 1'999'999'999);
  // Lowering the maximum clamps the value and is heard. Raising it again leaves the value alone,
  // so nothing is heard.
  slider.SetMax(1'234'567'891);
  slider.SetMax(2'000'000'000);
  slider.SetValueSilently(7);
  // The value is already 7, so this raises no event.
  slider.SetValue(7);
  // The slider runs from x = 100 to 300: 200 is the middle, 1e9, and 250 is three quarters, 1.5e9,
  // even with the finger far above. At 900, the value is clamped to the maximum.
  Press({200, 10});
  Move({250, 400});
  Release({900, 10});
  // NaN ends up as the minimum, 0.
  slider.SetValue(std::nan(""));
  EXPECT_THAT(listener.heard,
              testing::ElementsAre(1'999'999'999, 1'234'567'891, 1e9, 1.5e9, 2e9, 0));
  slider.interactable = false;
  Tap({200, 10});
  EXPECT_EQ(slider.Value(), 0);
}

// A list of height 300 in a view of height 100, which leaves 200 to scroll.
struct ScrollViewTest : CanvasTest {
  ScrollView& view = Make<ScrollView>({{0, 0}, {100, 100}});
  RectTransform& content = MakeRect({{0, 0}, {100, 300}}, &view.Object());

  ScrollViewTest() {
    view.Object().Add<Image>();
    view.Object().Add<Mask>();
    // With anchor and pivot in the upper left corner, the anchored y is the distance scrolled: 0
    // shows the start, and larger values show later rows.
    content.SetAnchors({0, 1}, {0, 1});
    content.SetPivot({0, 1});
    content.SetAnchoredPosition({});
    view.content = &content;
  }
  float Position() { return content.AnchoredPosition().y; }
  void Fling() {
    Press({50, 0});
    for (int i = 1; i <= 5; ++i) Move({50, 8.0f * static_cast<float>(i)});
    Release({50, 40});
  }
};

TEST_F(ScrollViewTest, FollowsTheFingerToItsEdges) {
  Press({50, 20});
  Move({50, 60});
  EXPECT_EQ(Position(), 40);
  // The sideways part of the movement is ignored, so x stays 0.
  Move({90, 20});
  EXPECT_EQ(content.AnchoredPosition(), Vector2(0, 0));
  Move({90, 600});
  EXPECT_EQ(Position(), 200);
  Release({90, 600});
  // One step of the wheel scrolls 30 back towards the start.
  Turn({50, 50}, 1);
  EXPECT_EQ(Position(), 170);
  content.SetHeight(120);  // the list gets shorter, as when rows are removed
  world.Frame(0.02);
  // The furthest position is now 120 - 100 = 20. Content that is smaller than the view, as below,
  // stays at 0.
  EXPECT_EQ(Position(), 20);
  content.SetHeight(20);
  world.Frame(0.02);
  EXPECT_EQ(Position(), 0);
}

TEST_F(ScrollViewTest, AFlingGoesOnAndComesToRest) {
  // The content is long enough for the fling to run out by itself and not at the edge.
  content.SetHeight(3000);
  world.clock.SetScale(0);  // a fling goes on even in a paused game
  Fling();
  float released = Position();
  world.Frames(10);
  EXPECT_GT(Position(), released + 30);
  world.Frames(200);
  float rest = Position();
  world.Frames(10);
  EXPECT_EQ(Position(), rest);
  EXPECT_LT(rest, released + 300);
  // A finger that stays still for a moment before it is lifted doesn't fling the list.
  Press({50, 0});
  Move({50, 40});
  // The finger rests for 20 frames, which has to use up the speed of the movement.
  world.Frames(20);
  released = Position();
  Release({50, 40});
  world.Frames(10);
  EXPECT_EQ(Position(), released);
  Fling();
  view.ShowStart();
  world.Frames(10);
  EXPECT_EQ(Position(), 0) << "the fling must not move content that has just been opened";
}

struct TextFieldTest : CanvasTest {
  TextField* field = nullptr;
  Label* label = nullptr;

  TextFieldTest() {
    Image& image = Make<Image>({{0, 0}, {100, 20}});
    label = &Make<Label>({{0, 0}, {100, 20}}, &image.Object());
    // The function hands over the label while Add is still making the field, not after Add has
    // returned.
    field = &image.Object().Add<TextField>([this](TextField& made) { made.label = label; });
  }
};

TEST_F(TextFieldTest, EditsByCharacter) {
  // Keys work on whole characters, not bytes: each Korean syllable takes three bytes in UTF-8, and
  // one Backspace removes it. Typed line breaks and tabs are dropped, Backspace at the start and
  // Delete at the end do nothing, and typed tags are plain text that the cursor can enter.
  struct {
    const char* typed;
    std::vector<Key> keys;
    const char* text;
  } cases[] = {
      {"Їжак", {Key::Backspace}, "Їжа"},
      {"한국어", {Key::Left, Key::Backspace}, "한어"},
      {"한국어", {Key::Home, Key::Right, Key::Delete}, "한어"},
      {"и\u0306", {Key::Backspace}, ""},  // a letter and a combining accent
      {"a\nb\t", {Key::Home, Key::Backspace, Key::End, Key::Delete}, "ab"},
      {"<b>x</b>", {Key::Left, Key::Left, Key::Left, Key::Left, Key::Backspace}, "<b></b>"},
  };
  for (const auto& each : cases) {
    field->SetText("");
    field->Focus();
    Type(each.typed);
    for (Key key : each.keys) Hold(key, true, true);
    EXPECT_EQ(field->Text(), each.text);
    EXPECT_EQ(label->Text(), each.text);
  }
}

TEST_F(TextFieldTest, OtherListenersGetNoKeysWhileTyping) {
  Hold(Key::P);
  EXPECT_TRUE(input.IsHeld(Key::P));
  // P is still held down when the field gets the focus. Other listeners must see it as released,
  // or its action would go on during typing.
  Tap({50, 10});
  EXPECT_TRUE(field->IsFocused());
  EXPECT_FALSE(input.IsHeld(Key::P));
  Hold(Key::S);
  EXPECT_FALSE(input.WasPressed(Key::S));
  // S is released so that the next Hold is a new press.
  Hold(Key::S, false);
  Tap({500, 400});
  EXPECT_FALSE(field->IsFocused());
  Hold(Key::S);
  EXPECT_TRUE(input.WasPressed(Key::S));
  Tap({50, 10});
  // Deactivating the focused field has to end typing too, or the keys would stay blocked.
  field->Object().SetActive(false);
  EXPECT_FALSE(input.IsTyping());
}

// When a listener of a key or of a text field throws an exception, the exception is logged and the
// game goes on. The same holds for events of fingers.
TEST_F(TextFieldTest, ListenersOfKeysMayThrow) {
  struct Thrower : Tracked {
    int times = 0;
    void Throw() {
      ++times;
      throw std::logic_error("thrown by a listener");
    }
  } thrower;
  auto& keys = Make<Image>({{200, 0}, {300, 20}}).Object().Add<Hotkey>();
  keys.keys = {{Key::F, {}}};
  world.Frame(0);
  keys.pressed.Add(&thrower, &Thrower::Throw);
  field->Changed.Add(&thrower, &Thrower::Throw);
  field->Submitted.Add(&thrower, &Thrower::Throw);
  field->Object().Get<RectTransform>()->SizeChanged.Add(&thrower, &Thrower::Throw);
  EXPECT_NO_THROW(Hold(Key::F));
  field->Focus();
  EXPECT_NO_THROW(Type("a"));
  EXPECT_NO_THROW(Hold(Key::Enter));
  field->Object().Get<RectTransform>()->SetWidth(50);
  // SizeChanged is raised during the frame, not by SetWidth, so the frame is the call that must
  // not throw.
  EXPECT_NO_THROW(world.Frames(1));
  // One exception each from the hotkey, Changed, Submitted and SizeChanged.
  EXPECT_EQ(thrower.times, 4);
}

// On a phone, the keyboard covers half of the screen, and players can close it at any time. The
// next tap on the text field must open the keyboard again.
TEST_F(TextFieldTest, EachTapOpensTheOnScreenKeyboard) {
  world.Add<Window>(Window::Options{.width = 1000, .height = 500, .hidden = true});
  // Text input has to be off at first, or the check after the first tap would prove nothing.
  EXPECT_FALSE(SDL_IsTextInputActive());
  for (int i = 0; i < 2; ++i) {
    Tap({50, 10});
    EXPECT_TRUE(SDL_IsTextInputActive());
    // Stands for the player closing the keyboard. The field keeps its focus, so the second round
    // taps a field that is already focused.
    SDL_StopTextInput();
  }
  Tap({50, 10});
  Tap({500, 400});
  EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(TextFieldTest, LongTextsKeepTheCursorInSight) {
  field->Focus();
  auto caret = [this] { return label->Object().Find("Caret")->Position().x; };
  Type("Довге ім'я, що не вміщується в поле");
  // The field is 100 wide, and the caret stays just inside its right edge.
  EXPECT_NEAR(caret(), 99, 0.01f);
  Tap({30, 10});  // touches the text that has scrolled to the left
  // The caret lands in a gap between two letters, hence the tolerance of 6.
  EXPECT_NEAR(caret(), 30, 6);
  Hold(Key::Home);
  EXPECT_NEAR(caret(), 0, 1);
  Hold(Key::Enter);
  EXPECT_EQ(label->Rect().AnchoredPosition().x, 0);
}

TEST_F(WidgetsTest, DropdownsOfferTheirOptions) {
  world.Add<Assets>(std::vector<std::filesystem::path>{});
  Template row = MakeTemplate(R"({
      "components": {"RectTransform": {"sizeDelta": [100, 20]}, "Image": {}},
      "children": [{"name": "Text", "components": {"Label": {}}}]})");
  Listener<int> listener;
  auto& caption = Make<Label>({{0, 200}, {100, 220}});
  auto& list = Make<VerticalLayoutGroup>({{0, 0}, {100, 200}}, nullptr, "list");
  caption.Object().Add<Image>();
  auto& dropdown = caption.Object().Add<Dropdown>(
      [&](Dropdown& made) { made.SetParts(&caption, &list.Object(), &row); });
  dropdown.Changed.Add(&listener, &Listener<int>::Hear);
  dropdown.AddOptions({"30", "60", "Unlimited"});
  EXPECT_EQ(dropdown.CaptionText(), "30");
  // A caption that belongs to no option stays when the value is set to what it already is.
  dropdown.SetCaptionText("25");
  dropdown.SetValueSilently(0);
  EXPECT_EQ(dropdown.CaptionText(), "25");

  Tap({50, 210});
  // The third option is child 3, not 2, because one other child comes before the rows.
  EXPECT_EQ(list.Object().Children()[3]->GetInChildren<Label>()->Text(), "Unlimited");
  // The rows are 20 high and hang from y = 200, so the third one covers 140 to 160.
  Tap({50, 150});
  EXPECT_EQ(dropdown.CaptionText(), "Unlimited");
  EXPECT_THAT(listener.heard, testing::ElementsAre(2));
  EXPECT_FALSE(list.Object().IsActive());
  Tap({50, 210});
  Tap({500, 210});
  EXPECT_FALSE(list.Object().IsActive());
  Tap({50, 210});
  Hold(Key::Escape);
  Hold(Key::Escape, false);
  EXPECT_FALSE(list.Object().IsActive());
  // Closing removes the rows, and the chosen value stays.
  EXPECT_EQ(list.Object().Children().size(), 0u);
  EXPECT_EQ(dropdown.Value(), 2);
}

// A dropdown's value may be set in the JSON before the code has added all options. It must take
// effect as soon as its option exists.
TEST_F(WidgetsTest, DropdownsWaitForTheOptionOfTheirValue) {
  world.Add<Assets>(std::vector<std::filesystem::path>{});
  Template field = MakeTemplate(R"({
      "components": {"RectTransform": {}, "Label": {}, "Dropdown": {"caption": ".", "value": 1}}})");
  auto& dropdown = *field.Create().Get<Dropdown>();
  // Option 1 doesn't exist yet, so the caption is empty and doesn't fall back to option 0.
  dropdown.AddOptions({"30"});
  EXPECT_EQ(dropdown.CaptionText(), "");
  dropdown.AddOptions({"60"});
  EXPECT_EQ(dropdown.CaptionText(), "60");
}

TEST_F(WidgetsTest, DropdownsOpenWhereThereIsRoom) {
  world.Add<Assets>(std::vector<std::filesystem::path>{});
  Template row = MakeTemplate(R"({"components": {"RectTransform": {"sizeDelta": [100, 20]}}})");
  auto& field = Make<Image>({{0, 200}, {100, 220}});
  SceneObject& list = world.scene.Create("list", &field.Object());
  auto& rect = list.Add<RectTransform>();
  rect.SetAnchors({0, 0}, {1, 0});
  rect.SetPivot({0.5f, 1});
  rect.SetAnchoredPosition({0, -2});
  list.Add<VerticalLayoutGroup>();
  // Gives the list the height of its rows, 3 × 20 = 60, from which the dropdown can tell whether
  // it fits.
  list.Add<ContentSizeFitter>();
  auto& dropdown =
      field.Object().Add<Dropdown>([&](Dropdown& made) { made.SetParts(nullptr, &list, &row); });
  dropdown.AddOptions({"30", "60", "Unlimited"});
  // The list needs 62 with its gap of 2. At y = 200 it opens below, and at 30 it has to open above
  // the field, whose upper edge is at 50. The next case is at 200 again, but the list stays above
  // because it still fits there. At 470 there is no room above, so it returns below.
  struct {
    float y, lower;
  } cases[] = {{200, 200 - 62}, {30, 50 + 2}, {200, 220 + 2}, {470, 470 - 62}};
  for (auto [y, lower] : cases) {
    field.Object().SetPosition({0, y});
    dropdown.Open();
    EXPECT_EQ(rect.ToScreen().Bounds(rect.LocalRect()).min.y, lower) << y;
    dropdown.Close();
    world.Frame(0);
  }
}

}  // namespace
}  // namespace engine
