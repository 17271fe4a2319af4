#pragma once

#include "engine/content/Template.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"

namespace game {

// Shows sparks at this position. Each spark has a random color between minColor and maxColor.
void SpawnParticles(engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor);
// Shows sparks from this particle template instead of the usual one. `side` is 1 for sparks that
// fly to the right, and -1 for those that fly to the left.
void SpawnParticles(const engine::TemplateOf<engine::ParticleSystem>& sparks,
                    engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor, float side = 1);

}  // namespace game
