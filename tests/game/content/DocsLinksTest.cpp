// Checks that links in the docs lead to files and headings that exist, and that comments in the
// code name only pages that exist.
#include <filesystem>
#include <fstream>
#include <regex>
#include <set>

#include "engine/device/Files.h"
#include "tests/Folders.h"
#include "tests/TestWorld.h"

namespace game {
namespace {

namespace fs = std::filesystem;

// Returns the lines of a page, without those in blocks of code.
std::vector<std::string> LinesOf(const fs::path& page) {
  std::vector<std::string> lines;
  std::ifstream stream(page);
  bool isCode = false;
  for (std::string line; std::getline(stream, line);) {
    // The opening fence flips the flag before the check below, so it is dropped along with the
    // code. The closing fence flips it back first and is kept as an ordinary line.
    if (line.starts_with("```")) isCode = !isCode;
    if (!isCode) lines.push_back(line);
  }
  return lines;
}

// Returns the first capture group of each match, in order, so the pattern must have a group. The
// strings are copies and outlive the text.
std::vector<std::string> AllMatches(const std::string& text, const std::regex& pattern) {
  std::vector<std::string> found;
  for (std::sregex_iterator at(text.begin(), text.end(), pattern), end; at != end; ++at) {
    found.push_back((*at)[1]);
  }
  return found;
}

// The name by which links reach a heading: "How it is built" becomes "how-it-is-built".
std::string AnchorOf(const std::string& heading) {
  std::string anchor;
  for (const char c : heading) {
    // A space adds its dash here and then fails the test below, as do other punctuation marks,
    // which vanish: "What's new?" becomes "whats-new".
    if (c == ' ') anchor += '-';
    if (std::isalnum(static_cast<unsigned char>(c)) || c == '-' || c == '_') {
      anchor += static_cast<char>(std::tolower(c));
    }
  }
  return anchor;
}

std::set<std::string> AnchorsIn(const fs::path& page) {
  std::set<std::string> anchors;
  for (const std::string& line : LinesOf(page)) {
    // In "## Setup" the space is at 2, so the text from 3 on, "Setup", is the heading.
    if (line.starts_with('#')) anchors.insert(AnchorOf(line.substr(line.find(' ') + 1)));
  }
  return anchors;
}

// Looks only at the files directly in these three folders, not in folders below them.
std::vector<fs::path> AllPages() {
  const fs::path source = SOURCE_FOLDER;
  std::vector<fs::path> pages;
  for (const fs::path& folder : {source, source / "docs", source / "tests" / "drive"}) {
    for (const auto& file : fs::directory_iterator(folder)) {
      if (file.path().extension() == ".md") pages.push_back(file.path());
    }
  }
  return pages;
}

std::vector<std::string> LinksIn(const fs::path& page) {
  // Inline code is cut out before the search, so a sample link between backticks doesn't count.
  const std::regex code("`[^`]*`");
  const std::regex link("\\]\\(([^)\\s]+)\\)");
  std::vector<std::string> links;
  for (const std::string& line : LinesOf(page)) {
    for (std::string& each : AllMatches(std::regex_replace(line, code, ""), link)) {
      if (!each.starts_with("http")) links.push_back(std::move(each));
    }
  }
  return links;
}

TEST(DocsLinks, LeadToFilesAndHeadingsThatExist) {
  int links = 0;
  for (const fs::path& page : AllPages()) {
    for (const std::string& link : LinksIn(page)) {
      ++links;
      // Without a '#', find returns npos and min turns it into the link's size. So "a.md#top"
      // gives 4, "a.md" also gives 4 but as its full length, and "#top" gives 0, which means the
      // page itself.
      const auto hash = std::min(link.find('#'), link.size());
      const fs::path file = hash == 0 ? page : page.parent_path() / link.substr(0, hash);
      EXPECT_TRUE(fs::exists(file)) << page << " links to " << link;
      // A missing file is already reported above and can't be searched for headings.
      if (hash == link.size() || !fs::exists(file)) continue;
      EXPECT_TRUE(AnchorsIn(file).contains(link.substr(hash + 1)))
          << page << " links to " << link << ", and there is no such heading";
    }
  }
  // Keeps the test from passing just because the search found next to nothing.
  EXPECT_GT(links, 100);
}

TEST(DocsLinks, CommentsNamePagesThatExist) {
  const fs::path source = SOURCE_FOLDER;
  int names = 0;
  for (const char* folder : {"engine", "game", "tools"}) {
    for (const auto& file : fs::recursive_directory_iterator(source / folder)) {
      const auto kind = file.path().extension();
      if (kind != ".h" && kind != ".cpp") continue;
      const std::string text = engine::ReadFile(file.path()).value();
      for (auto at = text.find("docs/"); at != text.npos; at = text.find("docs/", at + 1)) {
        // With "docs/a.md" at 10, ".md" is at 16, and 16 + 3 - 10 takes 9 characters.
        const std::string page = text.substr(at, text.find(".md", at) + 3 - at);
        ++names;
        EXPECT_TRUE(fs::exists(source / page)) << file.path() << " names " << page;
      }
    }
  }
  EXPECT_GT(names, 5);
}

}  // namespace
}  // namespace game
