#pragma once

#include "tools/bake/Picture.h"
#include "tools/bake/Recipe.h"

namespace bake {

// Makes a picture from a source file. `data` says how. These steps are done in this order, and all
// except "file" can be left out:
//   file    what to load
//   crop    [left, top, right, bottom]
//   mirror  true: puts the mirror image beside the picture, so that the result can be repeated
//   ramp    {colours, strength, lift, size}: see Ramped
//   tile    [width, height] of an area to fill with copies of the picture, edge to edge
//   arches  {width, top, bottom, every, first, edge}: openings with round tops in a wall
//   mask    a drawing whose opacity cuts the picture out
//   part    {mask, grade}: changes the colors only where the drawing "mask" covers the picture
//   scale   a factor; drawings are rendered at that size, other files are resampled
//   grade   changes of color: {saturation, gamma, multiply, haze: [color, share]}, or the name of
//           one of the "grades" in the table's shared part
//   paint   fills the whole shape with this color
//   dusk    [[height from 0 to 1, [red, green, blue]], …]: factors for the colors, from the top
//           to the bottom
//   blur    in pixels
Picture MakePicture(const nlohmann::ordered_json& data, const nlohmann::ordered_json& shared,
                    Sources& sources);

// Gives each pixel a color of the ramp, a list of colors from dark to light, according to its
// lightness. The darkest pixels of the picture count as 0, and the lightest as 1. Before the color
// is looked up, this lightness is multiplied by `strength`, and `lift` is added. With `size`, the
// picture is first scaled to [width, height].
Picture Ramped(const Picture& picture, const nlohmann::ordered_json& ramp);

Grade ReadGrade(const nlohmann::ordered_json& data, const nlohmann::ordered_json& shared);

// Art recipe for one sprite. The row has the same fields as the data of MakePicture, and these:
//   stands  how many pixels of the sprite are below the ground. The pivot is at the ground's
//           height, in the middle.
//   pivot   [x, y] in pixels from the lower left. Without "stands" and "pivot", the pivot is in
//           the center.
//   border  [left, top, right, bottom] or one number, in pixels before scaling
//   trim, tiles, pixelsPerUnit   as in Sprite
// If a row lacks a field, the value comes from "defaults" in the table's shared part.
Baked BakeDrawing(const Row& row, Sources& sources);

// Art recipe for a clip whose frames are drawings:
//   {"frames": ["svg/flame1.svg", …], "seconds": 0.1, …}
// All other fields of a drawing apply to each frame. With "loop": false the clip stops at its end.
// The row's key is the name of the clip. Its sprites are called KEY_1, KEY_2 and so on.
Baked BakeFlicker(const Row& row, Sources& sources);

}  // namespace bake
