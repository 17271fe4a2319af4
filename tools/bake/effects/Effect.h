#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for a clip of a projectile, a hit, an explosion or a spell. It can also be a single
// picture, which stands still. Fields of a row:
//   frames  the pictures in their order, as in Frames.h
//   seconds, loop   duration of each frame, and whether the clip begins again at its end
//   height  of the whole picture, in world units
//   turn    degrees, clockwise. Projectiles must fly to the right.
//   light   true: the effect brightens what is behind it instead of covering it
//   stands  true: the pivot is at the lower end instead of the middle
//   shadow  false: removes the shadow that is painted in the picture
//   hue, saturation, value, tint   as in Recolour.h
Baked BakeEffect(const Row& row, Sources& sources);

}  // namespace bake
