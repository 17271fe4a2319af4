#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for all sprites of one kind of ground, cell by cell: earth in ten shapes, the turf on
// top, and the stones on open sides and undersides. docs/art-keys.md lists the keys of these
// sprites. Fields of a row:
//   texture, ramp           the picture of the earth, and its colors
//   turf                    a drawing of 512 × 128 pixels that can be repeated. Its surface is
//                           54 pixels below its top.
//   turfEnd                 a drawing of 64 × 160 pixels that covers the turf's left end. The
//                           corner of the earth is in its middle, 64 pixels below its top.
//   earthGrade, turfGrade   as "grade" in a drawing
Baked BakeGround(const Row& row, Sources& sources);

// Art recipe for the sprites of a one-way platform: its left, middle and right part. Each of them
// has six variants, so that neighbours differ. The keys are KEY_left_0 to KEY_right_5. The field
// "tufts" can name a drawing like "turf", for grass behind the boards.
Baked BakePlatform(const Row& row, Sources& sources);

}  // namespace bake
