#include <filesystem>

#include "engine/App.h"
#include "engine/canvas/PointerEvents.h"
#include "engine/canvas/RectTransform.h"
#include "engine/canvas/Slider.h"
#include "engine/content/Assets.h"
#include "engine/physics/GroundCollider.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Material.h"
#include "engine/picture/Png.h"
#include "engine/picture/SpriteRenderer.h"
#include "engine/picture/text/TextSettings.h"
#include "engine/picture/tiles/GroundRenderer.h"
#include "engine/picture/tiles/Tilemap.h"
#include "game/Program.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/camera/Camera2DFollow.h"
#include "game/presentation/older/ColorSwapper.h"
#include "game/presentation/scenery/Background.h"
#include "game/presentation/texts/FloatingText.h"
#include "game/presentation/visuals/Visuals.h"
#include "tests/Templates.h"
#include "tests/game/RealContent.h"

namespace game {
namespace {

using engine::Vector2;

// A moment of a fight with the real art. The pictures lie in the build folder, to be looked at.
struct LookTest : testing::Test {
  LookTest() {
    SaveSystem::SetFolder(app.folders.data);
    engine::TextSettings::SetCurrent(Find<engine::TextSettings>("fonts/settings"));
    LoadRegistries(app.world.Get<engine::Assets>());
    Find<GameSettings>("core/settings")->Initialize();
    Find<engine::Template>("core/managers")->Create();
  }
  static engine::App::Options Options() {
    auto options = Program::Options("/");
    options.unseen = true;
    options.folders.data = std::filesystem::path(BUILD_FOLDER) / "test_look";
    return options;
  }

  template <class T>
  engine::Ref<T> Find(const std::string& key) {
    return app.world.Get<engine::Assets>().Get<T>(key);
  }
  void Run(double seconds) {
    for (int i = 0; i < std::lround(seconds * 60); ++i) app.Frame(1.0 / 60, false);
  }
  engine::Pixels Shoot(const std::string& name) {
    app.world.Get<engine::Assets>().FinishLoading();
    app.Frame(0.001);
    engine::Pixels pixels = app.Screenshot();
    WritePng(std::filesystem::path(BUILD_FOLDER) / (name + ".png"), pixels);
    return pixels;
  }

  Visuals& Figure(const std::string& sprite, Vector2 place, bool facesLeft = false) {
    engine::SceneObject& object = app.world.scene.Create(sprite);
    object.SetPosition(place);
    if (facesLeft) object.SetLocalScale({-1, 1});
    object.Add<engine::SpriteRenderer>().SetSprite(Find<engine::Sprite>(sprite));
    auto& visuals = object.Add<Visuals>();
    visuals.Initialize();
    return visuals;
  }

  engine::App app{Options()};
};

TEST_F(LookTest, AFightInTheField) {
  engine::SceneObject& ground = app.world.scene.Create("ground");
  engine::Tile earth;
  auto& map = ground.Add<engine::Tilemap>();
  for (int x = -30; x < 30; ++x) {
    for (int y = -12; y < 0; ++y) map.SetTile({x, y}, &earth);
  }
  auto look = Find<engine::SpriteSeries>("ground/forest/");
  ground.Add<engine::GroundRenderer>().look = look;
  ground.Add<engine::TurfRenderer>().look = look;

  engine::SceneObject& rig = Find<engine::Template>("presentation/camera")->Create();
  Visuals& hero = Figure("figures/rogue/attack_2", {-20, 0});
  Visuals& wolf = Figure("figures/wolf/idle_1", {40, 0}, true);
  auto& follow = *rig.Get<Camera2DFollow>();
  follow.Initialize(hero.Object());
  follow.SetLimit({-400, 400, -54, 400});
  Run(2);
  auto& background = *Find<engine::Template>("places/field")->Create().Get<Background>();
  background.Initialize(follow.Camera().Object());

  wolf.SetHitVisuals();
  PopupTextPooler::SpawnFloatingSpriteText("-1 482", {1, 0.92f, 0.016f}, {40, 20});
  PopupTextPooler::SpawnFloatingSpriteText("Evaded", {0.6f, 0.6f, 0}, {-70, 20});
  PopupTextPooler::SpawnFloatingMeshText("Oak bow found", {0.56f, 0.83f, 0.42f}, {-20, 60});
  Run(0.1);
  Shoot("field_fight");
  Run(0.3);
  Shoot("field_after");
  hero.Object().SetPosition({150, 60});
  Run(2);
  Shoot("field_moved");
}

// A palette can give a figure one colour, and its own ones back.
TEST_F(LookTest, AFigureChangesItsColours) {
  auto& follow = *Find<engine::Template>("presentation/camera")->Create().Get<Camera2DFollow>();
  engine::SceneObject& wolf = Figure("figures/wolf/idle_1", {0, 0}).Object();
  follow.Initialize(wolf);
  wolf.Get<engine::SpriteRenderer>()->OwnMaterial().shader = "PaletteSwap";
  auto& swapper = wolf.Add<ColorSwapper>();
  auto greenPixels = [this] {
    std::vector<std::uint8_t> rgba = Shoot("palette").rgba;
    int count = 0;
    for (std::size_t i = 0; i < rgba.size(); i += 4) {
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

// A thumb needs 30 units of the 640 that a screen is wide, whatever the phone.
TEST_F(LookTest, FingersFindWhatTheyWant) {
  engine::SceneObject& windows = Find<engine::Template>("interface/gallery/windows")->Create();
  for (const char* key : {"interface/popup", "interface/screen", "interface/dropdown_row"}) {
    Find<engine::Template>(key)->Create(&windows);
  }
  for (auto* rect : windows.GetAllInChildren<engine::RectTransform>(true)) {
    rect->Object().SetActive(true);
  }
  Run(0.5);
  int seen = 0;
  for (auto* rect : windows.GetAllInChildren<engine::RectTransform>()) {
    const engine::SceneObject& object = rect->Object();
    auto* slider = object.Get<engine::Slider>();
    bool isTouched = object.Get<engine::IPointerClick>() || (slider && slider->interactable);
    if (!isTouched) continue;
    ++seen;
    EXPECT_GE(std::min(rect->Width(), rect->Height()), 30)
        << object.Parent()->name << "/" << object.name;
  }
  EXPECT_GT(seen, 30);
}

}  // namespace
}  // namespace game
