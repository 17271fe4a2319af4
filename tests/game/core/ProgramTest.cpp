/*
 * Runs the program headless, with a temporary folder for its data and cache, through missing
 * content, a failing start-up and a closed window. A test makes the options, builds an App from
 * them, passes it to Program::Start and then calls Run.
 */
#include <fstream>

#include "engine/content/Describe.h"
#include "engine/device/KeyValueStore.h"
#include "engine/device/Window.h"
#include "game/Program.h"
#include "game/core/SaveSystem.h"
#include "game/presentation/scenes/SceneLoader.h"
#include "tests/TempFolder.h"

namespace game {
namespace {

class Purse : public engine::Component, public IOnBeforeSceneUnloaded {
 public:
  void OnBeforeSceneUnloaded() override { SaveSystem::Settings().SetInt("gold", 5); }
  static void Describe(engine::Description<Purse>&) {}
};
ENGINE_CLASS(Purse);

}  // namespace

// Runs the whole program without a window. The test chooses the first scene.
class ProgramTest : public testing::Test {
 protected:
  engine::App::Options StartingWith(const std::string& component) {
    std::filesystem::create_directories(folder.path / "scenes");
    std::ofstream(folder.path / "scenes/loader.json") << "{\"components\": {" + component + "}}";
    auto made = options;
    // The folder goes to the front of the list, so that its scenes/loader.json is used instead of
    // the program's own.
    made.content.insert(made.content.begin(), folder.path);
    return made;
  }
  engine::App::Options MakeOptions() {
    auto made = Program::Options("/");
    made.headless = true;
    made.folders.data = made.folders.cache = folder.path;
    return made;
  }

  engine::TempFolder folder;
  // MakeOptions reads folder.path, so this member must stay below the folder.
  engine::App::Options options = MakeOptions();
};

TEST_F(ProgramTest, SaysWhenItsContentIsMissing) {
  options.content = {folder.path};
  engine::App app(options);
  EXPECT_THROW(Program::Start(app), std::runtime_error);
}

TEST_F(ProgramTest, EndsWithTheReasonWhenTheStartUpFails) {
  engine::App app(StartingWith(R"("GameLoader": {"menuReference": "scenes/nowhere"})"));
  Program::Start(app);
  // The failure comes out of Run, because Start has already returned when the loader fails.
  EXPECT_THAT([&] { app.Run(); },
              testing::ThrowsMessage<std::runtime_error>(testing::HasSubstr("there is no menu")));
}

TEST_F(ProgramTest, SavesWhenItsWindowIsClosed) {
  {
    engine::App app(StartingWith(R"("Purse": {})"));
    Program::Start(app);
    // The window is closed before Run, so that Run returns by itself. The block then destroys the
    // app before the settings are read from the disk again.
    app.world.Get<engine::Window>().Close();
    app.Run();
  }
  EXPECT_EQ(engine::KeyValueStore(folder.path / "settings").GetInt("gold"), 5);
}

}  // namespace game
