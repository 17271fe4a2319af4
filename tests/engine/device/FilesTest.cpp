#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/device/Files.h"
#include "tests/TempFolder.h"

namespace engine {
namespace {

// Sets an environment variable, or removes it, until the end of the scope.
class Variable {
 public:
  Variable(const char* ownName, const char* value) : name(ownName) {
    if (const char* old = std::getenv(name)) before = old;
    value ? setenv(name, value, 1) : unsetenv(name);
  }
  ~Variable() { before ? setenv(name, before->c_str(), 1) : unsetenv(name); }

 private:
  const char* name;
  std::optional<std::string> before;
};

// A file that doesn't exist can't be lost in a power cut, so WaitForDisk must not report an error
// for it.
TEST(Files, OnlyAMissingFileNeedsNoDisk) {
  TempFolder folder;
  const auto file = folder.path / "file", loop = folder.path / "loop";
  EXPECT_TRUE(WaitForDisk(file));
  WriteFile(file, "text");
  EXPECT_TRUE(WaitForDisk(file));
  std::filesystem::create_symlink(loop, loop);
  EXPECT_FALSE(WaitForDisk(loop)) << "it exists, but can't be opened";
}

// When a service starts the game, HOME may not be set. The game must still find the saves of the
// user.
TEST(Folders, AreThoseOfTheUser) {
  const std::filesystem::path home = getpwuid(getuid())->pw_dir;
  struct {
    const char* home;
    const char* data;
    std::filesystem::path folder;
  } cases[] = {{nullptr, nullptr, home / ".local/share/quillmor"},
               {"not/absolute", "neither", home / ".local/share/quillmor"},
               {"/somewhere", nullptr, "/somewhere/.local/share/quillmor"},
               {"/somewhere", "/elsewhere", "/elsewhere/quillmor"}};
  for (const auto& each : cases) {
    Variable ofHome("HOME", each.home), ofData("XDG_DATA_HOME", each.data);
    EXPECT_EQ(Folders::OfUser().data, each.folder);
  }
}

}  // namespace
}  // namespace engine
