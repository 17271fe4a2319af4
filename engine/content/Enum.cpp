/*
 * Turns the text of an enumerator list into pairs of value and name, counting as C++ does, and
 * compares names without regard to case.
 */
#include "engine/content/Enum.h"

#include <algorithm>
#include <charconv>

namespace engine {
namespace {

std::string_view Trim(std::string_view text) {
  auto first = text.find_first_not_of(" \t\n");
  if (first == text.npos) return {};
  return text.substr(first, text.find_last_not_of(" \t\n") - first + 1);
}

char Lower(char c) { return c >= 'A' && c <= 'Z' ? static_cast<char>(c + 'a' - 'A') : c; }

}  // namespace

// Lengths have to match too, and only A to Z are folded.
bool SameLetters(std::string_view a, std::string_view b) {
  return std::equal(a.begin(), a.end(), b.begin(), b.end(),
                    [](char x, char y) { return Lower(x) == Lower(y); });
}

// "A, B = 1 << 3, C" gives A 0, B 8 and C 9: an item without a number continues from the one
// before.
std::vector<std::pair<std::int64_t, std::string>> ParseEnum(std::string_view list) {
  std::vector<std::pair<std::int64_t, std::string>> values;
  std::int64_t next = 0;
  while (!list.empty()) {
    auto end = std::min(list.find(','), list.size());
    std::string_view item = Trim(list.substr(0, end));
    // Without a comma, "end" is already the size, and end + 1 would go past the text.
    list.remove_prefix(std::min(end + 1, list.size()));
    if (item.empty()) continue;  // the last value may be followed by a comma
    auto equals = item.find('=');
    if (equals != item.npos) {
      std::string_view number = Trim(item.substr(equals + 1));
      // Bit flags are written as 1 << n.
      auto shift = number.find("<<");
      // Stops at the first character that isn't a digit, so "1 << 3" gives 1 here.
      std::from_chars(number.data(), number.data() + number.size(), next);
      if (shift != number.npos) {
        std::string_view by = Trim(number.substr(shift + 2));
        int bits = 0;
        std::from_chars(by.data(), by.data() + by.size(), bits);
        next <<= bits;
      }
      item = Trim(item.substr(0, equals));
    }
    values.emplace_back(next++, item);
  }
  return values;
}

}  // namespace engine
