// Draws into images in memory, which are then written to files.
#pragma once

#include <span>

#include "engine/object/Color.h"

namespace engine {
struct Pixels;
}

namespace game {

// Blends the color over the pixel's present color.
void SetPixelBlended(engine::Pixels& pixels, int x, int y, const engine::Color& color);
// Blends a block of pixels, row by row. If there are fewer colors than pixels, the remaining pixels
// don't change.
void SetPixelsBlended(engine::Pixels& pixels, int x, int y, int blockWidth, int blockHeight,
                      std::span<const engine::Color> colors);

}  // namespace game
