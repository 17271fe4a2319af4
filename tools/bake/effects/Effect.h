#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Projectiles, hits, explosions, magic: one clip, of a single picture if it stands still.
//   frames, seconds, loop    pictures in their order, as in Frames.h
//   height  of the whole picture, in units
//   turn    degrees, clockwise; projectiles must fly to the right
//   light   true: it brightens what is behind it instead of covering it
//   at      where it belongs: ground, foot, centre, head or hand. The pivot of one at the ground or
//           the feet is its lower end, else the middle.
//   shadow  false: without the one that the picture comes with
//   hue, saturation, value, tint   as in Recolour.h
// What the game does with it while it is seen are facts: spin (degrees a second), grow and rise
// (units a second), orbit (how many circle around), opacity, fade (seconds), falls, stays (on its
// last picture).
Baked BakeEffect(const Row& row, Sources& sources);

}  // namespace bake
