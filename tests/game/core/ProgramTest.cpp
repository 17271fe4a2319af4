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

}  // namespace game
