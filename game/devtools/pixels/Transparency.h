#pragma once

#include "engine/graphics/GpuRenderer.h"

namespace game {

// Finds out how opaque things are by how much of the background shines through: from one picture
// of them over black and one over white.
engine::Pixels CutOut(const engine::Pixels& overBlack, const engine::Pixels& overWhite);

}  // namespace game
