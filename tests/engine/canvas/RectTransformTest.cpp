/*
 * Builds small trees of canvas elements, changes one thing at a time, and reads back either the
 * rectangles or the triangles that canvases.Paint() returns. The fixtures build on one another:
 * CanvasTest supplies the world and the canvas, PaintingTest adds the box around what was painted,
 * and ImageTest adds a sprite and the painted area. Positions are in screen pixels, with y growing
 * upwards. Sizes and painted output are checked right after a change, whereas the SizeChanged
 * event and the effect of Destroy are checked after a world.Frame().
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"
#include "engine/graphics/Texture.h"
#include "tests/engine/canvas/CanvasTest.h"

namespace engine {
namespace {

using RectTransformTest = CanvasTest;

TEST_F(RectTransformTest, SizesAndPositionsAreUpToDateWhenRead) {
  RectTransform& window = MakeRect({{100, 100}, {300, 200}});
  SceneObject& object = world.scene.Create("bar", &window.Object());
  auto& bar = object.Add<RectTransform>();
  bar.Stretch({.left = 10, .right = 20, .top = 15, .bottom = 5});
  // The window measures 200 × 100, which leaves 200 - 10 - 20 = 170 and 100 - 15 - 5 = 80. The
  // bar's lower left corner is at {110, 105}, and its position is its centre, half a size further
  // on.
  EXPECT_EQ(bar.Size(), Vector2(170, 80));
  EXPECT_EQ(object.Position(), Vector2(110 + 85, 105 + 40));

  window.SetSize({400, 300});
  EXPECT_EQ(bar.Size(), Vector2(370, 280));
  EXPECT_EQ(object.Position(), Vector2(110 + 185, 105 + 140));
  bar.SetSize({100, 50});  // SetSize sets the absolute size, whatever the anchors are
  EXPECT_EQ(bar.Size(), Vector2(100, 50));
  // The anchors still span the window of 400 × 300, so the delta is 100 - 400 and 50 - 300.
  EXPECT_EQ(bar.SizeDelta(), Vector2(-300, -250));

  // The position in screen pixels and the anchored position describe the same point: setting one of
  // them changes the other.
  bar.SetAnchors({1, 1}, {1, 1});
  bar.SetSize({100, 50});
  bar.SetPivot({0, 1});
  object.SetPosition({480, 390});
  // Both anchors lie in the window's upper right corner, {100 + 400, 100 + 300}, so {480, 390} is
  // 20 to the left of it and 10 below.
  EXPECT_EQ(bar.AnchoredPosition(), Vector2(-20, -10));
  // The right edge moves from 500 to 600 and takes the bar along, which keeps its distance of 20.
  window.SetWidth(500);
  EXPECT_EQ(object.Position(), Vector2(580, 390));
  bar.PinTo(Alignment::LowerCenter);
  bar.SetAnchoredPosition({0, 7});
  // The anchor is now the middle of the lower edge: 100 + 500 / 2 = 350, and 100 + 7.
  EXPECT_EQ(object.Position(), Vector2(350, 107));

  // An element with a scale of 0 can't be hit, and causes no crash.
  window.Object().SetLocalScale({0, 0});
  // A parent scale of 0 squeezes everything into one point, so there is no inverse that leads from
  // the screen back to local coordinates.
  object.SetPosition({1, 2});
  object.Add<Image>();
  EXPECT_EQ(canvases.Hit(object.Position()), nullptr);
}

// The parent is far away, mirrored and doubled. If any of that reached the nested canvas, the
// bounds would differ from the rectangle passed to MakeRect.
TEST_F(RectTransformTest, AScreenCanvasIgnoresThePositionOfItsParent) {
  SceneObject& thing = world.scene.Create("signpost");
  thing.SetPosition({7000, 80});
  thing.SetLocalScale({-2, 2});
  SceneObject& words = world.scene.Create("words", &thing);
  words.Add<Canvas>();
  auto& rect = MakeRect({{10, 20}, {110, 50}}, &words);
  EXPECT_EQ(rect.ToScreen().Bounds(rect.LocalRect()), Rect({10, 20}, {110, 50}));
}

TEST_F(RectTransformTest, TheScalerKeepsTheReferenceSize) {
  auto& scaler = canvas.Object().Add<CanvasScaler>();
  auto& rect = *canvas.Object().Get<RectTransform>();
  // A match of 1 keeps the height at 360 units: 1080 pixels are 3 per unit, and 2400 / 3 = 800. A
  // match of 0 keeps the width at 640 units, so a screen of 3:2 gets a height of 640 / 1.5.
  struct {
    Vector2 screen;
    float match;
    Vector2 units;
  } cases[] = {{{1280, 720}, 1, {640, 360}},
               {{2400, 1080}, 1, {800, 360}},
               {{900, 600}, 0, {640, 640 / 1.5f}}};
  for (const auto& [screen, match, units] : cases) {
    canvases.SetScreenSize(screen);
    scaler.SetMatchWidthOrHeight(match);
    EXPECT_NEAR(Distance(rect.Size(), units), 0, 0.01f) << screen.x;
    // Whatever the number of units, the canvas still has to cover the screen exactly, from {0, 0}
    // to its far corner.
    Rect covered = rect.ToScreen().Bounds(rect.LocalRect());
    EXPECT_NEAR(Distance(covered.min, {}), 0, 0.01f);
    EXPECT_NEAR(Distance(covered.max, screen), 0, 0.01f);
  }
}

TEST_F(RectTransformTest, SizeChangedIsRaisedOncePerChange) {
  struct Listener : Component {
    int told = 0;
    void Awake() override { Object().Get<RectTransform>()->SizeChanged.Add(this, &Listener::Fit); }
    void Fit() {
      ++told;
      Object().Get<RectTransform>()->SetSize({50, 50});
    }
  };
  RectTransform& window = MakeRect({{0, 0}, {100, 100}});
  RectTransform& inner = MakeRect({{0, 0}, {0, 0}}, &window.Object());
  inner.Stretch();
  // This frame lets the size changes of the setup pass before the listener exists, so that told
  // starts from a quiet state.
  world.Frame(0);
  auto& listener = inner.Object().Add<Listener>();
  window.SetAnchoredPosition({10, 0});
  world.Frame(0);
  EXPECT_EQ(listener.told, 0);
  // Moving the window left the inner size alone. This change does reach the stretched inner
  // rectangle, but the event waits for the next frame.
  window.SetSize({200, 100});
  EXPECT_EQ(listener.told, 0);
  world.Frame(0);
  EXPECT_EQ(inner.Size(), Vector2(50, 50));
  // The listener is called twice: once for the window's new size, and once for the size that the
  // listener itself sets.
  EXPECT_EQ(listener.told, 2);
}

// Painted() returns the box around all painted vertices, or an empty Rect if nothing was painted.
struct PaintingTest : CanvasTest {
  Rect Painted() {
    const DrawList& list = canvases.Paint();
    if (list.Vertices().empty()) return {};
    // The box starts as a point that was itself painted. Starting from a default Rect could
    // stretch it to a corner where nothing is.
    Rect all{list.Vertices()[0].position, list.Vertices()[0].position};
    for (const Vertex& vertex : list.Vertices()) all = all.Including(vertex.position);
    return all;
  }
};

TEST_F(PaintingTest, GroupsFadeTheirChildren) {
  RectTransform& outer = MakeRect({{0, 0}, {100, 100}});
  auto& image = Make<Image>({{0, 0}, {10, 10}}, &outer.Object());
  auto& window = outer.Object().Add<CanvasGroup>();
  auto& inner = image.Object().Add<CanvasGroup>();
  window.SetAlpha(0.5f);
  inner.SetAlpha(0.5f);
  // The opacities multiply: 0.5 × 0.5 × 255 = 63.75, rounded to 64.
  EXPECT_EQ(canvases.Paint().Vertices()[0].color[3], 64);
  // The opacity of the parents also applies to an image that is on a canvas of its own.
  image.Object().Add<Canvas>();
  EXPECT_EQ(canvases.Paint().Vertices()[0].color[3], 64);
  // Values above 1 are clamped to 1, which leaves the inner group's 0.5: 127.5, rounded to 128.
  // NaN, below, counts as 0.
  window.SetAlpha(7);
  EXPECT_EQ(window.Alpha(), 1);
  EXPECT_EQ(canvases.Paint().Vertices()[0].color[3], 128);
  window.SetAlpha(std::nanf(""));
  EXPECT_EQ(window.Alpha(), 0);
  EXPECT_TRUE(canvases.Paint().Vertices().empty());
  // Elements with an opacity of 0 can still be hit.
  EXPECT_EQ(canvases.Hit({5, 5}), &image.Object());
}

TEST_F(PaintingTest, ChangesBelowAnObjectWithoutARectangleArePainted) {
  SceneObject& folder = world.scene.Create("folder", &canvas.Object());
  auto& group = folder.Add<CanvasGroup>();
  auto& image = Make<Image>({{0, 0}, {10, 10}}, &folder);
  // Painting once before the change matters: the next Paint must not return this result again.
  EXPECT_EQ(canvases.Paint().Vertices()[0].color[3], 255);
  group.SetAlpha(0.5f);
  EXPECT_EQ(canvases.Paint().Vertices()[0].color[3], 128);
  auto& own = image.Object().Add<Canvas>();
  // Four vertices are one quad. The image is painted once, not by both canvases, and it stays
  // visible when its own canvas is disabled.
  EXPECT_EQ(canvases.Paint().Vertices().size(), 4u);
  own.SetEnabled(false);
  EXPECT_EQ(canvases.Paint().Vertices().size(), 4u);
}

TEST_F(PaintingTest, EveryKindOfChangeIsPainted) {
  RectTransform& window = MakeRect({{0, 0}, {100, 100}});
  auto& image = Make<Image>({{0, 0}, {10, 10}}, &window.Object());
  auto& other = Make<Image>({{0, 0}, {20, 20}}, &window.Object());
  other.SetColor({1, 0, 0});
  // The lambda returns a copy of the vertex. A white image has green 255 and the red one 0, so the
  // green channel tells which of the two is painted first.
  auto first = [this] { return canvases.Paint().Vertices()[0]; };
  EXPECT_EQ(Painted(), Rect({0, 0}, {20, 20}));
  EXPECT_EQ(first().color[1], 255);
  image.Object().SetAsLastSibling();
  EXPECT_EQ(first().color[1], 0);
  other.Object().SetActive(false);
  EXPECT_EQ(Painted(), Rect({0, 0}, {10, 10}));
  window.Object().SetPosition({5, 5});
  EXPECT_EQ(Painted(), Rect({5, 5}, {15, 15}));
  window.Object().SetLocalScale({2, 2});
  // The 10 × 10 image grows to 20 × 20 from the window's position {5, 5}.
  EXPECT_EQ(Painted(), Rect({5, 5}, {25, 25}));
  image.SetEnabled(false);
  EXPECT_EQ(Painted(), Rect());
  // The image is switched on again so that the empty result below comes from Destroy alone.
  image.SetEnabled(true);
  window.Object().Destroy();
  world.Frame(0);
  EXPECT_EQ(Painted(), Rect());
}

TEST_F(PaintingTest, CanvasesLieInTheirOrder) {
  // Lists the red channel of each quad in painting order. Every element here is one quad with a
  // red value of its own, so the digits identify the elements.
  auto order = [this] {
    std::string reds;
    const DrawList& list = canvases.Paint();
    for (std::size_t i = 0; i < list.Vertices().size(); i += 4) {
      reds += std::to_string(list.Vertices()[i].color[0]) + " ";
    }
    return reds;
  };
  auto& mask = Make<Mask>({{0, 0}, {10, 10}});
  auto& tile = Make<Image>({{50, 0}, {60, 10}}, &mask.Object());
  tile.SetColor(Color::Hex(0x010000));
  Make<Image>({{50, 0}, {60, 10}}).SetColor(Color::Hex(0x020000));
  auto& bars = world.Make<Canvas>("bars");
  bars.SetMode(CanvasMode::World);
  bars.SetSortingOrder(100);
  bars.Object().Add<Image>().SetColor(Color::Hex(0x030000));
  // The world canvas comes first in spite of its sorting order of 100. The tile is listed although
  // it lies outside the mask, since clipping is marked on the batch and doesn't remove vertices.
  EXPECT_EQ(order(), "3 1 2 ");

  // An item that is dragged out of its list gets a canvas of its own above all others.
  auto& dragged = tile.Object().Add<Canvas>();
  dragged.SetSortingOrder(6);
  EXPECT_EQ(order(), "3 2 1 ");
  EXPECT_FALSE(canvases.Paint().Batches().back().clipped);
  EXPECT_EQ(canvases.Hit({55, 5}), &tile.Object());
  dragged.Destroy();
  world.Frame(0);
  EXPECT_EQ(order(), "3 1 2 ");
  // The mask ends at x = 10, so a tile at x = 50 can't be hit once it is back under the mask.
  EXPECT_NE(canvases.Hit({55, 5}), &tile.Object());

  // A canvas in the world is painted, and touched, where the camera shows it.
  canvases.SetWorldView(Transform2D::From({500, 250}, 0, {4, 4}));
  auto& rect = *bars.Object().Get<RectTransform>();
  rect.SetSize({20, 10});
  bars.Object().SetPosition({-100, 10});
  // The view scales by 4 around {500, 250}, which puts the centre at {500 - 400, 250 + 40}. Half
  // the size, {10, 5}, is {40, 20} pixels, so the lower left corner is {60, 270}.
  EXPECT_EQ(canvases.Paint().Vertices()[0].position, Vector2(500 - 440, 250 + 20));
  EXPECT_EQ(canvases.Hit({101, 290}), &bars.Object());
  EXPECT_EQ(rect.ScreenToLocal({104, 290}), Vector2(1, 0));
}

struct ImageTest : PaintingTest {
  Texture texture{100, 100};
  Sprite sprite;
  Image& image = Make<Image>({{0, 0}, {50, 30}});

  ImageTest() {
    sprite.texture = &texture;
    sprite.pixels = {{20, 40}, {60, 80}};  // 10 × 10 canvas units
    // At 4 pixels per canvas unit, these borders are 2 units wide at the sides and 1 unit high.
    sprite.border = {8, 4, 8, 4};
    image.SetSprite(&sprite);
  }
  // The sum of the areas of all triangles, in square pixels.
  float Area() {
    const DrawList& list = canvases.Paint();
    float area = 0;
    for (std::size_t i = 0; i < list.Indices().size(); i += 3) {
      Vector2 a = list.Vertices()[list.Indices()[i]].position;
      Vector2 b = list.Vertices()[list.Indices()[i + 1]].position;
      Vector2 c = list.Vertices()[list.Indices()[i + 2]].position;
      // The absolute value keeps triangles of opposite winding from cancelling out.
      area += std::abs(Cross(b - a, c - a)) / 2;
    }
    return area;
  }
};

TEST_F(ImageTest, KindsShowTheRightPartsOfTheSprite) {
  auto corner = [this](std::size_t i) { return canvases.Paint().Vertices()[i]; };
  // Pixel rows count from the top of the texture, so the image's lower left corner shows pixel
  // {20, 80} of 100.
  EXPECT_EQ(corner(0).uv, Vector2(0.2f, 0.8f));
  EXPECT_EQ(corner(2).uv, Vector2(0.6f, 0.4f));

  image.SetKind(ImageKind::Sliced);
  // Nine patches of four vertices. Vertex 2 is the inner corner of the lower left patch, at pixel
  // {20 + 8, 80 - 4}.
  EXPECT_EQ(canvases.Paint().Vertices().size(), 36u);
  EXPECT_EQ(corner(2).position, Vector2(2, 1));
  EXPECT_NEAR(corner(2).uv.x, 0.28f, 1e-5f);
  EXPECT_NEAR(corner(2).uv.y, 0.76f, 1e-5f);
  image.Rect().SetSize({2, 30});  // too narrow for both borders
  // The side borders need 2 + 2 units but have 2, so each shrinks to 1.
  EXPECT_EQ(corner(2).position, Vector2(1, 1));
  image.Rect().SetSize({25, 10});

  image.SetKind(ImageKind::Tiled);
  // A width of 25 takes tiles of 10, 10 and 5. The last one shows half of the sprite and ends at u
  // = 0.2 + 0.4 / 2.
  EXPECT_EQ(canvases.Paint().Vertices().size(), 12u);
  EXPECT_EQ(corner(10).position, Vector2(25, 10));
  EXPECT_NEAR(corner(10).uv.x, 0.4f, 1e-5f);
}

TEST_F(ImageTest, FillsByItsAmount) {
  image.SetKind(ImageKind::Filled);
  for (FillMethod method : {FillMethod::Horizontal, FillMethod::Vertical, FillMethod::Radial}) {
    for (bool reversed : {false, true}) {
      image.SetFillMethod(method);
      image.SetFillReversed(reversed);
      for (float amount : {0.0f, 0.25f, 0.5f, 0.75f, 1.0f}) {
        image.SetFillAmount(amount);
        EXPECT_NEAR(Area(), 1500 * amount, 0.1f) << int(method) << reversed << amount;
      }
    }
  }
  // The loop has left the method at Radial. A quarter turn fills the upper right quarter, whose
  // lowest corner is the image's centre {25, 15}.
  image.SetFillReversed(false);
  image.SetFillAmount(0.25f);  // clockwise from the top
  EXPECT_NEAR(Distance(Painted().min, {25, 15}), 0, 0.001f);
  image.SetFillAmount(std::numeric_limits<float>::infinity());
  EXPECT_EQ(image.FillAmount(), 1);
  image.SetFillAmount(std::nanf(""));
  EXPECT_EQ(image.FillAmount(), 0);
}

TEST_F(PaintingTest, LabelsAreMeasuredAtOnce) {
  auto& label = Make<Label>({{0, 0}, {50, 100}});
  label.Object().SetActive(false);
  label.SetWraps(false);
  label.SetText("<color=#ff0000>Ґрунт</color>");
  // The label is inactive and hasn't been painted, so the size must be computed on request.
  float width = label.TextSize().x;
  EXPECT_GT(width, 20);
  EXPECT_EQ(label.Text(), "<color=#ff0000>Ґрунт</color>");
  label.SetText("Ґрунт Ґрунт");
  // Two words and a space are wider than twice one word. This would fail if the characters of the
  // color tag had been counted in width.
  EXPECT_GT(label.TextSize().x, 2 * width);
  label.SetWraps(true);
  EXPECT_LT(label.TextSize().x, 50);
  label.Object().SetActive(true);
  EXPECT_FALSE(canvases.Paint().Vertices().empty());
}

}  // namespace
}  // namespace engine
