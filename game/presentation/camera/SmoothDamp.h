#pragma once

#include <algorithm>
#include <cmath>

namespace game {

// Returns the next value on the way from `current` to `target`. The value moves like a damped
// spring: fast at first, then slower, without going beyond the target. `velocity` keeps the speed
// from one call to the next, so always pass the same variable. The formula is derived in "Game
// Programming Gems 4".
inline float SmoothDamp(float current, float target, float& velocity, float smoothTime,
                        float maxSpeed, float delta) {
  smoothTime = std::max(0.0001f, smoothTime);
  float omega = 2 / smoothTime;
  float k = omega * delta;
  float decay = 1 / (1 + k + 0.48f * k * k + 0.235f * k * k * k);
  float change = std::clamp(current - target, -maxSpeed * smoothTime, maxSpeed * smoothTime);
  float goal = current - change;
  float step = (velocity + omega * change) * delta;
  velocity = (velocity - omega * step) * decay;
  float result = goal + (change + step) * decay;
  if ((target > current) == (result > target)) {
    velocity = 0;
    return target;
  }
  return result;
}

}  // namespace game
