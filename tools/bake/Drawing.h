#pragma once

#include "tools/bake/Picture.h"
#include "tools/bake/Recipe.h"

namespace bake {

// Makes a picture from a source file, in this order. All members except "file" can be left out:
//   file    what to load
//   crop    [left, top, right, bottom]
//   mirror  true: puts the mirror image beside the picture, so that the result can be repeated
//   ramp    {colours, strength, lift, size}: see Ramped
//   tile    [width, height] of an area to fill with copies of the picture, edge to edge
//   arches  {width, top, bottom, every, first, edge}: openings with round tops in a wall
//   mask    a drawing whose opacity cuts the picture out
//   part    {mask, grade}: another grade for the part that a drawing covers
//   scale   a factor; drawings are rendered at that size, other files are resampled
//   grade   {saturation, gamma, multiply, haze: [color, share]}, or the name of a shared grade
//   paint   a color for the whole shape
//   dusk    [[height from 0 to 1, [red, green, blue]], …]: factors for the colors, from the top
//           to the bottom
//   blur    in pixels
Picture MakePicture(const nlohmann::ordered_json& data, const nlohmann::ordered_json& shared,
                    Sources& sources);

// Replaces the colors of a picture by those of the ramp, a list of colors from dark to light,
// according to their lightness. The darkest part of the picture counts as 0 and the lightest as 1.
// This lightness is multiplied by `strength`, and then `lift` is added.
Picture Ramped(const Picture& picture, const nlohmann::ordered_json& ramp);

Grade ReadGrade(const nlohmann::ordered_json& data, const nlohmann::ordered_json& shared);

// Makes one sprite from a picture as above. More members:
//   stands  how many pixels of the sprite are in the ground. The pivot is there, in the middle.
//   pivot   [x, y] in pixels from the lower left. Without "stands" and "pivot" it is the center.
//   border  [left, top, right, bottom] or one number, in pixels before scaling
//   trim, tiles, pixelsPerUnit   as in Sprite
// A row that lacks a member gets it from the "defaults" in the table's shared part, if it is there.
Baked BakeDrawing(const Row& row, Sources& sources);

// Makes a clip whose frames are drawings: {"frames": ["svg/flame1.svg", …], "seconds": 0.1, …}. The
// other members of a drawing apply to all frames. With "loop": false the clip ends. The clip has
// the key KEY, and its sprites have KEY_1, KEY_2 and so on.
Baked BakeFlicker(const Row& row, Sources& sources);

}  // namespace bake
