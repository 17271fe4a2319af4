#pragma once

#include <cstdint>

namespace engine {

// Numbers that follow from a seed, the same on every machine and for good: seeds are saved, and
// what was rolled from them must come out again years later. Never change this.
class SeededRandom {
 public:
  explicit SeededRandom(std::int32_t seed);

  // From 0 to below the limit; 0 for a limit of 0 or less.
  int Next(int limit);
  // From min to below max; min when that leaves nothing.
  int Next(int min, int max);
  // From 0 to below 1.
  double NextDouble();

 private:
  std::uint64_t NextBits();

  std::uint64_t state;
};

// The engine's source of chance.
class Random {
 public:
  explicit Random(std::uint64_t seed) : state(seed) {}

  // Both ends can come out.
  float Range(float min, float max);
  // From min to below max; min when that leaves nothing.
  int Range(int min, int max);
  // From 0 to 1, both included.
  float Value() { return Range(0.0f, 1.0f); }

 private:
  std::uint64_t state;
};

// The one that everything uses. Begins differently in every run; tests set a seed.
Random& SharedRandom();
void SeedSharedRandom(std::uint64_t seed);

}  // namespace engine
