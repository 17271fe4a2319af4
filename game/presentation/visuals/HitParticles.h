#pragma once

#include "engine/content/Template.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/object/Color.h"
#include "engine/object/Geometry.h"

namespace game {

// Sparks at a place, each of a colour between these two.
void SpawnParticles(engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor);
// The same with sparks of their own, which fly to the right (1) or to the left (-1).
void SpawnParticles(const engine::TemplateOf<engine::ParticleSystem>& sparks,
                    engine::Vector2 position, const engine::Color& minColor,
                    const engine::Color& maxColor, float side = 1);

}  // namespace game
