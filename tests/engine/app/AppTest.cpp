#include <SDL.h>

#include "engine/App.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Canvases.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/WorldFilter.h"
#include "engine/graphics/text/FontFile.h"
#include "tests/TempFolder.h"

namespace engine {
namespace {

std::string ColorAt(const Pixels& pixels, int x, int y) {
  auto at = static_cast<std::size_t>((y * pixels.width + x) * 4);
  char text[8];
  std::snprintf(text, sizeof(text), "%02x%02x%02x", pixels.rgba[at], pixels.rgba[at + 1],
                pixels.rgba[at + 2]);
  return text;
}

// Changes the color of the background in the third frame, and ends the program a few frames later.
// Can minimize the window in the first frame.
class Colors : public Component {
 public:
  App* app = nullptr;
  bool isMinimized = false;

 protected:
  void Update() override {
    Object().Get<Camera>()->background = Color(0, 0, frame < 2 ? 0.0f : 1.0f);
    if (frame == 0 && isMinimized) {
      SDL_Event event{};
      event.type = SDL_WINDOWEVENT;
      event.window.event = SDL_WINDOWEVENT_MINIMIZED;
      SDL_PushEvent(&event);
    }
    if (++frame == 5) app->Quit();
  }

 private:
  int frame = 0;
};

class Unpaintable : public SpriteRenderer {
 public:
  Rect WorldBounds() const override { return {{-1, -1}, {1, 1}}; }

 protected:
  void Paint(DrawList&) const override { throw std::runtime_error("a shader doesn't compile"); }
};

App::Options Unseen() {
  App::Options options;
  options.width = 400;
  options.height = 200;
  options.headless = true;
  options.folders.data = std::filesystem::path(BUILD_FOLDER) / "test_app";
  return options;
}

std::filesystem::path FindAnyFont() {
  for (const auto& file : std::filesystem::recursive_directory_iterator("/usr/share/fonts")) {
    if (file.path().extension() == ".ttf") return file.path();
  }
  return {};
}

}  // namespace

// Paints a scene with an interface above it, without a window. This test also works on machines
// without a display, a graphics card or a sound card.
TEST(App, PaintsTheSceneUnderTheInterface) {
  App app(Unseen());

  auto& camera = app.world.scene.Create("camera").Add<Camera>();
  camera.halfHeight = 50;  // 2 pixels per world unit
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
  sprite.pixelsPerUnit = 0.1f;  // 20 × 10 world units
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
  // The figure is mirrored, so its green half is on the left. Its pivot, the middle of its lower
  // edge, lies in the middle of the screen.
  EXPECT_EQ(ColorAt(pixels, 190, 90), "00ff00");
  EXPECT_EQ(ColorAt(pixels, 210, 90), "ff0000");
  EXPECT_EQ(ColorAt(pixels, 210, 110), "102030");
  EXPECT_EQ(ColorAt(pixels, 10, 190), "0000ff");

  // With the shader "Page", a WorldFilter keeps the colors only near its focus, and turns the rest
  // of the scene into a drawing on paper. The filter must not change the interface.
  auto& filter = app.world.scene.Create("filter").Add<WorldFilter>();
  EXPECT_EQ(app.Screenshot().rgba, pixels.rgba) << "an ordinary material changes nothing";
  filter.OwnMaterial().shader = "Page";
  filter.OwnMaterial().colors = {
      {"_Paper", Color(1, 1, 0)}, {"_Ink", Color(0, 0, 0)}, {"_Near", Color(0.5f, 0.5f, 0.5f)}};
  filter.OwnMaterial().floats = {{"_Reach", 0.4f}, {"_Chalk", 0}, {"_Burnt", 0}};
  for (int side : {-1, 1}) {
    SceneObject& hero = app.world.scene.Create("hero");
    hero.SetPosition({1000 + 90.0f * static_cast<float>(side), 0});
    filter.focus = &hero;
    const Pixels page = app.Screenshot();
    EXPECT_EQ(ColorAt(page, 200 + 180 * side, 90).substr(4, 1), "2") << "nearly as blue as it was";
    EXPECT_EQ(ColorAt(page, 200 - 180 * side, 60).substr(4), "00") << "paper";
    EXPECT_EQ(ColorAt(page, 10, 190), "0000ff");
  }
  EXPECT_NE(ColorAt(app.Screenshot(), 190, 90), "00ff00");
  figure.SetSortingLayer("Numbers");
  const Pixels readable = app.Screenshot();
  EXPECT_EQ(ColorAt(readable, 190, 90), "00ff00") << "unchanged, above the filter";
  EXPECT_EQ(ColorAt(readable, 20, 60).substr(4), "00") << "paper";
  filter.Object().SetActive(false);
  EXPECT_EQ(app.Screenshot().rgba, pixels.rgba);

  // A canvas in the world can be touched where the camera shows it. That must also work after a
  // frame that wasn't painted (the second argument of Frame is false).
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

// The font lies in the game's own folder, not in the system's: players may copy the game to a
// computer that has none of its fonts, and start it from any folder.
TEST(App, FindsTheFontsAmongItsOwnArt) {
  TempFolder art;
  std::filesystem::create_directory(art.path / "fonts");
  const std::filesystem::path font = FindAnyFont();
  ASSERT_FALSE(font.empty());
  std::filesystem::copy_file(font, art.path / "fonts/OnlyInThisGame.ttf");
  App::Options options = Unseen();
  options.art = art.path;
  App app(options);
  EXPECT_TRUE(FontFile::Open("OnlyInThisGame"));
}

// If the graphics driver rejects a shader, players must learn the reason. Otherwise they would hear
// the game and see a black window.
TEST(App, EndsWithTheReasonIfItCantPaint) {
  App app(Unseen());
  auto& camera = app.world.scene.Create("camera");
  camera.Add<Camera>();
  camera.Add<Colors>().app = &app;
  camera.Add<Unpaintable>();
  EXPECT_THROW(app.Run(), std::runtime_error);
}

// Painting takes most of the processor's time, so a minimized game must not do it.
TEST(App, PaintsNothingWhileItsWindowIsMinimized) {
  for (const bool isMinimized : {false, true}) {
    App app(Unseen());
    auto& camera = app.world.scene.Create("camera");
    camera.Add<Camera>();
    auto& colors = camera.Add<Colors>();
    colors.app = &app;
    colors.isMinimized = isMinimized;
    app.Run();
    EXPECT_EQ(ColorAt(app.world.Get<GpuRenderer>().Read(), 5, 5),
              isMinimized ? "000000" : "0000ff");
  }
}

}  // namespace engine
