/*
 * Finds the source files of a row and checks the names of its fields. Both functions throw errors
 * that name the culprit, so that a mistake in an art table is easy to find.
 */
#include "tools/bake/Recipe.h"

#include <algorithm>
#include <stdexcept>

namespace bake {

Sources::Sources(const Libraries& libraries, std::filesystem::path ownFolder)
    : libraries(libraries), ownFolder(std::move(ownFolder)) {}

std::filesystem::path Sources::Find(const std::string& name) {
  std::filesystem::path path = ownFolder / name;
  std::string advice;
  // The part before the first colon is the library, and the rest is a path in its folder. A name
  // without a colon keeps the path in our own folder.
  if (std::size_t colon = name.find(':'); colon != std::string::npos) {
    auto library = libraries.find(name.substr(0, colon));
    if (library == libraries.end())
      throw std::runtime_error("\"" + name + "\": no library of that name in libraries.json");
    path = library->second.folder / name.substr(colon + 1);
    advice = " (of the package " + library->second.package + ")";
  }
  if (!std::filesystem::is_regular_file(path))
    throw std::runtime_error("missing source " + path.string() + advice);
  // Only files that exist get here, and a file that is requested twice is listed once.
  if (std::ranges::find(used, path) == used.end()) used.push_back(path);
  return path;
}

void AllowOnly(const nlohmann::ordered_json& data,
               std::initializer_list<std::string_view> members) {
  for (const auto& [name, value] : data.items()) {
    if (std::ranges::find(members, name) != members.end()) continue;
    std::string known;
    for (std::string_view member : members) known += " " + std::string(member);
    throw std::runtime_error("unknown member \"" + name + "\"; known are" + known);
  }
}

}  // namespace bake
