/*
 * Runs the whole game without a window and checks what the player would see and touch. The fixture
 * starts the app with the game's real content, in the same steps for each test: save folder, text
 * settings, registries, game settings, then managers. One test counts pixels in screenshots while
 * a palette is swapped, the other measures the touch targets of the interface.
 */
#include <filesystem>

#include "engine/App.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Assets.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/text/TextSettings.h"
#include "game/Program.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/deprecated/ColorSwapper.h"
#include "game/presentation/visuals/Visuals.h"
#include "tests/Templates.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

// Runs the game without a window, so that tests can check what it draws. Uses the game's own
// sprites and templates.
struct LookTest : testing::Test {
  LookTest() {
    SaveSystem::SetFolder(app.folders.data);
    engine::TextSettings::SetCurrent(Find<engine::TextSettings>("fonts/settings"));
    LoadRegistries(app.world.Get<engine::Assets>());
    Find<GameSettings>("core/settings")->Initialize();
    Find<engine::Template>("core/managers")->Create();
  }
  // Uses the options of the game itself, except that no window opens and saved data goes into a
  // folder of the build.
  static engine::App::Options Options() {
    auto options = Program::Options("/");
    options.headless = true;
    options.folders.data = std::filesystem::path(BUILD_FOLDER) / "test_look";
    return options;
  }

  template <class T>
  engine::Ref<T> Find(const std::string& key) {
    return app.world.Get<engine::Assets>().Get<T>(key);
  }
  void Run(double seconds) {
    // Rounds to whole frames of 1/60 second, so Run(0.5) makes 30 frames.
    for (int i = 0; i < std::lround(seconds * 60); ++i) app.Frame(1.0 / 60, false);
  }

  engine::App app{Options()};
};

// A ColorSwapper can paint a character in a single color, and then restore the original ones.
TEST_F(LookTest, APaletteChangesTheColorsOfACharacter) {
  auto& follow = *Find<engine::Template>("presentation/camera")->Create().Get<Camera2DFollow>();
  engine::SceneObject& wolf = app.world.scene.Create("wolf");
  wolf.Add<engine::SpriteRenderer>().SetSprite(Find<engine::Sprite>("figures/wolf/idle_1"));
  wolf.Add<Visuals>().Initialize();
  // The camera follows the wolf, so that it is in the picture.
  follow.Initialize(wolf);
  wolf.Get<engine::SpriteRenderer>()->OwnMaterial().shader = "PaletteSwap";
  auto& swapper = wolf.Add<ColorSwapper>();
  auto greenPixels = [this] {
    // Sprites that are still loading would be missing from the screenshot, so loading has to
    // finish before the frame is drawn.
    app.world.Get<engine::Assets>().FinishLoading();
    app.Frame(0.001);
    std::vector<std::uint8_t> rgba = app.Screenshot().rgba;
    int count = 0;
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
      // Each pixel has four bytes, and the fourth is ignored. Only pure green counts, so shaded or
      // blended pixels do not, and the count before the swap is exactly 0.
      count += rgba[i] == 0 && rgba[i + 1] == 255 && rgba[i + 2] == 0;
    }
    return count;
  };
  EXPECT_EQ(greenPixels(), 0);
  swapper.SwapAllSpritesColorsTemporarily(ColorSwapper::ColorFromInt(0x00ff00, 1));
  EXPECT_GT(greenPixels(), 500);
  swapper.ResetAllSpritesColors();
  EXPECT_EQ(greenPixels(), 0);
}

// Everything that the player can touch must be at least 30 units wide and high, or a thumb would
// miss it. On a phone, the screen is 360 units high.
TEST_F(LookTest, TouchTargetsAreLargeEnough) {
  engine::SceneObject& windows = Find<engine::Template>("interface/gallery/windows")->Create();
  for (const char* key : {"interface/popup", "interface/screen", "interface/dropdown_row"}) {
    // Created as children of the windows, so that the loops below find them, too.
    Find<engine::Template>(key)->Create(&windows);
  }
  // Parts that are hidden at first are switched on, because the loop that measures does not ask
  // for inactive ones. The half second afterwards gives the layout time to settle.
  for (auto* rect : windows.GetAllInChildren<engine::RectTransform>(true)) {
    rect->Object().SetActive(true);
  }
  Run(0.5);
  int seen = 0;
  for (auto* rect : windows.GetAllInChildren<engine::RectTransform>()) {
    const engine::SceneObject& object = rect->Object();
    auto* slider = object.Get<engine::Slider>();
    // A slider that is not interactable only displays a value, so its size does not matter unless
    // it also handles clicks.
    bool isTouched = object.Get<engine::IPointerClick>() || (slider && slider->interactable);
    if (!isTouched) continue;
    ++seen;
    EXPECT_GE(std::min(rect->Width(), rect->Height()), 30)
        << object.Parent()->name << "/" << object.name;
  }
  // The loop would pass without checking anything if it found no targets, so a minimum number is
  // required.
  EXPECT_GT(seen, 30);
}

}  // namespace
}  // namespace game
