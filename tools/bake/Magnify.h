#pragma once

#include "tools/bake/Picture.h"

namespace bake {

// Twice the size, for pictures whose pixels were set by hand: edges that run across pixels become
// smooth lines instead of stairs, and colours stay as they are.
Picture Doubled(const Picture& picture);

// Four times the size, with the softness of a painting.
Picture Painted(const Picture& picture);
// Eight times.
Picture PaintedNear(const Picture& picture);

}  // namespace bake
