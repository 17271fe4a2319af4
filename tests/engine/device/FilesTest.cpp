#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

#include "engine/device/Files.h"

namespace engine {
namespace {

// What the environment says for as long as this lives.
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

// A service that starts the game may not say whose home it is; saves must not go astray for that.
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
