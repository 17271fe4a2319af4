// The JSON of an object decides which components it has, so a missing component must not crash the
// game. This test searches all source files for code that uses the result of Get without checking
// it for null.
#include <filesystem>
#include <fstream>
#include <regex>

namespace engine {
namespace {

namespace fs = std::filesystem;

// The lines of the source code. A line that begins with "." or "->" is joined to the line before
// it.
std::vector<std::string> JoinedLines(const std::string& source) {
  std::vector<std::string> lines{""};
  for (std::size_t i = 0; i < source.size(); ++i) {
    if (source[i] != '\n') {
      lines.back() += source[i];
      continue;
    }
    const auto next = std::min(source.find_first_not_of(' ', i + 1), source.size());
    const bool goesOn = source.compare(next, 1, ".") == 0 || source.compare(next, 2, "->") == 0;
    goesOn ? void(i = next - 1) : void(lines.emplace_back());
  }
  return lines;
}

// Finds code that uses the result of Get without checking it for null.
std::vector<std::string> FindUnseen(const std::string& source) {
  static const std::regex unseen(
      "Get(InParents|InChildren)?<[^;(){}]*>\\((true)?\\)->|"
      "\\*[\\w.()>-]*Get(InParents|InChildren)?<[^;(){}]*>\\((true)?\\)(?![.\\w])");
  std::vector<std::string> found;
  for (const std::string& line : JoinedLines(source)) {
    std::smatch place;
    if (line.find("Get") == line.npos || !std::regex_search(line, place, unseen)) continue;
    found.push_back(place.str());
  }
  return found;
}

TEST(Neighbours, UncheckedUsesAreFound) {
  const std::pair<const char*, std::size_t> cases[] = {
      {"Object().Get<Button>()->Press();", 1},
      {"auto& button = *Object().Get<engine::Button>();", 1},
      {"Object().GetInParents<Character>()->Die();", 1},
      {"Hang(*made.GetInChildren<Rope>(true));", 1},
      {"auto& hero =\n    *player\n         ->Create()\n         .Get<Player>();", 1},
      {"if (auto* button = Object().Get<Button>()) button->Press();", 0},
      {"RequireComponent<Button>(*this).Press(); other.GetRequired<Button>().Press();", 0},
      {"auto& simulation = *World().Get<Physics>().simulation;", 0},
      {"assets.Get<Template>(\"core/managers\")->Create();", 0},
  };
  for (const auto& [code, count] : cases) EXPECT_EQ(FindUnseen(code).size(), count) << code;
}

TEST(Neighbours, AreNeverUsedUnchecked) {
  int files = 0;
  for (const char* folder : {"engine", "game"}) {
    const auto root = fs::path(SOURCE_FOLDER) / folder;
    for (const auto& file : fs::recursive_directory_iterator(root)) {
      const auto kind = file.path().extension();
      if (kind != ".h" && kind != ".cpp") continue;
      ++files;
      std::ifstream stream(file.path());
      for (const auto& place : FindUnseen({std::istreambuf_iterator<char>(stream), {}})) {
        ADD_FAILURE() << fs::relative(file.path(), SOURCE_FOLDER) << ": \"" << place
                      << "\" may be null. Check it, or use RequireComponent or GetRequired";
      }
    }
  }
  EXPECT_GT(files, 500);
}

}  // namespace
}  // namespace engine
