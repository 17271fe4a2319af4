#pragma once

#include <cstdlib>

namespace engine {

// How often a test repeats something random: a few times. The environment variable
// QUILLMOR_THOROUGH multiplies that by the number that it holds.
inline int Rounds(int few) {
  const char* factor = std::getenv("QUILLMOR_THOROUGH");
  int times = factor ? std::atoi(factor) : 1;
  return times > 1 ? few * times : few;
}

}  // namespace engine
