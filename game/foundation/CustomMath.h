#pragma once

#include "engine/object/Geometry.h"

namespace game {

struct CustomMath {
  static constexpr float GetHigher(float a, float b) { return a < b ? b : a; }

  // A point of a quadratic Bezier curve from p0 to p2. t goes from 0 to 1.
  static constexpr engine::Vector2 CalculateQuadraticCurve(engine::Vector2 p0, engine::Vector2 p1,
                                                           engine::Vector2 p2, float t) {
    return Lerp(Lerp(p0, p1, t), Lerp(p1, p2, t), t);
  }
};

}  // namespace game
