// The base class for tests that need a KeyValueStore and content files, for example to save
// something and load it after a restart.
#pragma once

#include <algorithm>
#include <fstream>
#include <optional>

#include "engine/content/Assets.h"
#include "engine/device/KeyValueStore.h"
#include "game/core/SaveSystem.h"
#include "game/foundation/GameTime.h"
#include "tests/TempFolder.h"
#include "tests/TestWorld.h"

namespace game {

class CoreTest : public testing::Test {
 protected:
  CoreTest() {
    SaveSystem::SetFolder(folder.path);
    Restart();
  }
  ~CoreTest() override { GameTime::UnpauseAll(); }

  // Ends the program and starts it again. The saved data is kept.
  void Restart() {
    world.reset();
    world.emplace();
    world->Add<engine::KeyValueStore>(folder.path / "settings");
    world->Add<engine::Assets>(std::vector{folder.path / "content"});
  }
  engine::KeyValueStore& Store() { return world->Get<engine::KeyValueStore>(); }
  engine::Assets& Content() { return world->Get<engine::Assets>(); }

  // Creates a content file (JSON) with this key. Single quotes in the text are replaced by double
  // quotes.
  void AddContent(const std::string& key, std::string text) {
    std::ranges::replace(text, '\'', '"');
    std::filesystem::path file = folder.path / "content" / (key + ".json");
    std::filesystem::create_directories(file.parent_path());
    std::ofstream(file) << text;
  }

  engine::TempFolder folder;
  std::optional<engine::TestWorld> world;
};

}  // namespace game
