/*
 * Both generators advance a 64-bit state through Step and scale the resulting bits to the wanted
 * range. They share Between for whole numbers, so changing it or Step also changes what saved
 * seeds produce.
 */
#include "engine/device/Random.h"

#include <random>

namespace engine {
namespace {

// The SplitMix64 algorithm by Steele, Lea and Flood.
std::uint64_t Step(std::uint64_t& state) {
  state += 0x9e3779b97f4a7c15u;
  std::uint64_t bits = state;
  bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9u;
  bits = (bits ^ (bits >> 27)) * 0x94d049bb133111ebu;
  return bits ^ (bits >> 31);
}

// Returns a number from min to max - 1. Works for all ints, even if they are 2^32 apart.
int Between(std::uint64_t bits, int min, int max) {
  auto range = static_cast<std::uint64_t>(std::int64_t{max} - min);
  // Scales the upper 32 bits: with 0 to 6 and 0x80000000, 2^31 * 6 / 2^32 gives 3. The range is
  // below 2^32, so the product fits into 64 bits.
  return static_cast<int>(min + static_cast<std::int64_t>((bits >> 32) * range >> 32));
}

std::uint64_t SeedFromSystem() {
  std::random_device device;
  return (static_cast<std::uint64_t>(device()) << 32) | device();
}

}  // namespace

// The detour through uint32_t prevents sign extension: -1 becomes 0xffffffff.
SeededRandom::SeededRandom(std::int32_t seed) : state(static_cast<std::uint32_t>(seed)) {}

std::uint64_t SeededRandom::NextBits() { return Step(state); }

int SeededRandom::Next(int limit) { return Next(0, limit); }

int SeededRandom::Next(int min, int max) {
  // Drawn even for an empty range, so that later numbers don't depend on the limits.
  std::uint64_t bits = NextBits();
  return max <= min ? min : Between(bits, min, max);
}

double SeededRandom::NextDouble() { return static_cast<double>(NextBits() >> 11) * 0x1p-53; }

float Random::Range(float min, float max) {
  // A float holds each whole number up to 2^24 exactly, so both 0 and 1 can come out.
  constexpr std::uint64_t steps = 1 << 24;
  auto share = static_cast<float>(Step(state) % (steps + 1)) / static_cast<float>(steps);
  return std::lerp(min, max, share);
}

int Random::Range(int min, int max) {
  std::uint64_t bits = Step(state);
  return max <= min ? min : Between(bits, min, max);
}

Random& SharedRandom() {
  static Random random(SeedFromSystem());
  return random;
}

void SeedSharedRandom(std::uint64_t seed) { SharedRandom() = Random(seed); }

}  // namespace engine
