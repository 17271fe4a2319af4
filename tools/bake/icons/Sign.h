#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Makes a small sign from one or more of the table's shared "shapes", which are drawn over one
// another. A shape is a part of an SVG file, in a square of 32 units. It is filled with the sign's
// color unless it names another, and draws lines in that color with stroke='currentColor'.
//   shapes  their names: "heart plus"
//   colour  "#ffffff" by default
//   plain   true: a single color without shading and outline. White ones are tinted by the game.
//   size    [width, height], if it isn't 32 by 32
//   zoom    pixels per unit of the drawing
//   stands  how many pixels of the sign are in the ground. By default, the pivot is in the middle.
// A row that lacks a member gets it from the shared "defaults".
Baked BakeSign(const Row& row, Sources& sources);

}  // namespace bake
