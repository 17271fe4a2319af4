#pragma once

#include <vector>

#include "engine/object/Geometry.h"

namespace game {

// Counter-clockwise, by so many degrees.
engine::Vector2 Rotate(engine::Vector2 vector, float degrees);

// Fans out from one direction clockwise towards another: this many vectors between the two, in
// equal steps, all as long as the start. Neither end is among them.
std::vector<engine::Vector2> GetVectorsBetween(int amount, engine::Vector2 start,
                                               engine::Vector2 end);

}  // namespace game
