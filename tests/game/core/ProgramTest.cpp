#include <fstream>

#include "engine/content/Describe.h"
#include "engine/device/SettingsStore.h"
#include "engine/device/Window.h"
#include "game/Program.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "tests/MemoryFolder.h"

namespace game {
namespace {

class Purse : public engine::Component, public IOnBeforeSceneUnloaded {
 public:
  void OnBeforeSceneUnloaded() override { SaveSystem::Settings().SetInt("gold", 5); }
  static void Describe(engine::Description<Purse>&) {}
};
ENGINE_CLASS(Purse);

}  // namespace

TEST(Program, SaysWhenItsContentIsMissing) {
  engine::MemoryFolder folder;
  auto options = Program::Options("/");
  options.unseen = true;
  options.folders.data = options.folders.cache = folder.path;
  options.content = {folder.path};
  engine::App app(options);
  EXPECT_THROW(Program::Start(app), std::runtime_error);
}

TEST(Program, EndsWithTheReasonWhenTheStartUpFails) {
  engine::MemoryFolder folder;
  std::filesystem::create_directories(folder.path / "scenes");
  std::ofstream(folder.path / "scenes/loader.json")
      << R"({"components": {"GameLoader": {"menuReference": "scenes/nowhere"}}})";
  auto options = Program::Options("/");
  options.unseen = true;
  options.folders.data = options.folders.cache = folder.path;
  options.content.insert(options.content.begin(), folder.path);
  engine::App app(options);
  Program::Start(app);
  EXPECT_THROW(app.Run(), std::runtime_error);
}

TEST(Program, SavesWhenItsWindowIsClosed) {
  engine::MemoryFolder folder;
  std::filesystem::create_directories(folder.path / "scenes");
  std::ofstream(folder.path / "scenes/loader.json") << R"({"components": {"Purse": {}}})";
  auto options = Program::Options("/");
  options.unseen = true;
  options.folders.data = options.folders.cache = folder.path;
  options.content.insert(options.content.begin(), folder.path);
  {
    engine::App app(options);
    Program::Start(app);
    app.world.Get<engine::Window>().Close();
    app.Run();
  }
  EXPECT_EQ(engine::SettingsStore(folder.path / "settings").GetInt("gold"), 5);
}

}  // namespace game
