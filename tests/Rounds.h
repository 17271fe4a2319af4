#pragma once

#include <cstdlib>

namespace engine {

// Returns how often a test repeats something random. That is the given number, multiplied by the
// environment variable QUILLMOR_THOROUGH if that is set.
inline int Rounds(int few) {
  const char* factor = std::getenv("QUILLMOR_THOROUGH");
  int times = factor ? std::atoi(factor) : 1;
  return times > 1 ? few * times : few;
}

}  // namespace engine
