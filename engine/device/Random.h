#pragma once

#include <cstdint>

namespace engine {

// Generates random numbers from a seed. The same seed gives the same numbers on every device and in
// all versions of the game: seeds are saved, and the same results must come out of them years
// later. Never change this class.
class SeededRandom {
 public:
  explicit SeededRandom(std::int32_t seed);

  // Returns a number from 0 to limit - 1. 0 if the limit is 0 or less.
  int Next(int limit);
  // Returns a number from min to max - 1. Returns min if max isn't greater.
  int Next(int min, int max);
  // Returns a number from 0 up to, but not including, 1.
  double NextDouble();

 private:
  std::uint64_t NextBits();

  std::uint64_t state;
};

// Generates random numbers for everything that needn't be repeatable.
class Random {
 public:
  explicit Random(std::uint64_t seed) : state(seed) {}

  // Returns a number from min to max, both included.
  float Range(float min, float max);
  // Returns a number from min to max - 1. Returns min if max isn't greater.
  int Range(int min, int max);
  // Returns a number from 0 to 1, both included.
  float Value() { return Range(0.0f, 1.0f); }

 private:
  std::uint64_t state;
};

// The generator that the whole game uses. It starts with another seed in every run, except in
// tests, which set one.
Random& SharedRandom();
void SeedSharedRandom(std::uint64_t seed);

}  // namespace engine
