#include <sstream>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Hotkey.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/TapGracePeriod.h"
#include "engine/canvas/WorldButton.h"
#include "engine/device/Window.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace engine {
namespace {

std::string heard;

void Hear(const Component& component, std::string_view kind) {
  if (!heard.empty()) heard += ", ";
  heard += component.Object().name + " " + std::string(kind);
}

struct Down : Component, IPointerDown {
  void OnPointerDown(const PointerEvent&) override { Hear(*this, "down"); }
};
struct Up : Component, IPointerUp {
  void OnPointerUp(const PointerEvent&) override { Hear(*this, "up"); }
};
struct Click : Component, IPointerClick {
  void OnPointerClick(const PointerEvent&) override { Hear(*this, "click"); }
};
struct Drag : Component, IDragBegin, IDrag, IDragEnd {
  void OnDragBegin(const PointerEvent&) override { Hear(*this, "begin"); }
  void OnDrag(const PointerEvent&) override { Hear(*this, "drag"); }
  void OnDragEnd(const PointerEvent&) override { Hear(*this, "end"); }
};
// An element that follows the finger while it is dragged.
struct Tile : Drag {
  void OnDrag(const PointerEvent& event) override {
    Object().SetPosition(event.position - Vector2{5, 5});
  }
};
struct Drop : Component, IDrop {
  void OnDrop(const PointerEvent& event) override { Hear(*this, "gets " + event.dragged->name); }
};
// Deactivates each element that is dropped on it.
struct Taker : Component, IDrop {
  void OnDrop(const PointerEvent& event) override {
    Hear(*this, "takes");
    event.dragged->SetActive(false);
  }
};
struct Wheel : Component, IWheel {
  void OnWheel(const PointerEvent& event) override {
    Hear(*this, event.wheel > 0 ? "wheel up" : "wheel down");
  }
};
struct Closer : Component, IPointerClick {
  void OnPointerClick(const PointerEvent&) override { Object().SetActive(false); }
};
struct PickUp : Click, IWorldButton {
  SceneObject* WorldTarget() const override { return nullptr; }
};
// A button that stands for one thing in the world after another. "passages" lists these things, and
// null stands for a pickup. Each click uses the current thing, and then the button stands for the
// next one.
struct Travel : Component, IPointerClick, IWorldButton {
  std::vector<SceneObject*> passages;
  std::size_t journeys = 0;
  void OnPointerClick(const PointerEvent&) override { ++journeys; }
  SceneObject* WorldTarget() const override { return passages[journeys % passages.size()]; }
};
struct NoInput : CanvasGroup {
  NoInput() { SetTakesInput(false); }
};

template <class T>
void AddTo(SceneObject& object) {
  object.Add<T>();
}
const std::map<std::string, void (*)(SceneObject&)> components = {
    {"Down", AddTo<Down>},   {"Up", AddTo<Up>},           {"Click", AddTo<Click>},
    {"Drag", AddTo<Drag>},   {"Tile", AddTo<Tile>},       {"Drop", AddTo<Drop>},
    {"Taker", AddTo<Taker>}, {"Wheel", AddTo<Wheel>},     {"Closer", AddTo<Closer>},
    {"Mask", AddTo<Mask>},   {"NoInput", AddTo<NoInput>}, {"PickUp", AddTo<PickUp>}};

struct Element {
  const char* path;
  Rect rect;  // in screen pixels
  const char* components;
};

struct Case {
  const char* rule;
  std::vector<Element> elements;
  // The simulated input, separated by semicolons:
  // - press, move, release and lose, each with FINGER X Y; "lose" means that the system takes the
  //   finger away
  // - wheel, with LINES X Y
  // - hide, show and disable, each with the NAME of an element
  const char* steps;
  const char* heard;
};

constexpr Rect all{{0, 0}, {1000, 500}};
constexpr Rect left{{0, 0}, {100, 100}};
constexpr Rect right{{200, 0}, {300, 100}};

const Case cases[] = {
    {"every finger has a state of its own",
     {{"stick", left, "Down Up Drag"}, {"jump", right, "Down Up"}},
     "press 1 50 50; press 2 250 50; move 1 80 50; release 2 250 50; release 1 80 50",
     "stick down, jump down, stick begin, stick drag, jump up, stick up, stick end"},
    {"an event goes to the topmost element, or to its nearest parent that handles it",
     {{"below", all, "Click"}, {"window", all, "Click"}, {"window/icon", left, ""}},
     "press 1 50 50; release 1 50 50",
     "window click"},
    {"an element can't be hit outside of its mask",
     {{"below", all, "Click"}, {"mask", right, "Mask"}, {"mask/button", all, "Click"}},
     "press 1 50 50; release 1 50 50; press 1 250 50; release 1 250 50",
     "below click, button click"},
    {"an element can't be hit in a group that takes no input",
     {{"below", all, "Click"}, {"group", all, "NoInput"}, {"group/button", all, "Click"}},
     "press 1 50 50; release 1 50 50",
     "below click"},
    {"all components get the event, even if the first deactivates their object",
     {{"button", all, "Closer Click Click"}},
     "press 1 50 50; release 1 50 50",
     "button click, button click"},
    {"the wheel goes to the nearest parent that handles it",
     {{"list", all, "Wheel"}, {"list/row", left, "Click"}},
     "wheel 1 50 50; wheel -2 50 50",
     "list wheel up, list wheel down"},
    {"a drag begins after a few pixels",
     {{"stick", all, "Down Drag"}},
     "press 1 50 50; move 1 53 50; move 1 57 50; release 1 57 50",
     "stick down, stick begin, stick drag, stick end"},
    {"up goes to the object that took the press, wherever the finger is",
     {{"around", all, "Down Up"}, {"around/button", left, "Up"}, {"other", right, "Up Click"}},
     "press 1 50 50; move 1 250 50; release 1 250 50",
     "button up"},
    {"a press on the empty part of a list doesn't click the element around it",
     {{"closer", all, "Click"}, {"closer/list", left, "Down"}},
     "press 1 50 50; release 1 50 50; press 1 250 50; release 1 250 50",
     "list down, closer click"},
    {"an element that only handles clicks works inside one that handles presses",
     {{"list", all, "Down Up"}, {"list/tick", left, "Click"}},
     "press 1 50 50; release 1 50 50",
     "list down, list up, tick click"},
    {"no click when the finger has left the element",
     {{"button", left, "Down Up Click"}, {"other", right, "Click"}},
     "press 1 50 50; release 1 250 50",
     "button down, button up"},
    {"a tap clicks the object even if the finger rolls a little over its edge",
     {{"minus", left, "Click"}, {"plus", {{100, 0}, {200, 100}}, "Click"}},
     "press 1 97 50; release 1 105 50; press 1 103 50; release 1 95 50",
     "minus click, plus click"},
    {"dragging another object ends the press without a click",
     {{"list", all, "Drag"}, {"list/button", left, "Down Up Click"}},
     "press 1 50 50; move 1 50 70; release 1 50 70",
     "button down, button up, list begin, list drag, list end"},
    {"a finger that slips a little still clicks an element in a list",
     {{"list", all, "Drag"}, {"list/button", left, "Down Up Click"}},
     "press 1 50 50; move 1 50 59; release 1 50 59; press 1 50 50; move 1 50 61; release 1 50 61",
     "button down, button up, button click, button down, button up, list begin, list drag, list "
     "end"},
    {"an object that was dragged itself still gets the click, before the drag ends",
     {{"preview", left, "Down Up Click Drag"}},
     "press 1 50 50; move 1 61 50; release 1 61 50",
     "preview down, preview begin, preview drag, preview up, preview click, preview end"},
    {"up, drop and end come in this order",
     {{"slot", right, "Drop"}, {"tile", left, "Down Up Tile"}},
     "press 1 50 50; move 1 250 50; release 1 250 50",
     "tile down, tile begin, tile up, slot gets tile, tile end"},
    {"the dragged tile and its children don't hide the slot below them",
     {{"from", left, "Drop"},
      {"to", right, "Drop"},
      {"tile", left, "Click Tile"},
      {"tile/mark", left, "Drop"}},
     "press 1 50 50; move 1 250 50; release 1 250 50",
     "tile begin, to gets tile, tile end"},
    {"the dragged tile still gets the click after a short drag",
     {{"from", left, "Drop"}, {"from/tile", left, "Click Tile"}},
     "press 1 50 50; move 1 61 50; release 1 61 50",
     "tile begin, tile click, tile end"},
    {"a tile isn't dragged by a finger that only slips a little",
     {{"slot", left, "Drop"},
      {"slot/tile", left, "Click Tile"},
      {"other", {{100, 0}, {200, 100}}, "Drop"}},
     "press 1 97 50; move 1 106 50; release 1 106 50",
     "tile click"},
    {"an object that the drop deactivates gets no end",
     {{"slot", right, "Taker"}, {"tile", left, "Tile"}},
     "press 1 50 50; move 1 250 50; release 1 250 50",
     "tile begin, slot takes"},
    {"the nearest parent gets the event instead of a disabled component",
     {{"window", all, "Click"}, {"window/button", left, "Click"}},
     "disable button; press 1 50 50; release 1 50 50",
     "window click"},
    {"a pressed object gets up before it is deactivated, and no click later",
     {{"panel", all, ""}, {"panel/stick", left, "Down Up Click Drag"}},
     "press 1 50 50; hide panel; show panel; move 1 90 50; release 1 50 50",
     "stick down, stick up"},
    {"if a pickup disappears under the finger, the next pickup there is taken",
     {{"ring", left, "PickUp"}, {"apple", left, "PickUp"}},
     "press 1 50 50; hide apple; release 1 50 50",
     "ring click"},
    {"but no other element there is clicked",
     {{"way", left, "Click"}, {"apple", left, "PickUp"}},
     "press 1 50 50; hide apple; release 1 50 50",
     ""},
    {"a finger that the system takes away clicks and drops nothing",
     {{"slot", all, "Drop"}, {"tile", left, "Down Up Click Tile"}, {"button", right, "Up Click"}},
     "press 1 50 50; move 1 90 50; press 2 250 50; lose 1; lose 2; release 1 90 50",
     "tile down, tile begin, tile up, tile end, button up"},
};

struct PointersTest : CanvasTest {
  std::map<std::string, SceneObject*, std::less<>> objects;

  void Build(const Element& element) {
    std::string path = element.path;
    auto slash = path.rfind('/');
    SceneObject* parent = slash == path.npos ? nullptr : objects.at(path.substr(0, slash));
    SceneObject& object = Make<Image>(element.rect, parent, path.substr(slash + 1)).Object();
    object.SetPosition(element.rect.min);
    objects[path] = objects[object.name] = &object;
    std::istringstream kinds(element.components);
    for (std::string kind; kinds >> kind;) components.at(kind)(object);
  }

  // Presses and releases the key. If the key is Key{}, taps the position instead.
  void Press(Vector2 at, Key key) {
    if (key == Key{}) return Tap(at);
    Hold(key);
    Hold(key, false);
  }

  void Step(const std::string& step) {
    std::istringstream words(step);
    std::string verb, what;
    Vector2 at;
    words >> verb >> what >> at.x >> at.y;
    if (verb == "press") Do(InputEvent::Kind::FingerDown, at, std::stoi(what));
    if (verb == "move") Do(InputEvent::Kind::FingerMove, at, std::stoi(what));
    if (verb == "release") Do(InputEvent::Kind::FingerUp, at, std::stoi(what));
    if (verb == "lose") Do(InputEvent::Kind::FingerLost, at, std::stoi(what));
    if (verb == "wheel") Turn(at, std::stof(what));
    if (verb == "hide" || verb == "show") objects.at(what)->SetActive(verb == "show");
    if (verb == "disable") objects.at(what)->Get<Click>()->SetEnabled(false);
  }
};

TEST_F(PointersTest, RulesOfRouting) {
  for (const Case& each : cases) {
    SCOPED_TRACE(each.rule);
    heard.clear();
    objects.clear();
    for (const Element& element : each.elements) Build(element);
    std::istringstream steps(each.steps);
    for (std::string step; std::getline(steps, step, ';');) Step(step);
    EXPECT_EQ(heard, each.heard);
    for (SceneObject* child : canvas.Object().Children()) child->Destroy();
    world.Run(1);
  }
}

// Touches in the transparent corners of a round button, for example, should go through to the
// element behind the button. Sliced and tiled images show parts of the sprite in other places than
// simple images, so all three kinds are tested.
TEST_F(PointersTest, ImagesMayLetFingersThroughWhereTheyAreClear) {
  world.Add<Window>(Window::Options{.width = 8, .height = 8, .hidden = true});
  // An opaque border of two pixels round a square whose left half is nearly transparent and whose
  // right half is opaque.
  constexpr int side = 8;
  Texture texture(side, side);
  std::vector<std::uint8_t> pixels;
  for (int i = 0; i < side * side; ++i) {
    int x = i % side, y = i / side;
    bool border = std::min({x, y, side - 1 - x, side - 1 - y}) < 2;
    pixels.insert(pixels.end(), 4, border || x >= side / 2 ? 255 : 20);
  }
  texture.Write(pixels);
  Sprite sprite;
  sprite.texture = &texture;
  sprite.pixels = {{0, 0}, {side, side}};
  sprite.pixelsPerUnit = 1;
  sprite.border = {2, 2, 2, 2};
  auto& image = Make<Image>({{100, 100}, {180, 180}});
  image.SetSprite(&sprite);

  struct {
    ImageKind kind;
    float threshold;
    Vector2 at;
    bool hits;
  } cases[] = {
      {ImageKind::Simple, 0, {130, 140}, true},       {ImageKind::Simple, 0.1f, {130, 140}, false},
      {ImageKind::Simple, 0.05f, {130, 140}, true},   {ImageKind::Simple, 0.1f, {150, 140}, true},
      {ImageKind::Simple, 0.1f, {115, 140}, true},    {ImageKind::Sliced, 0.1f, {115, 140}, false},
      {ImageKind::Sliced, 0.1f, {101, 140}, true},    {ImageKind::Sliced, 0.1f, {150, 140}, true},
      {ImageKind::Tiled, 0.1f, {167, 136.5f}, false}, {ImageKind::Tiled, 0.1f, {169, 136.5f}, true},
  };
  for (const auto& each : cases) {
    image.SetKind(each.kind);
    image.hitThreshold = each.threshold;
    EXPECT_EQ(canvases.Hit(each.at) == &image.Object(), each.hits)
        << NameOf(each.kind) << " " << each.threshold << " " << each.at.x;
  }
}

// An element may appear under the finger between two quick taps, such as the answer button of a
// question that has just opened. The second tap must not press it: the player can't have seen it
// yet.
TEST_F(PointersTest, AQuickSecondTapIgnoresWhatHasJustAppeared) {
  struct {
    const char* rule;
    double after;  // seconds from the moment when the question appears to the next tap
    Vector2 at;
    const char* heard;
  } cases[] = {
      {"a quick tap doesn't answer the question", 0.1, {50, 50}, "town click"},
      {"nor does one that slips a little", 0.1, {62, 60}, "town click"},
      {"after a moment the player has seen the question", 0.3, {50, 50}, "town click, yes click"},
      {"a tap on another spot counts at once", 0, {90, 90}, "town click, yes click"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.rule);
    heard.clear();
    Build({"town", left, "Click"});
    Build({"yes", left, "Click"});
    objects["yes"]->SetActive(false);
    for (int i = 0; i < 5; ++i) Tap({50, 50});
    EXPECT_EQ(heard, "town click, town click, town click, town click, town click");
    heard = "town click";
    objects["yes"]->SetActive(true);
    world.Run(each.after);
    EXPECT_EQ(pointers.IsTooSoon(each.at), each.heard == heard);
    Tap(each.at);
    EXPECT_EQ(heard, each.heard);
    for (SceneObject* child : canvas.Object().Children()) child->Destroy();
    world.Run(1);
  }
}

// A window may close by itself while a finger presses it. A quick second tap must not press what
// lay behind the window: the player can't have seen that yet.
TEST_F(PointersTest, AQuickSecondTapIgnoresWhatLayBehindAWindow) {
  struct {
    const char* rule;
    // "held" is the time from the closing of the window to the release of the finger, "after" the
    // time from there to the next tap. Both are in seconds.
    double held, after;
    Vector2 at;
    const char* heard;
  } cases[] = {
      {"a quick tap", 0, 0.1, {50, 50}, ""},
      {"a quick tap that slips a little", 0.05, 0.1, {62, 60}, ""},
      {"after a moment the player has seen the button", 0, 0.3, {50, 50}, "town click"},
      {"the same when the finger rests for that moment", 0.3, 0, {50, 50}, "town click"},
      {"a tap on another spot counts at once", 0, 0, {90, 90}, "town click"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.rule);
    for (const char* window : {"Click", "Down"}) {
      heard.clear();
      Build({"town", left, "Click"});
      Build({"window", all, ""});
      Build({"window/yes", left, window});
      CanvasTest::Press({50, 50});
      heard.clear();
      objects["window"]->SetActive(false);
      world.Run(each.held);
      Release({50, 50});
      world.Run(each.after);
      Tap(each.at);
      EXPECT_EQ(heard, each.heard);
      for (SceneObject* child : canvas.Object().Children()) child->Destroy();
      world.Run(1);
    }
  }
}

// Most elements that have just appeared under a finger ignore a quick second press. The stick that
// moves the hero is an exception: its Hotkey has catchesUp. Otherwise the hero would stand still
// until the player lifts the thumb and presses again.
TEST_F(PointersTest, TheStickTakesQuickSecondPresses) {
  for (const bool goesByItself : {false, true}) {
    Build({"stick", left, "Down Up Drag"});
    objects["stick"]->Add<Hotkey>().catchesUp = true;
    Build({"window", all, goesByItself ? "Click" : "Closer"});
    CanvasTest::Press({50, 50});
    if (goesByItself) objects["window"]->SetActive(false);
    Release({50, 50});
    heard.clear();
    CanvasTest::Press({50, 50});
    Move({90, 50});
    EXPECT_EQ(heard, "stick down, stick begin, stick drag") << goesByItself;
    Release({90, 50});
    for (SceneObject* child : canvas.Object().Children()) child->Destroy();
    world.Run(1);
  }
}

// A player often takes several pickups with quick taps. One tap too many must not press the button
// that appears after the last pickup, such as the button of a way out.
TEST_F(PointersTest, QuickTapsOnPickupsPressNothingElse) {
  struct {
    const char* rule;
    double pause;  // seconds between two taps
    int taps;
    const char* heard;
  } cases[] = {
      {"two quick taps", 0.1, 2, "apple click, ring click"},
      {"four taps too many", 0.12, 6, "apple click, ring click"},
      {"many slower taps", 0.35, 8, "apple click, ring click"},
      {"a tap after one that was ignored", 0.5, 4, "apple click, ring click, way click"},
      {"a tap after a longer pause", 0.85, 3, "apple click, ring click, way click"},
  };
  for (const auto& each : cases) {
    SCOPED_TRACE(each.rule);
    heard.clear();
    Build({"way", left, "Click Closer"});
    Build({"ring", left, "PickUp Closer"});
    Build({"apple", left, "PickUp Closer"});
    for (int i = 0; i < each.taps; ++i) {
      Tap({50, 50});
      world.Run(each.pause);
    }
    EXPECT_EQ(heard, each.heard);
    for (SceneObject* child : canvas.Object().Children()) child->Destroy();
    world.Run(1);
  }
}

// The button of a passage offers the way back as soon as the hero has arrived on the other side. A
// player who taps once too often must not send the hero back.
TEST_F(PointersTest, TheWayBackNeedsAPauseAfterTheArrival) {
  struct {
    const char* rule;
    double fade, pause;  // seconds
    int presses;
    std::size_t journeys;
  } cases[] = {
      {"three quick taps", 0.3, 0.1, 3, 1},
      {"three quick taps without a fade", 0, 0.1, 3, 1},
      {"five taps", 0.3, 0.3, 5, 1},
      {"seven taps", 0.3, 0.3, 7, 2},
      {"a tap as soon as the screen is clear", 0.5, 0.6, 2, 1},
      {"a tap after a pause", 0.3, 0.75, 2, 2},
  };
  SceneObject& button = Make<Image>(left).Object();
  auto& travel = button.Add<Travel>();
  travel.passages = {&world.scene.Create("there"), &world.scene.Create("back")};
  auto& keys = button.Add<Hotkey>();
  keys.keys = {{Key::F, {}}};
  keys.isPatient = true;
  SceneObject& curtain = Make<Image>(all).Object();
  for (const auto& each : cases) {
    for (bool byKey : {false, true}) {
      SCOPED_TRACE(std::string(each.rule) + (byKey ? ", by key" : ""));
      travel.journeys = 0;
      double dark = 0;
      for (int i = 0; i < each.presses; ++i) {
        const std::size_t before = travel.journeys;
        Press({50, 50}, byKey ? Key::F : Key{});
        if (travel.journeys > before) dark = each.fade;
        for (double left = each.pause; left > 0; left -= TestWorld::frameLength) {
          curtain.SetActive(dark > 0);
          pointers.SetDark(dark > 0);
          world.Frames(1);
          dark -= TestWorld::frameLength;
        }
      }
      EXPECT_EQ(travel.journeys, each.journeys);
      curtain.SetActive(false);
      pointers.SetDark(false);
      world.Run(3);
    }
  }
}

// The hero runs past several things while the player keeps tapping. The button exists only while a
// thing is near. The first tap on each thing must count.
TEST_F(PointersTest, QuickTapsUseOneThingAfterAnother) {
  SceneObject& button = Make<Image>(left).Object();
  auto& use = button.Add<Travel>();
  for (const char* name : {"bell", "flag", "end"})
    use.passages.push_back(&world.scene.Create(name));
  for (int i = 0; i < 8; ++i) {
    button.SetActive(i % 4 == 0);
    Tap({50, 50});
    world.Run(0.1);
  }
  EXPECT_EQ(use.journeys, 2u);
}

// A player pulls a lever and taps on, to take the pickups that fall out of a trap. These quick taps
// must count. After the last pickup, the button of a way out appears. It must ignore further taps
// until the player has paused.
TEST_F(PointersTest, QuickTapsAfterALeverTakeThePickups) {
  auto& use = Make<Image>(left).Object().Add<Travel>();
  use.passages = {&world.scene.Create("lever"), nullptr, nullptr, &world.scene.Create("way out")};
  for (int i = 0; i < 8; ++i) {
    Tap({50, 50});
    world.Run(0.2);
  }
  EXPECT_EQ(use.journeys, 3u);
}

// The buttons for things in the world change places when another thing appears, such as the loot of
// a boss. If the player is already holding a button then, the press counts for the thing that the
// button showed when the press began.
TEST_F(PointersTest, APressCountsForItsThingEvenIfTheButtonMoves) {
  auto& nest = Make<Image>(left).Object().Add<Travel>();
  nest.passages = {&world.scene.Create("nest")};
  auto& fallen = Make<Image>(right).Object().Add<Travel>();
  fallen.passages = {&world.scene.Create("fallen")};
  auto& above = *nest.Object().Get<RectTransform>();
  auto& below = *fallen.Object().Get<RectTransform>();
  const Vector2 first = above.AnchoredPosition(), second = below.AnchoredPosition();
  for (const bool slips : {false, true}) {
    CanvasTest::Press({50, 50});
    above.SetAnchoredPosition(second);
    below.SetAnchoredPosition(first);
    if (slips) Move({90, 90});
    Release(slips ? Vector2{90, 90} : Vector2{50, 50});
    above.SetAnchoredPosition(first);
    below.SetAnchoredPosition(second);
    world.Run(3);
  }
  EXPECT_EQ(nest.journeys, 1u);
  EXPECT_EQ(fallen.journeys, 0u);
}

// After a pickup, quick taps on a sign are ignored at first, since they may be meant for more
// pickups. A player who still goes on tapping does mean the sign, so after a while a tap is
// accepted.
TEST_F(PointersTest, RepeatedTapsOnTheSameThingAreAcceptedAfterAWhile) {
  SceneObject& button = Make<Image>(left).Object();
  auto& use = button.Add<Travel>();
  use.passages = {nullptr, &world.scene.Create("sign"), &world.scene.Create("way out")};
  auto& keys = button.Add<Hotkey>();
  keys.keys = {{Key::F, {}}};
  keys.isPatient = true;
  for (const double pause : {0.2, 0.25, 0.33}) {
    for (bool byKey : {false, true}) {
      SCOPED_TRACE(std::to_string(pause) + (byKey ? " by key" : ""));
      use.journeys = 0;
      int lost = 0;
      for (double pressed = 0; use.journeys < 2 && pressed < 3; pressed += pause) {
        const std::size_t before = use.journeys;
        Press({50, 50}, byKey ? Key::F : Key{});
        if (use.journeys == before) ++lost;
        world.Run(pause);
      }
      EXPECT_EQ(use.journeys, 2u);
      EXPECT_GE(lost, 3) << "the first taps are ignored";
      EXPECT_LE(lost, std::ceil(1.2 / pause));
      world.Run(3);
    }
  }
}

// A player who starts to talk to an NPC may tap on to skip the first sentences. The window that has
// just opened ignores the first of these quick taps, but accepts the later ones.
TEST_F(PointersTest, RepeatedTapsAreAcceptedInTheWindowThatAThingOpens) {
  auto& use = Make<Image>(left).Object().Add<Travel>();
  use.passages = {&world.scene.Create("somebody")};
  Tap({50, 50});
  heard.clear();
  Build({"talk", all, "Click"});
  for (int i = 0; i < 5; ++i) {
    world.Run(0.15);
    Tap({50, 50});
  }
  EXPECT_EQ(heard, "talk click, talk click, talk click");
}

// The player has taken a pickup and goes on tapping, hoping for more loot. Meanwhile the hero
// reaches a way out, and its button appears. The next tap must not press this button.
TEST_F(PointersTest, QuickTapsAfterAPickupIgnoreWhatAppearsLater) {
  heard.clear();
  Build({"apple", left, "PickUp Closer"});
  for (int i = 0; i < 4; ++i) {
    Tap({50, 50});
    world.Run(0.35);
  }
  Build({"way", left, "Click"});
  Tap({50, 50});
  EXPECT_EQ(heard, "apple click");
  world.Run(0.8);
  Tap({50, 50});
  EXPECT_EQ(heard, "apple click, way click");
}

// A player who runs towards a thing often taps a moment too early, before its button appears. The
// next tap must count at once.
TEST_F(PointersTest, ATapOnNothingDoesntDelayTheNextOne) {
  for (const char* kind : {"PickUp", "Click"}) {
    heard.clear();
    Tap({50, 50});
    Build({"thing", left, kind});
    Tap({50, 50});
    EXPECT_EQ(heard, "thing click");
    objects["thing"]->Destroy();
    world.Run(1);
  }
}

// Loading the images of a window can make a frame very long. The player sees the window only after
// that frame. So the time in which the window ignores taps must begin only then. Tested for a
// window that the player opens and for a window that opens by itself.
TEST_F(PointersTest, ALongFrameIsNoTimeToNoticeAnElement) {
  for (bool comesByItself : {false, true}) {
    SCOPED_TRACE(comesByItself);
    Build({"town", left, "Click"});
    Build({"question", left, ""});
    if (comesByItself) objects["question"]->Add<TapGracePeriod>();
    Build({"question/yes", left, "Click"});
    objects["question"]->SetActive(false);
    if (!comesByItself) Tap({50, 50});
    heard.clear();
    objects["question"]->SetActive(true);
    InputEvent tap;
    tap.position = {50, 50};
    input.Push(tap);
    tap.kind = InputEvent::Kind::FingerUp;
    input.Push(tap);
    world.Frame(0.5);
    world.Run(0.1);
    Tap({50, 50});
    EXPECT_EQ(heard, "");
    world.Run(0.3);
    Tap({50, 50});
    EXPECT_EQ(heard, "yes click");
    for (SceneObject* child : canvas.Object().Children()) child->Destroy();
    world.Run(1);
  }
}

TEST_F(PointersTest, PausesAreNotLongerAtALowFrameRate) {
  constexpr double frame = 0.125;
  heard.clear();
  world.Frames(8, frame);
  Build({"way", left, "Click"});
  Build({"apple", left, "PickUp Closer"});
  for (int i = 0; i < 2; ++i) {
    pointers.Press(1, {50, 50});
    pointers.Release(1, {50, 50});
    world.Frames(7, frame);
  }
  EXPECT_EQ(heard, "apple click, way click");
}

// Some systems number all touches since the device was started, so the number of a finger can be
// large. It must not be taken for the number of a key.
TEST_F(PointersTest, FingersWithLargeNumbersAreNotTakenForKeys) {
  constexpr int finger = 100'000;
  heard.clear();
  Build({"town", left, "Click"});
  Build({"yes", left, "Click"});
  objects["yes"]->SetActive(false);
  for (bool isQuestionOpen : {false, true}) {
    objects["yes"]->SetActive(isQuestionOpen);
    Do(InputEvent::Kind::FingerDown, {50, 50}, finger);
    Do(InputEvent::Kind::FingerUp, {50, 50}, finger);
  }
  EXPECT_EQ(heard, "town click") << "the second tap was too quick to be meant for the question";
}

TEST_F(PointersTest, AQuickSecondTapMayPressANeighbour) {
  heard.clear();
  Build({"jump", left, "Click"});
  Build({"dash", {{100, 0}, {200, 100}}, "Click"});
  Tap({95, 50});
  Tap({105, 50});
  EXPECT_EQ(heard, "jump click, dash click");
}

// A thumb often slips off the button that it holds. The next press of that button must count at
// once.
TEST_F(PointersTest, AButtonCanBePressedAgainRightAfterTheFingerSlipsOff) {
  heard.clear();
  Build({"jump", left, "Down"});
  for (int i = 0; i < 2; ++i) {
    pointers.Press(1, {95, 50});
    pointers.Move(1, {110, 50});
    pointers.Release(1, {110, 50});
  }
  EXPECT_EQ(heard, "jump down, jump down");
}

// A question may open by itself while the player taps something else. With the component
// TapGracePeriod, the question ignores taps in its first moment.
TEST_F(PointersTest, ATapGracePeriodIgnoresTapsInItsFirstMoment) {
  Build({"question", left, "Click"});
  objects["question"]->Add<TapGracePeriod>();
  Build({"question/yes", left, "Click"});
  for (int round = 0; round < 2; ++round) {
    heard.clear();
    Tap({50, 50});
    EXPECT_EQ(heard, "");
    world.Run(0.3);
    Tap({50, 50});
    EXPECT_EQ(heard, "yes click");
    objects["question"]->SetActive(false);
    world.Run(1);
    objects["question"]->SetActive(true);
  }
}

// All keys of one element together act as one finger on that element. They have no effect while
// another element covers that element.
TEST_F(PointersTest, KeysActAsFingersOnVisibleElements) {
  struct Stick : Component, IPointerDown, IPointerUp, IDrag {
    float x = 0;
    void OnPointerDown(const PointerEvent& event) override { OnDrag(event); }
    void OnPointerUp(const PointerEvent&) override { x = 0; }
    void OnDrag(const PointerEvent& event) override {
      x = Object().Get<RectTransform>()->ScreenToLocal(event.position).x - 50;
    }
  };
  auto& stick = Make<Image>(left).Object().Add<Stick>();
  stick.Object().Add<Hotkey>().keys = {{Key::A, {-1, 0}}, {Key::D, {0.5f, 0}}};
  Hold(Key::D);
  EXPECT_EQ(stick.x, 25);
  Hold(Key::A);
  EXPECT_EQ(stick.x, -50);
  Hold(Key::D, false);
  EXPECT_EQ(stick.x, -50);
  Hold(Key::A, false);
  EXPECT_EQ(stick.x, 0);

  heard.clear();
  for (const char* name : {"lower", "upper"}) {
    SceneObject& window = Make<Image>(all, nullptr, name).Object();
    window.Add<Click>();
    window.Add<Hotkey>().keys = {{Key::Escape, {}}};
    window.Add<Closer>();
  }
  Hold(Key::D);
  EXPECT_EQ(stick.x, 0);
  for (int i = 0; i < 2; ++i) {
    Hold(Key::Escape);
    Hold(Key::Escape, false);
  }
  EXPECT_EQ(heard, "upper click, lower click");

  // The player has held the key D since before the windows opened. After the windows have closed,
  // that key presses the stick again only if catchesUp is set.
  world.Frames(1);
  EXPECT_EQ(stick.x, 0);
  stick.Object().Get<Hotkey>()->catchesUp = true;
  world.Frames(1);
  EXPECT_EQ(stick.x, 25);
}

// A player answers several questions with Enter, and presses Enter once too often. That must not
// press the button behind the last question.
TEST_F(PointersTest, APatientElementIgnoresAKeyThatWasJustUsedElsewhere) {
  auto add = [&](const char* name, bool isPatient) -> SceneObject& {
    SceneObject& object = Make<Image>(all, nullptr, name).Object();
    object.Add<Click>();
    auto& press = object.Add<Hotkey>();
    press.keys = {{Key::Enter, {}}};
    press.isPatient = isPatient;
    return object;
  };
  auto press = [&](double after) {
    world.Run(after);
    Hold(Key::Enter);
    Hold(Key::Enter, false);
  };
  heard.clear();
  add("road", true);
  add("question", false).Add<Closer>();
  press(0);
  press(0.8);
  press(0.8);
  EXPECT_EQ(heard, "question click");
  press(1.3);
  press(0.1);
  EXPECT_EQ(heard, "question click, road click, road click");

  // A pickup reacts to the key without a pause. The button that comes after the pickup ignores the
  // key until the player has paused.
  heard.clear();
  SceneObject& apple = add("apple", true);
  apple.Get<Click>()->Destroy();
  apple.Add<PickUp>();
  apple.Add<Closer>();
  press(0.1);
  press(0.1);
  press(0.5);
  EXPECT_EQ(heard, "apple click");
  press(0.85);
  EXPECT_EQ(heard, "apple click, road click");
}

}  // namespace
}  // namespace engine
