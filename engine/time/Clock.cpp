#include "engine/time/Clock.h"

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

// Allows for rounding errors, in seconds. Without it, a frame of exactly one step length would
// sometimes miss its step.
constexpr double tolerance = 1e-9;

}  // namespace

void Clock::BeginFrame(double realSeconds) {
  realDelta = std::max(realSeconds, 0.0);
  realTime += realDelta;
  delta = std::min(realDelta, longestFrame) * scale;
  time += delta;
  unspent += delta;
  ++frames;
}

bool Clock::BeginStep() {
  if (scale <= 0 || unspent + tolerance < stepLength) return false;
  unspent = std::max(unspent - stepLength, 0.0);
  ++steps;
  return true;
}

std::int64_t Clock::StepsIn(double seconds) {
  // Subtract a small tolerance. Seconds often come from a float, and 0.1f is a little more than
  // 0.1.
  return static_cast<std::int64_t>(std::ceil(seconds / stepLength - 1e-4));
}

}  // namespace engine
