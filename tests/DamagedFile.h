#pragma once

#include <algorithm>
#include <filesystem>
#include <string>

#include "engine/device/Files.h"
#include "engine/device/Random.h"

namespace engine {

// Damages a file as a failing disk can: flips a bit, cuts the end off, fills the end with zeros, or
// empties the file. The seed decides which of these, and where.
inline void DamageFile(const std::filesystem::path& file, int seed) {
  SeededRandom random(seed);
  std::string text = ReadFile(file).value();
  auto at = static_cast<std::size_t>(random.Next(static_cast<int>(text.size())));
  if (seed % 8 < 5) {
    text[at] ^= static_cast<char>(1 << random.Next(8));
  } else if (seed % 8 == 5) {
    text.resize(at);
  } else if (seed % 8 == 6) {
    std::fill(text.begin() + static_cast<std::ptrdiff_t>(at), text.end(), '\0');
  } else {
    text.clear();
  }
  WriteFile(file, text);
}

// Makes up to four random edits in a text, to test how well the damaged text is read. Each edit
// replaces, deletes, repeats or inserts a few bytes, or cuts off the end of the text.
inline std::string Mutate(std::string text, SeededRandom& random) {
  static const std::string spice = "{}[]\",:0123456789.-eE+nulltrue\\\x80\xff\n ";
  for (int count = 1 + random.Next(4); count > 0 && !text.empty(); --count) {
    auto at = static_cast<std::size_t>(random.Next(static_cast<int>(text.size())));
    auto length = static_cast<std::size_t>(1 + random.Next(12));
    char other = spice[static_cast<std::size_t>(random.Next(static_cast<int>(spice.size())))];
    switch (random.Next(5)) {
      case 0:
        text[at] = other;
        break;
      case 1:
        text.erase(at, length);
        break;
      case 2:
        text.insert(at, text.substr(at, length));
        break;
      case 3:
        text.insert(at, length, other);
        break;
      default:
        text.resize(at);
    }
  }
  return text;
}

}  // namespace engine
