#pragma once

#include "tools/bake/Picture.h"

namespace bake {

// Doubles the size of a picture whose pixels were set by hand. Edges that run across pixels become
// smooth lines instead of stairs, and colors stay as they are.
Picture Doubled(const Picture& picture);

// Makes a picture four times as large, and soft like a painting.
Picture Painted(const Picture& picture);
// Like Painted, but makes the picture eight times as large.
Picture PaintedNear(const Picture& picture);

}  // namespace bake
