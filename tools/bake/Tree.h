#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// A trunk from a library with leaf clusters of our own, in two sprites: KEY holds the trunk and the
// leaves behind it, KEY_crown those in front with the shade they throw, to be drawn at the same
// place and moved a little by the wind.
//   shape  one of the shared "shapes": {trunk, leaves: [{leaves, x, y, scale, mirror, behind}]},
//          places in pixels of the trunk's picture
//   scale, grade, stands  as for a drawing
Baked BakeTree(const Row& row, Sources& sources);

}  // namespace bake
