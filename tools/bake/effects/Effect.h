#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Projectiles, hits, explosions, magic: one clip, of a single picture if it stands still.
//   frames, seconds, loop    pictures in their order, as in Frames.h
//   height  of the whole picture, in units
//   turn    degrees, clockwise; projectiles must fly to the right
//   light   true: it brightens what is behind it instead of covering it
//   stands  true: its pivot is its lower end, not its middle
//   shadow  false: without the one that the picture comes with
//   hue, saturation, value, tint   as in Recolour.h
Baked BakeEffect(const Row& row, Sources& sources);

}  // namespace bake
