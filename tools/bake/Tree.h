#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for a tree, made of a trunk from an art library and of leaf clusters that we drew. The
// sprite KEY has the trunk and the leaves behind it. KEY_crown has the leaves in front, with the
// shade that they throw. The game draws both at the same position, and lets the crown sway a little
// in the wind. Fields of a row:
//   shape  one of the shared "shapes": {trunk, leaves: [{leaves, x, y, scale, mirror, behind}]}.
//          Positions are in pixels of the trunk's picture.
//   scale, grade, stands  as for a drawing
Baked BakeTree(const Row& row, Sources& sources);

}  // namespace bake
