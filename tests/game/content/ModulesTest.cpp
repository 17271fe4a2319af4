#include <filesystem>
#include <fstream>
#include <map>
#include <set>
#include <unordered_map>
#include <unordered_set>

#include "tests/Folders.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

// The modules of the game (the folders in game/), with the lowest layer first. Modules in the same
// line belong to the same layer, and may include each other.
// clang-format off
const std::vector<std::vector<std::string>> layers = {
    {"foundation"},
    {"core"},
    {"presentation"},
    {"characters", "effects", "skills"},
    {"items"},
    {"loot", "legacy_items"},
    {"world"},
    {"ui"},
    {"trade"},
    {"people"},
    {"quests"},
    {"devtools"},
};
// clang-format on

std::map<std::string, std::size_t> LayerByModule() {
  std::map<std::string, std::size_t> found;
  for (std::size_t layer = 0; layer < layers.size(); ++layer) {
    for (const std::string& module : layers[layer]) found[module] = layer;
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

// Returns "skills" for "game/skills/Skill.h". Returns an empty text for files directly in game/.
std::string ModuleOf(const std::string& path) {
  auto end = path.find('/', 5);
  return path.starts_with("game/") && end != std::string::npos ? path.substr(5, end - 5) : "";
}

// Returns "engine/time" for "engine/time/Clock.h".
std::string FolderOf(const std::string& path) {
  auto end = path.find('/', path.find('/') + 1);
  return end == std::string::npos ? "" : path.substr(0, end);
}

// Returns all pairs of a file and a header of this project that the file includes.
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

TEST(Modules, IncludeNoHigherLayer) {
  const auto layerOf = LayerByModule();
  const auto includes = AllIncludes();
  EXPECT_GT(includes.size(), 1000u);
  for (const auto& [file, included] : includes) {
    std::string module = ModuleOf(file);
    if (!module.empty()) {
      ASSERT_TRUE(layerOf.contains(module))
          << "game/" << module << " has no layer yet: add it to the list above";
    }
    std::string other = ModuleOf(included);
    bool above = file.starts_with("engine/")
                     ? included.starts_with("game/")
                     : !module.empty() && !other.empty() && layerOf.at(other) > layerOf.at(module);
    EXPECT_FALSE(above) << file << " includes " << included << ", which belongs to a higher layer";
  }
}

bool IsDeprecated(const std::string& file) {
  return file.find("/deprecated/") != std::string::npos;
}

TEST(Modules, UseNothingFromTheirDeprecatedFolders) {
  for (const auto& [file, included] : AllIncludes()) {
    EXPECT_FALSE(IsDeprecated(included) && !IsDeprecated(file)) << file << " includes " << included;
  }
}

struct Name {
  std::string text;
  // Whether the line defines the class (or function) of this name instead of using it. Examples are
  // "class Door {", "void Door::Open() {" and "ENGINE_CLASS(Door)".
  bool isDefined = false;
};

// All words of a line that begin with a capital letter, as classes do.
std::vector<Name> NamesIn(const std::string& line) {
  static const std::string capitals = "ABCDEFGHIJKLMNOPQRSTUVWXYZ";
  static const std::string letters = capitals + "abcdefghijklmnopqrstuvwxyz0123456789_";
  // An alias such as "using Door = Gate<1>;" isn't recognized as a definition, so it counts as a
  // use of Door. That is harmless: at worst, one unused line stays in the code.
  static const std::string beginnings[] = {"class ", "struct ", "Description<", "ENGINE_CLASS("};
  std::vector<Name> names;
  for (std::size_t start = 0; (start = line.find_first_of(letters, start)) != line.npos;) {
    const std::size_t end = std::min(line.find_first_not_of(letters, start), line.size());
    if (capitals.find(line[start]) != capitals.npos) {
      bool isDefined = line.compare(end, 2, "::") == 0 || line.compare(end, 1, "(") == 0;
      for (const std::string& beginning : beginnings) {
        const std::size_t size = beginning.size();
        isDefined |= start >= size && line.compare(start - size, size, beginning) == 0;
      }
      names.push_back({line.substr(start, end - start), isDefined});
    }
    start = end;
  }
  return names;
}

// Classes that the game doesn't use belong into a folder deprecated/. So developers who read the
// other folders find only code that is in use.
TEST(Modules, KeepUnusedClassesInTheirDeprecatedFolders) {
  const std::filesystem::path source = SOURCE_FOLDER;
  std::map<std::string, std::string> registered;  // the file of each class that JSON files may name
  std::unordered_set<std::string> used;
  std::unordered_map<std::string, std::set<std::string>> definedIn;
  for (const char* folder : {"engine", "game", "tools", "content"}) {
    for (const auto& entry : std::filesystem::recursive_directory_iterator(source / folder)) {
      const std::string extension = entry.path().extension();
      if (extension != ".h" && extension != ".cpp" && extension != ".json") continue;
      // The header and the source file of a class count as one file.
      std::string file = entry.path().generic_string().substr(source.string().size() + 1);
      file.resize(file.size() - extension.size());
      if (IsDeprecated(file)) continue;
      std::ifstream in(entry.path());
      for (std::string line; std::getline(in, line);) {
        if (line.starts_with("#include")) continue;
        line.resize(std::min(line.find("//"), line.size()));
        if (line.starts_with("ENGINE_CLASS("))
          registered[line.substr(13, line.find(')') - 13)] = file;
        for (const auto& [name, isDefined] : NamesIn(line)) {
          if (isDefined) {
            definedIn[name].insert(file);
          } else {
            used.insert(name);
          }
        }
      }
    }
  }
  EXPECT_GT(registered.size(), 1000u);
  std::string unused;
  for (const auto& [name, file] : registered) {
    // A call like "Door::Find()" looks like a definition. So if a second file seems to define the
    // class, that file in fact uses it.
    if (used.contains(name) || definedIn[name].size() > 1) continue;
    unused += "  " + name + " (" + file + ".cpp)\n";
  }
  EXPECT_TRUE(unused.empty())
      << "Neither content/ nor any other code uses these classes:\n"
      << unused << "If you have just written one, name it in content/, too.\n"
      << "If one has lost its last user, move it into the folder deprecated/ of its module.";
}

// Only these pairs of folders may include each other. Characters have skills and effects, and these
// act on characters. Objects need the time of their world, and the world updates the objects.
TEST(Modules, OnlyTheseIncludeEachOther) {
  std::set<std::pair<std::string, std::string>> pairs;
  for (const auto& [file, included] : AllIncludes()) {
    pairs.emplace(FolderOf(file), FolderOf(included));
  }
  std::set<std::pair<std::string, std::string>> circles;
  for (const auto& [folder, other] : pairs) {
    if (folder < other && !folder.empty() && pairs.contains({other, folder}))
      circles.emplace(folder, other);
  }
  EXPECT_EQ(circles,
            (std::set<std::pair<std::string, std::string>>{{"engine/object", "engine/time"},
                                                           {"game/characters", "game/effects"},
                                                           {"game/characters", "game/skills"}}));
}

}  // namespace
}  // namespace game
