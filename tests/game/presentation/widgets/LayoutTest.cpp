/*
 * Tests how lines, bars, texts and canvases get their sizes and places. The elements come mainly
 * from JSON; a test then changes an input or the screen and reads the position, size or event that
 * results. Bars and circle lines are right as soon as the call returns, while elements that move
 * or follow something need frames of `world` first. The expected numbers follow from sizes in the
 * JSON, so the two must change together.
 */
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "game/presentation/widgets/layout/Bars.h"
#include "game/presentation/widgets/layout/CircleSegmenter.h"
#include "game/presentation/widgets/layout/MovingText.h"
#include "game/presentation/widgets/layout/UIOffScreenCull.h"
#include "game/presentation/widgets/layout/WorldCanvas.h"
#include "tests/game/presentation/widgets/InterfaceTest.h"

namespace game {
namespace {

using engine::Vector2;

// The first line stands at startingRotation, and the angle falls by 360 / segments from line to
// line. With 7 segments the step is 51.429, which gives 90, 38.571, -12.857 and so on. A single
// segment needs no dividing line.
TEST_F(InterfaceTest, LinesDivideACircleEvenly) {
  Write("line", R"({"components": {"RectTransform": {}, "Image": {}}})");
  auto& circle = Build<CircleSegmenter>(R"({"components": {"RectTransform": {},
      "CircleSegmenter": {"rectTransform": ".", "lineTemplate": "line", "startingRotation": 90}}})");
  struct {
    int segments;
    std::vector<float> angles;
  } cases[] = {
      {7, {90, 38.571f, -12.857f, -64.286f, -115.714f, -167.143f, -218.571f}},
      {4, {90, 0, -90, -180}},
      {1, {}},
      {0, {}},
      {2, {90, -90}},
  };
  for (const auto& [segments, angles] : cases) {
    circle.Build(segments);
    std::size_t line = 0;
    for (const engine::SceneObject* child : circle.Object().Children()) {
      // Surplus lines from a case with more segments stay as inactive children, so they must not
      // count.
      if (!child->ActiveSelf()) continue;
      ASSERT_LT(line, angles.size()) << segments;
      // Angles a whole turn apart are the same direction: -218.571 and 141.429 leave a remainder
      // of 0.
      float off = std::remainder(child->Rotation() - angles[line++], 360.0f);
      EXPECT_NEAR(off, 0, 0.001f) << segments;
    }
    EXPECT_EQ(line, angles.size()) << segments;
  }
  // The case with the highest count runs first and makes 7 lines. The later cases reuse them, so
  // no child is added or destroyed.
  EXPECT_EQ(circle.Object().Children().size(), 7u);
}

// A bar of n units is 10 * n + 2 * (n - 1) wide, so 3 units take 34. The value is kept between 0
// and max: 5 of 3 looks like 3 of 3, and -1 like 0. No units give a width of 0, not -2.
TEST_F(InterfaceTest, BarsShowWholeUnits) {
  auto& ranks = Build<ExpandableSlider>(R"({"components": {"RectTransform": {},
      "ExpandableSlider": {"fill": "Fill", "background": "Back"}}, "children": [
        {"name": "Back", "components": {"Image": {}, "RepeatableImage": {"image": ".", "baseSizeX": 10, "betweenSizeX": 2}}},
        {"name": "Fill", "components": {"Image": {}, "RepeatableImage": {"image": ".", "baseSizeX": 10, "betweenSizeX": 2}}}]})");
  auto width = [&](const char* part) {
    return ranks.Object().Find(part)->Get<engine::RectTransform>()->Width();
  };
  struct {
    int value, max;
    float fill, back;
  } cases[] = {{1, 3, 10, 34}, {5, 3, 34, 34}, {-1, 3, 0, 34}, {0, 0, 0, 0}};
  for (const auto& [value, max, fill, back] : cases) {
    ranks.SetValues(value, max);
    EXPECT_EQ(width("Fill"), fill) << value << " of " << max;
    EXPECT_EQ(width("Back"), back) << value << " of " << max;
  }
}

TEST_F(InterfaceTest, OnlyATextThatIsTooLongMoves) {
  auto& moving = Build<MovingText>(R"({"components": {"RectTransform": {"sizeDelta": [60, 20]},
      "MovingText": {"rectTransform": ".", "label": "Text"}},
      "children": [{"name": "Text", "components": {"Label": {"text": "a"}}}]})");
  auto& label = *moving.Object().GetInChildren<engine::Label>();
  auto place = [&] { return label.Rect().AnchoredPosition().x; };
  // With the clock's scale at 0, the scrolling further down has to run in unscaled time.
  world.clock.SetScale(0);
  world.Run(3);
  EXPECT_EQ(place(), 0);

  moving.SetText("The sword of the ferryman who never came back");
  // The offset at which the text's right edge meets the right edge of the area: a text 160 wide
  // would stop at -100.
  float end = 60 - label.TextSize().x;
  ASSERT_LT(end, -40);
  double seconds = 0;
  // The text moves 20 units a second, so 100 units take 5 seconds; the tolerance leaves room for a
  // wait before the start. The limit of 20 seconds ends the loop if the text never arrives.
  for (; place() > end && seconds < 20; seconds += world.frameLength) world.Frames(1);
  EXPECT_NEAR(seconds, -end / 20, 1.1);
  // The text rests at the end for about a second: it is still there after 0.9 seconds and has left
  // after 1.2.
  world.Run(0.9);
  EXPECT_EQ(place(), end);
  world.Run(0.3);
  EXPECT_GT(place(), end);
  // A text that is too long begins at the left edge, even though short texts are centered.
  EXPECT_FLOAT_EQ(label.Rect().Width(), label.TextSize().x);
  // When the new text fits into its area, it stops scrolling and returns to its place at once.
  moving.SetText("a");
  world.Run(0.1);
  EXPECT_EQ(place(), 0);
}

TEST_F(InterfaceTest, ATextThatMayWrapIsShownWhole) {
  auto& name = Build<MovingText>(R"({"components": {"RectTransform": {"sizeDelta": [60, 40]},
      "MovingText": {"rectTransform": ".", "label": "Text", "wraps": true}},
      "children": [{"name": "Text", "components": {"Label": {"size": 10}}}]})");
  auto& label = *name.Object().GetInChildren<engine::Label>();
  name.SetText("Small health potion");
  world.Run(3);
  EXPECT_EQ(label.Rect().AnchoredPosition().x, 0);
  EXPECT_LE(label.TextSize().x, 60);
  EXPECT_GT(label.LaidOut().LineCount(), 1);
}

// Texts in the world must stay out of the HUD, which covers 190 units of the user interface on the
// left. A unit is 1/360 of the screen's height or, on tablets, 1/640 of its width.
TEST_F(InterfaceTest, WordsInTheWorldKeepClearOfTheHud) {
  auto& pictures = world.Add<engine::RenderSystem>();
  auto& camera = world.Make<engine::Camera>("camera");
  auto& thing = world.scene.Create("thing");
  constexpr float width = 118;
  engine::Template words(engine::MakeTemplate(R"({"position": [0, 66], "components": {
      "RectTransform": {"sizeDelta": [118, 132]}, "HudSafeArea": {"left": 190}}})"));
  const engine::SceneObject& board = words.Create(&thing);
  for (const Vector2 screen : {Vector2{1280, 720}, {2400, 1080}, {1024, 768}}) {
    SCOPED_TRACE(screen.x);
    pictures.SetScreenSize(screen);
    // Shows at least 320 by 180 world units. At 1024x768 the aspect is 1.333, so 160 / 1.333 = 120
    // wins over 90.
    camera.halfHeight = std::max(90.0f, 160 / camera.Aspect());
    // The board is 118 wide. Centered on a thing 30 units from the view's left edge, it would
    // begin 29 units outside the view, so HudSafeArea has to move it.
    thing.SetPosition({camera.View().min.x + 30, 0});
    world.Frames(2);
    const float left = camera.WorldToScreen(board.Position() - Vector2{width / 2, 0}).x;
    // The left edge is expected at 380, 570 and 304 pixels, from 190 units of 2, 3 and 1.6 pixels.
    EXPECT_NEAR(left, 190 * std::min(screen.x / 640, screen.y / 360), 1);
  }
}

// The viewport spans 100 to 200 on both axes, and the row is placed by its lower left corner. At y
// = 190 the row covers 190 to 220 and overlaps the viewport; at 200 it covers 200 to 230. Before
// Initialize names a viewport, no event is raised.
TEST_F(InterfaceTest, ElementsRaiseEventsWhenTheyLeaveTheViewport) {
  auto& viewport = MakeRect({{100, 100}, {200, 200}});
  auto& cull = Build<UIOffScreenCull>(R"({"components": {
      "RectTransform": {"pinnedTo": "LowerLeft", "sizeDelta": [60, 30]},
      "UIOffScreenCull": {"ownRect": "."}}})");
  auto& row = *cull.Object().Get<engine::RectTransform>();
  Log log;
  cull.onNormal.Add(&log, &Log::On);
  cull.onCulled.Add(&log, &Log::Off);
  row.SetAnchoredPosition({120, 500});
  world.Frames(2);
  EXPECT_EQ(log.Take(), "");
  cull.Initialize(&viewport);
  world.Frames(2);
  EXPECT_EQ(log.Take(), "off ");
  row.SetAnchoredPosition({120, 190});
  world.Frames(2);
  EXPECT_EQ(log.Take(), "on ");
  // A row that only touches the edge of the viewport isn't visible.
  row.SetAnchoredPosition({120, 200});
  world.Frames(2);
  EXPECT_EQ(log.Take(), "off ");
}

// The canvas scales by the smaller of width / 640 and height / 360, so it never has fewer than 640
// by 360 units. At 1600x720 that is min(2.5, 2) = 2, which gives 800 by 360.
TEST_F(InterfaceTest, ACanvasShowsAllThatItIsMadeForOnEveryScreen) {
  engine::Template root = engine::MakeTemplate(
      R"({"components": {"RectTransform": {}, "Canvas": {}, "CanvasScaler": {}, "UIAdjuster": {}}})");
  auto& rect = *root.Create().Get<engine::RectTransform>();
  // Changes the size of the screen several times, as a player does by resizing the window.
  for (auto [screen, units] : {std::pair{Vector2{1600, 720}, Vector2{800, 360}},
                               {Vector2{1024, 768}, Vector2{640, 480}},
                               {Vector2{1920, 1080}, Vector2{640, 360}},
                               {Vector2{1280, 800}, Vector2{640, 400}}}) {
    canvases.SetScreenSize(screen);
    world.Frames(1);
    EXPECT_EQ(rect.Size(), units) << screen.x;
  }
}

TEST_F(InterfaceTest, AWorldCanvasFollowsPointsWhileItHasAny) {
  auto& over = world.Make<WorldCanvas>("bars");
  engine::SceneObject& bar = world.scene.Create("bar");
  engine::SceneObject& fighter = world.scene.Create("fighter");
  fighter.SetPosition({30, 40});
  over.AddChild(bar, fighter);
  EXPECT_EQ(bar.Parent(), &over.Object());
  EXPECT_EQ(bar.Position(), (Vector2{30, 40}));
  fighter.SetPosition({50, 0});
  world.Frames(1);
  EXPECT_EQ(bar.Position(), (Vector2{50, 0}));
  // Without points the canvas turns its object off, so the next AddChild must turn it on again.
  over.RemoveChild(bar);
  EXPECT_FALSE(over.Object().ActiveSelf());
  over.AddChild(bar, fighter);
  EXPECT_TRUE(over.Object().ActiveSelf());
}

}  // namespace
}  // namespace game
