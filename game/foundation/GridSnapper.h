#pragma once

#include <cmath>

#include "engine/object/Geometry.h"

namespace game {

// Returns the nearest point of a grid. A position halfway between two lines goes to the even one:
// 2.5 to 2, 3.5 to 4.
inline engine::Vector2 SnapToGrid(engine::Vector2 position, float cellSize,
                                  engine::Vector2 offset = {}) {
  engine::Vector2 cells = (position - offset) / cellSize;
  return offset + engine::Vector2{std::nearbyint(cells.x), std::nearbyint(cells.y)} * cellSize;
}

}  // namespace game
