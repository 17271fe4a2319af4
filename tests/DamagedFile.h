#pragma once

#include <algorithm>
#include <filesystem>
#include <string>

#include "engine/device/Files.h"
#include "engine/device/Random.h"

namespace engine {

// What disks do to files: a flipped bit, a cut, zeros, or nothing left at all.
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

}  // namespace engine
