#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Everything that a kind of ground is drawn with, cell by cell (docs/art.md lists the keys):
// earth in ten shapes, the turf on top, the stones of open sides and undersides.
//   texture, ramp           the earth's picture and its colours
//   turf                    a drawing 512 × 128 that loops, its surface 54 pixels below its top
//   turfEnd                 what covers its left end: a drawing 64 × 160, the earth's corner in the
//                           middle, 64 pixels below its top
//   earthGrade, turfGrade   as for a drawing
Baked BakeGround(const Row& row, Sources& sources);

// A one-way platform in cells: left, middle and right parts, with tufts of grass behind the boards
// when "tufts" names a drawing like turf. KEY_left_0 … KEY_right_5; the number is the column
// modulo 6.
Baked BakePlatform(const Row& row, Sources& sources);

}  // namespace bake
