#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for a small sign, made from one or more of the table's shared "shapes", which are
// drawn over one another. A shape is a part of an SVG file, in a square of 32 units. Areas without
// a "fill" of their own get the sign's color. Lines get it with stroke='currentColor'. Fields of a
// row:
//   shapes  their names: "heart plus"
//   colour  "#ffffff" by default
//   plain   true: a single color without shading and outline. White ones are tinted by the game.
//   size    [width, height], if it isn't 32 by 32
//   zoom    pixels per unit of the drawing
//   stands  how many pixels of the sign are in the ground. By default, the pivot is in the middle.
// If a row lacks a field, the value comes from the shared "defaults".
Baked BakeSign(const Row& row, Sources& sources);

}  // namespace bake
