#include "engine/App.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/picture/Camera.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/Texture.h"

namespace engine {
namespace {

std::string ColorAt(const Pixels& pixels, int x, int y) {
  auto at = static_cast<std::size_t>((y * pixels.width + x) * 4);
  char text[8];
  std::snprintf(text, sizeof(text), "%02x%02x%02x", pixels.rgba[at], pixels.rgba[at + 1],
                pixels.rgba[at + 2]);
  return text;
}

}  // namespace

// On any machine: without a display, a graphics card or a sound card.
TEST(App, PaintsTheSceneUnderTheInterface) {
  App::Options options;
  options.width = 400;
  options.height = 200;
  options.unseen = true;
  options.folders.data = std::filesystem::path(BUILD_FOLDER) / "test_app";
  App app(options);

  auto& camera = app.world.scene.Create("camera").Add<Camera>();
  camera.halfHeight = 50;  // two pixels a unit
  camera.background = Color::Hex(0x102030);
  camera.Object().SetPosition({1000, 0});
  camera.Object().SetLocalScale({7, 7});

  Texture texture(2, 1, Texture::Filter::Sharp);
  constexpr std::uint8_t redAndGreen[] = {255, 0, 0, 255, 0, 255, 0, 255};
  texture.Write(redAndGreen);
  Sprite sprite;
  sprite.texture = &texture;
  sprite.pixels = {{0, 0}, {2, 1}};
  sprite.pivot = {1, 0};
  sprite.pixelsPerUnit = 0.1f;  // 20 × 10 units
  auto& figure = app.world.scene.Create("figure").Add<SpriteRenderer>();
  figure.SetSprite(&sprite);
  figure.Object().SetPosition({1000, 0});
  figure.Object().SetLocalScale({-1, 1});

  SceneObject& canvas = app.world.scene.Create("canvas");
  canvas.Add<Canvas>();
  auto& image = app.world.scene.Create("image", &canvas).Add<Image>();
  image.SetColor(Color(0, 0, 1));
  image.Rect().SetAnchors({0, 0}, {0, 0});
  image.Rect().SetPivot({0, 0});
  image.Rect().SetAnchoredPosition({0, 0});
  image.Rect().SetSizeDelta({100, 100});

  app.Frame(0.02);
  EXPECT_TRUE(figure.IsVisible());
  Pixels pixels = app.Screenshot();
  ASSERT_EQ(pixels.width, 400);
  EXPECT_EQ(ColorAt(pixels, 390, 10), "102030");
  // It faces left, so green is on the left. Its feet stand in the middle of the screen.
  EXPECT_EQ(ColorAt(pixels, 190, 90), "00ff00");
  EXPECT_EQ(ColorAt(pixels, 210, 90), "ff0000");
  EXPECT_EQ(ColorAt(pixels, 210, 110), "102030");
  EXPECT_EQ(ColorAt(pixels, 10, 190), "0000ff");

  // What lies in the world is touched where the camera sees it, also when nobody looks.
  auto& sign = app.world.scene.Create("sign").Add<Image>();
  sign.Object().Add<Canvas>().SetMode(CanvasMode::World);
  sign.Rect().SetSize({20, 20});
  sign.Object().SetPosition({1040, 0});
  app.Frame(0.02, false);
  EXPECT_EQ(app.world.Get<Canvases>().Hit({280, 100}), &sign.Object());

  figure.Object().SetPosition({0, 0});
  app.Frame(0.02);
  EXPECT_FALSE(figure.IsVisible());
}

}  // namespace engine
