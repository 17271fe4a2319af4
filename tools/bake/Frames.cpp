/*
 * Splits a comma-separated list of names and expands the number range in a name. ExpandFrames cuts
 * out the names one by one, and Expand appends the results to the same vector, in the order of the
 * list.
 */
#include "tools/bake/Frames.h"

#include <charconv>
#include <stdexcept>

namespace bake {
namespace {

void Expand(std::string_view name, std::vector<std::string>& frames) {
  std::size_t open = name.find('{');
  if (open == std::string_view::npos) {
    frames.emplace_back(name);
    return;
  }
  const char* end = name.data() + name.size();
  int from = 0, to = -1;
  auto dash = std::from_chars(name.data() + open + 1, end, from);
  if (dash.ec == std::errc() && dash.ptr != end && *dash.ptr == '-') {
    auto close = std::from_chars(dash.ptr + 1, end, to);
    // With a first number of 0 or more, -1 keeps the loop from running and leads to the error
    // below, just as a reversed range like {4-1} does.
    if (close.ec != std::errc() || close.ptr == end || *close.ptr != '}') to = -1;
    for (int i = from; i <= to; ++i)
      frames.push_back(std::string(name.substr(0, open)) + std::to_string(i) +
                       std::string(close.ptr + 1, end));
  }
  if (to < from) throw std::runtime_error("\"" + std::string(name) + "\" has no range like {1-4}");
}

}  // namespace

std::vector<std::string> ExpandFrames(std::string_view list) {
  std::vector<std::string> frames;
  while (!list.empty()) {
    // After the last comma, find returns npos, which min turns into the length of the rest.
    std::size_t comma = std::min(list.find(','), list.size());
    std::string_view name = list.substr(0, comma);
    list.remove_prefix(std::min(comma + 1, list.size()));
    while (name.starts_with(' ')) name.remove_prefix(1);
    if (!name.empty()) Expand(name, frames);
  }
  if (frames.empty()) throw std::runtime_error("a list of pictures is empty");
  return frames;
}

}  // namespace bake
