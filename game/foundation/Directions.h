#pragma once

#include <vector>

#include "engine/object/Geometry.h"

namespace game {

// Rotates the vector counter-clockwise.
engine::Vector2 Rotate(engine::Vector2 vector, float degrees);

// Returns vectors that fan out clockwise from start towards end, in equal angles. All are as long
// as start. Neither start nor end is among them.
std::vector<engine::Vector2> GetVectorsBetween(int amount, engine::Vector2 start,
                                               engine::Vector2 end);

}  // namespace game
