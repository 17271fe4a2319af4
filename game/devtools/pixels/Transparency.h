#pragma once

#include "engine/graphics/GpuRenderer.h"

namespace game {

// Calculates an image with transparency from two images of the same scene, one over a black
// background and one over a white one. The more a pixel differs between them, the more transparent
// it is.
engine::Pixels CutOut(const engine::Pixels& overBlack, const engine::Pixels& overWhite);

}  // namespace game
