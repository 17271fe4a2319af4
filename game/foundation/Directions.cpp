/*
 * Turns vectors by sine and cosine, which keeps their length.
 */
#include "game/foundation/Directions.h"

#include <algorithm>
#include <cmath>

namespace game {

engine::Vector2 Rotate(engine::Vector2 vector, float degrees) {
  const float angle = degrees * engine::degreesToRadians;
  const float c = std::cos(angle), s = std::sin(angle);
  return {vector.x * c - vector.y * s, vector.x * s + vector.y * c};
}

std::vector<engine::Vector2> GetVectorsBetween(int amount, engine::Vector2 start,
                                               engine::Vector2 end) {
  double lengths = std::sqrt(static_cast<double>(start.LengthSquared()) * end.LengthSquared());
  double angle = 0;
  // A zero vector leaves the angle at 0, so the results equal start. The clamp stops rounding from
  // pushing the quotient beyond 1, where acos gives NaN.
  if (lengths >= 1e-15) angle = std::acos(std::clamp(Dot(start, end) / lengths, -1.0, 1.0));
  // Two vectors within 90 degrees make three gaps of 30, so they lie at 30 and 60.
  auto step = static_cast<float>(angle / (amount + 1));
  float c = std::cos(step), s = std::sin(step);

  std::vector<engine::Vector2> vectors;
  engine::Vector2 current = start;
  for (int i = 0; i < amount; ++i) {
    current = {current.x * c + current.y * s, current.y * c - current.x * s};
    vectors.push_back(current);
  }
  return vectors;
}

}  // namespace game
