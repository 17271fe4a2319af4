/*
 * Reads the include lines of the .h and .cpp files in engine/ and game/ and checks which folders
 * depend on which. AllIncludes turns the source tree into pairs of a file and an included path,
 * and each test scans the tree anew through it. SubjectOf and RoomOf then cut such a path down to
 * the folder that a rule speaks of. A new folder in game/ needs an entry in floors once its files
 * include others.
 */
#include <filesystem>
#include <fstream>
#include <map>
#include <set>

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
    // The kept text still ends with the closing quote, which AllIncludes cuts off. Indented
    // includes and those in angle brackets don't match.
    if (line.starts_with(include)) found.push_back(line.substr(include.size()));
  }
  return found;
}

// "skills" of "game/skills/Skill.h"; nothing for files that lie in game/ itself.
std::string SubjectOf(const std::string& path) {
  // The 5 skips "game/". In "game/skills/Skill.h" the next slash is at 11, so substr(5, 6) gives
  // "skills".
  auto end = path.find('/', 5);
  return path.starts_with("game/") && end != std::string::npos ? path.substr(5, end - 5) : "";
}

// "engine/time" of "engine/time/Clock.h".
std::string RoomOf(const std::string& path) {
  // Looks for the second slash. "game/Game.h" has only one and gives an empty text.
  auto end = path.find('/', path.find('/') + 1);
  return end == std::string::npos ? "" : path.substr(0, end);
}

// Each file, and what it includes of our own.
std::vector<std::pair<std::string, std::string>> AllIncludes() {
  const std::filesystem::path source = SOURCE_FOLDER;
  std::vector<std::pair<std::string, std::string>> found;
  for (const char* folder : {"engine", "game"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source / folder)) {
      std::string extension = entry.path().extension();
      if (extension != ".h" && extension != ".cpp") continue;
      std::string file = std::filesystem::relative(entry.path(), source).generic_string();
      for (const std::string& included : IncludesOf(entry.path())) {
        found.emplace_back(file, included.substr(0, included.find('"')));
      }
    }
  }
  return found;
}

TEST(Floors, NobodyIncludesWhatStandsAboveIt) {
  const auto floorOf = FloorBySubject();
  const auto includes = AllIncludes();
  // If the scan found nothing, the loop below would check nothing and the test would pass.
  EXPECT_GT(includes.size(), 1000u);
  for (const auto& [file, included] : includes) {
    std::string subject = SubjectOf(file);
    if (!subject.empty()) {
      ASSERT_TRUE(floorOf.contains(subject)) << "game/" << subject << " has no floor yet";
    }
    std::string other = SubjectOf(included);
    // Engine files may include nothing from game/. Between subjects, only a strictly higher floor
    // is wrong: skills may include effects, as both have index 3, but not items, which has 4.
    bool above = file.starts_with("engine/") ? included.starts_with("game/")
                                             : !subject.empty() && !other.empty() &&
                                                   floorOf.at(other) > floorOf.at(subject);
    EXPECT_FALSE(above) << file << " includes " << included << ", which stands above it";
  }
}

TEST(Floors, NothingLivingNeedsAnEarlierDesign) {
  // Files in older/ may include each other and living code. Only the way from living code into
  // older/ is barred.
  auto isOlder = [](const std::string& file) { return file.find("/older/") != std::string::npos; };
  for (const auto& [file, included] : AllIncludes()) {
    EXPECT_FALSE(isOlder(included) && !isOlder(file)) << file << " includes " << included;
  }
}

// Fighters have skills and effects, which act on fighters; objects live in a world's time.
TEST(Floors, OnlyTheseIncludeEachOther) {
  std::set<std::pair<std::string, std::string>> pairs;
  for (const auto& [file, included] : AllIncludes()) {
    pairs.emplace(RoomOf(file), RoomOf(included));
  }
  std::set<std::pair<std::string, std::string>> circles;
  for (const auto& [room, other] : pairs) {
    // The comparison names each circle once, in alphabetical order, and leaves out includes within
    // one room.
    if (room < other && !room.empty() && pairs.contains({other, room}))
      circles.emplace(room, other);
  }
  // The sets must be equal, so the test also fails when one of these circles is gone and the list
  // should shrink.
  EXPECT_EQ(circles,
            (std::set<std::pair<std::string, std::string>>{{"engine/object", "engine/time"},
                                                           {"game/characters", "game/effects"},
                                                           {"game/characters", "game/skills"}}));
}

}  // namespace
}  // namespace game
