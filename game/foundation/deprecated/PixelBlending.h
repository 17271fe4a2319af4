// Paints into pictures that are written to files.
#pragma once

#include <span>

#include "engine/object/Color.h"

namespace engine {
struct Pixels;
}

namespace game {

// Lays the colour over what is there already.
void SetPixelBlended(engine::Pixels& pixels, int x, int y, const engine::Color& color);
// A whole block, row by row. Where the colours end, the picture stays as it is.
void SetPixelsBlended(engine::Pixels& pixels, int x, int y, int blockWidth, int blockHeight,
                      std::span<const engine::Color> colors);

}  // namespace game
