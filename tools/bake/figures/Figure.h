#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// A fighter, monster, pet or townsman with all its clips, from the figures of the library
// (docs/art.md lists the clips). It faces right; the pivot is where it stands.
//   folder, team, dyes, translucent, scale   what it looks like
//   ramp, hue, saturation, value   as in Recolour.h
//   stands  true: for who only stands in a town, and needs no clips but those that are listed
//   near    true: only its clip "idle", twice as fine, for who is seen close by
//   solid   true: without the half transparent discs that some blades leave behind
//   foot    [x, y]: where it stands, in pixels of its first idle picture
//   move    which of the shared "moves" gives poses to the clips that have no pictures of their own
//   hips    [x, y]: the point between the legs of one that walks on its picture's own legs
//   puppet  how to cut legs that run (Puppet.h)
//   stride  how many units it gets on in one round of "run", which lasts as long as that takes at
//           100 units a second
//   clips   {NAME: {…}}, of each:
//     frames      "wolf-defend-{1-2}, wolf", as in Frames.h
//     seconds     for every picture, or a list
//     hit, steps  the picture at which a blow lands, those at which a foot comes down
//     lunge       how far it throws itself forward when it strikes, in units
//     poses       instead of those of its move (Pose.h; "frame" is the number of the picture)
//     lies        its lowest part is on the ground, however it is turned
//     dropsThings only its body is left
Baked BakeFigure(const Row& row, Sources& sources);

}  // namespace bake
