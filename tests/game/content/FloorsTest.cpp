#include <filesystem>
#include <fstream>
#include <map>

#include "tests/Folders.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

// The subjects of the game, lowest first. Those of one line stand on one floor.
// clang-format off
const std::vector<std::vector<std::string>> floors = {
    {"foundation"},
    {"core"},
    {"presentation"},
    {"characters", "effects", "skills"},
    {"items"},
    {"loot", "legacy_items"},
    {"world"},
    {"interface"},
    {"trade"},
    {"people"},
    {"quests"},
    {"devtools"},
};
// clang-format on

std::map<std::string, std::size_t> FloorBySubject() {
  std::map<std::string, std::size_t> found;
  for (std::size_t floor = 0; floor < floors.size(); ++floor) {
    for (const std::string& subject : floors[floor]) found[subject] = floor;
  }
  return found;
}

std::vector<std::string> IncludesOf(const std::filesystem::path& file) {
  constexpr std::string_view include = "#include \"";
  std::vector<std::string> found;
  std::ifstream in(file);
  for (std::string line; std::getline(in, line);) {
    if (line.starts_with(include)) found.push_back(line.substr(include.size()));
  }
  return found;
}

// "skills" of "game/skills/Skill.h"; nothing for files that lie in game/ itself.
std::string SubjectOf(const std::string& path) {
  auto end = path.find('/', 5);
  return path.starts_with("game/") && end != std::string::npos ? path.substr(5, end - 5) : "";
}

TEST(Floors, NobodyIncludesWhatStandsAboveIt) {
  const auto floorOf = FloorBySubject();
  const std::filesystem::path source = SOURCE_FOLDER;
  int read = 0;
  for (const char* folder : {"engine", "game"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source / folder)) {
      std::string extension = entry.path().extension();
      if (extension != ".h" && extension != ".cpp") continue;
      std::string file = std::filesystem::relative(entry.path(), source).generic_string();
      std::string subject = SubjectOf(file);
      if (!subject.empty()) {
        ASSERT_TRUE(floorOf.contains(subject)) << "game/" << subject << " has no floor yet";
      }
      for (const std::string& included : IncludesOf(entry.path())) {
        ++read;
        std::string other = SubjectOf(included);
        bool above = file.starts_with("engine/") ? included.starts_with("game/")
                                                 : !subject.empty() && !other.empty() &&
                                                       floorOf.at(other) > floorOf.at(subject);
        EXPECT_FALSE(above) << file << " includes " << included << ", which stands above it";
      }
    }
  }
  EXPECT_GT(read, 1000);
}

}  // namespace
}  // namespace game
