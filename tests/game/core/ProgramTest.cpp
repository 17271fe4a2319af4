#include <fstream>

#include "game/Program.h"
#include "tests/MemoryFolder.h"

namespace game {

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

}  // namespace game
