#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// A small sign, drawn from the table's shared "shapes", one over the other. A shape is a piece of
// an SVG in a square of 32; it is filled with the sign's colour unless it names another, and can
// draw lines in it with stroke='currentColor'.
//   shapes  their names: "heart plus"
//   colour
//   plain   true: in one colour, without shading and outline; white ones are for the game to tint
//   size    [width, height], if not 32
//   zoom    pixels for one of the drawing's
//   stands  how many pixels of it are in the ground; else the pivot is its middle
// Members of the shared "defaults" count for each row that doesn't name them.
Baked BakeSign(const Row& row, Sources& sources);

}  // namespace bake
