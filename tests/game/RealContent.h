// The base class for tests that use the game's own content files.
#pragma once

#include "engine/App.h"
#include "engine/content/Assets.h"
#include "engine/content/Template.h"
#include "engine/device/Random.h"
#include "engine/graphics/text/TextSettings.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/physics/PhysicsLayers.h"
#include "game/Program.h"
#include "game/core/GameSettings.h"
#include "game/core/SaveSystem.h"
#include "game/core/StartUp.h"
#include "tests/TempFolder.h"

namespace game {

// Options for a game without a window that writes all its files below this folder.
inline engine::App::Options HeadlessGame(const std::filesystem::path& folder) {
  auto options = Program::Options("/");
  options.headless = true;
  options.loadsAhead = false;
  options.folders = {folder, folder / "cache"};
  return options;
}

// Loads the same registries as the start of the game, in the same order.
inline void LoadRegistries(engine::Assets& assets) {
  for (const char* key :
       {"core/catalogue", "presentation/files", "characters/files", "effects/files", "items/files",
        "recipes/upgrader", "loot/files", "quests/files"}) {
    dynamic_cast<IInitializableAtStart&>(*assets.Get<engine::Asset>(key)).Initialize();
  }
}

// Creates the game without a window, but doesn't run the game's start-up yet.
class RealContentTest : public testing::Test {
 protected:
  // Loads what characters need for fights, and creates plain ground at a height of 0.
  void PrepareFight() {
    engine::SeedSharedRandom(1);
    SaveSystem::SetFolder(memory.path);
    engine::TextSettings::SetCurrent(assets.Get<engine::TextSettings>("fonts/settings"));
    app.world.Get<engine::Physics>().SetLayers(
        *assets.Get<engine::PhysicsLayers>("physics/layers"));
    LoadRegistries(assets);
    assets.Get<GameSettings>("core/settings")->Initialize();
    assets.Get<engine::Template>("core/managers")->Create();
    auto& ground = app.world.scene.Create("ground");
    ground.SetPosition({0, -50});
    ground.Add<engine::BoxCollider>([](auto& box) { box.SetSize({4000, 100}); });
  }

  engine::TempFolder memory;
  const engine::App::Options options = HeadlessGame(memory.path);
  engine::App app{options};
  engine::Assets& assets = app.world.Get<engine::Assets>();
};

}  // namespace game
