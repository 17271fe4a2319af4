#pragma once

#include "tools/bake/Picture.h"

namespace bake {

// Doubles the size of pixel art. Slanted edges become smooth lines instead of stair steps, and
// colors stay as they are.
Picture Doubled(const Picture& picture);

// Makes pixel art four times as large, and soft like a painting.
Picture Painted(const Picture& picture);
// Like Painted, but makes the picture eight times as large.
Picture PaintedNear(const Picture& picture);

}  // namespace bake
