#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Makes a tree of a trunk from a library and leaf clusters of our own. KEY is a sprite with the
// trunk and the leaves behind it. KEY_crown has the leaves in front, with the shade that they
// throw. The game draws it at the same position, and moves it a little in the wind.
//   shape  one of the shared "shapes": {trunk, leaves: [{leaves, x, y, scale, mirror, behind}]}.
//          Positions are in pixels of the trunk's picture.
//   scale, grade, stands  as for a drawing
Baked BakeTree(const Row& row, Sources& sources);

}  // namespace bake
