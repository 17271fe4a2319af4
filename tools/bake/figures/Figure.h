#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for a hero, monster, companion or NPC with all its clips, made from figures of the art
// library "wesnoth". docs/art-keys.md lists the clips. Figures face right, and their pivot is the
// point where they stand. Fields of a row:
//   folder, team, dyes, translucent, scale   the look: pictures, colors and size
//   ramp, hue, saturation, value   as in Recolour.h
//   stands  true: a figure that only stands in a town has no clips but those in "clips"
//   near    true: only the clip "idle" at twice the resolution, for figures that are seen close by
//   solid   true: removes the half transparent traces that some blades leave behind
//   foot    [x, y]: the point where the figure stands, in pixels of its first idle picture
//   move    one of the shared "moves": has the poses for clips without pictures of their own
//   hips    [x, y]: the point between the legs, for figures that walk on painted legs (Walker.h)
//   puppet  how to cut out legs that can run (Puppet.h)
//   stride  how many world units the figure moves on in one round of "run". The clip lasts as
//           long as that takes at 100 units per second.
//   clips   {NAME: {…}}, and for each clip:
//     frames      "wolf-defend-{1-2}, wolf", as in Frames.h
//     seconds     for every picture, or a list
//     hit, steps  the number of the picture in which an attack hits, and of those in which a foot
//                 comes down
//     lunge       how far the figure throws itself forward in an attack, in world units
//     poses       replace those of its "move" (see Pose.h). "frame" is the number of the picture.
//     lies        true: the lowest part of the figure is on the ground, even if the figure is
//                 turned
//     dropsThings true: removes weapons and everything else that isn't connected to the body
Baked BakeFigure(const Row& row, Sources& sources);

}  // namespace bake
