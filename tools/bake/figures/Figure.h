#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// A fighter, monster, pet or townsman with all its clips, from the figures of the library
// (docs/art.md lists the clips). It faces right; the pivot is where it stands.
//   folder, team, dyes, hue, saturation, value, translucent, scale   what it looks like
//   foot    [x, y]: where it stands, in pixels of its first idle picture
//   move    which of the shared "moves" gives poses to the clips that have no pictures of their own
//   hips    [x, y]: the point between the legs of one that walks on its picture's own legs
//   puppet  how to cut legs that run (Puppet.h)
//   stride  how many units it gets on in one round of "run"
//   clips   {NAME: {frames: "wolf-defend-{1-2}, wolf", seconds, hit, …}}
Baked BakeFigure(const Row& row, Sources& sources);

}  // namespace bake
