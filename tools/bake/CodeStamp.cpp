/*
 * Computes the checksums by which changed code is noticed. CodeStamp starts at one source file,
 * follows the includes of this folder's headers, and feeds each file's text into one running
 * Stamp.
 */
#include "tools/bake/CodeStamp.h"

#include <algorithm>
#include <set>
#include <stdexcept>
#include <string>
#include <vector>

#include "tools/bake/Files.h"

namespace bake {

std::uint64_t Stamp(std::string_view text, std::uint64_t seed) {
  // FNV-1a: good enough to notice a change, and the same on every machine.
  for (unsigned char c : text) seed = (seed ^ c) * 1099511628211u;
  return seed;
}

std::uint64_t CodeStamp(const std::filesystem::path& toolFolder, const std::string& file) {
  static constexpr std::string_view include = "#include \"tools/bake/";
  std::set<std::string> seen = {file};
  std::vector<std::string> open = {file};
  std::uint64_t stamp = Stamp({});
  auto follow = [&](const std::string& name) {
    // Because `seen` admits each name once, headers that include each other don't cause an endless
    // loop.
    if (name != "Recipe.h" && std::filesystem::exists(toolFolder / name) &&
        seen.insert(name).second)
      open.push_back(name);
  };
  while (!open.empty()) {
    std::string text = ReadFile(toolFolder / open.back());
    open.pop_back();
    stamp = Stamp(text, stamp);
    // This is a plain text search, not a preprocessor: an include inside a comment or an inactive
    // #if counts, too.
    for (std::size_t at = text.find(include); at != std::string::npos;
         at = text.find(include, at + 1)) {
      std::size_t begin = at + include.size();
      std::string header = text.substr(begin, text.find('"', begin) - begin);
      follow(header);
      follow(std::filesystem::path(header).replace_extension(".cpp").string());
    }
  }
  return stamp;
}

}  // namespace bake
