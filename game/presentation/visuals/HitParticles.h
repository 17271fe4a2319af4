#pragma once

#include "engine/object/Color.h"
#include "engine/object/Geometry.h"

namespace game {

// Sparks at a place, each of a colour between these two.
void SpawnParticles(engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor);

}  // namespace game
