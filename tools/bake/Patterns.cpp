/*
 * Turns one table row into JSON files by filling words into a file name and an asset pattern.
 * BakeFromPattern first collects one set of words for each combination of list entries, then fills
 * both patterns once per set. The Fill for Json walks through the asset and hands its texts to the
 * Fill for strings, which throws if a word has no value.
 */
#include "tools/bake/Patterns.h"

#include <stdexcept>

namespace bake {
namespace {

using Json = nlohmann::ordered_json;

std::string Fill(const std::string& text, const Json& words) {
  std::string filled;
  for (std::size_t at = 0; at < text.size();) {
    const auto open = text.find('{', at), close = text.find('}', at);
    if (open == std::string::npos || close == std::string::npos) return filled + text.substr(at);
    const std::string word = text.substr(open + 1, close - open - 1);
    if (!words.contains(word)) throw std::runtime_error("there is no value for {" + word + "}");
    const Json& value = words[word];
    filled += text.substr(at, open - at);
    filled += value.is_string() ? value.get<std::string>() : value.dump();
    at = close + 1;
  }
  return filled;
}

// Only values are filled; the names of fields are copied as they are.
Json Fill(const Json& pattern, const Json& words) {
  if (pattern.is_string()) {
    const auto text = pattern.get<std::string>();
    // The first closing brace must also be the last character, so "{a}{b}" is not one word and
    // becomes a joined text.
    const bool isOneWord =
        text.size() > 2 && text.front() == '{' && text.find('}') + 1 == text.size();
    if (isOneWord && words.contains(text.substr(1, text.size() - 2))) {
      return words[text.substr(1, text.size() - 2)];
    }
    return Fill(text, words);
  }
  if (!pattern.is_structured()) return pattern;
  Json filled = pattern.is_array() ? Json::array() : Json::object();
  for (const auto& [name, value] : pattern.items()) {
    if (pattern.is_array()) {
      filled.push_back(Fill(value, words));
    } else {
      filled[name] = Fill(value, words);
    }
  }
  return filled;
}

}  // namespace

Baked BakeFromPattern(const Row& row, Sources&) {
  Json usual = row.shared.value("usual", Json::object());
  // Later updates win: the row replaces usual values, and list entries replace both.
  usual.update(row.data);
  std::vector<Json> all{std::move(usual)};
  // Each call multiplies the sets: a row with two levels and a shared list of two rarities goes
  // from 1 set to 2 and then 4. An empty list leaves no sets, so the row makes no files.
  auto multiply = [&all](const Json& list) {
    std::vector<Json> more;
    for (const Json& words : all) {
      for (const Json& each : list) {
        more.push_back(words);
        more.back().update(each);
      }
    }
    all = std::move(more);
  };
  if (row.data.contains("each")) multiply(row.data["each"]);
  if (row.shared.contains("each")) {
    for (const Json& list : row.shared["each"]) multiply(list);
  }
  Baked baked;
  for (const Json& words : all) {
    const std::string file = Fill(row.shared.at("file").get<std::string>(), words);
    baked.files.push_back(
        {"content/" + file + ".json", Fill(row.shared.at("asset"), words).dump(1) + "\n"});
  }
  return baked;
}

}  // namespace bake
