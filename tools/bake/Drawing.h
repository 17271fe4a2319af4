#pragma once

#include "tools/bake/Picture.h"
#include "tools/bake/Recipe.h"

namespace bake {

// Turns a source picture into a finished one, in this order; what isn't named is left out:
//   file    what to load
//   crop    [left, top, right, bottom]
//   mirror  true: the picture and its mirror image side by side, which loops
//   ramp    {colours, strength, lift, size}: the lightness looked up in a row of colours
//   tile    [width, height] to fill with the picture, edge to edge
//   arches  {width, top, bottom, every, first, edge}: round-topped openings in a wall
//   mask    a drawing whose opacity cuts the picture out
//   part    {mask, grade}: a grade of its own for what that drawing covers
//   scale   drawings are rendered at that size, others resampled
//   grade   {saturation, gamma, multiply, haze: [colour, share]}, or the name of a shared one
//   paint   a colour for the whole shape
//   dusk    [[height from 0 to 1, [red, green, blue]], …]: multiplies from the top down
//   blur    in pixels
Picture MakePicture(const nlohmann::ordered_json& data, const nlohmann::ordered_json& shared,
                    Sources& sources);

// Draws the lightness of a picture in a row of colours, dark to light. The source's darkest and
// lightest parts become 0 and 1; then times `strength` plus `lift`.
Picture Ramped(const Picture& picture, const nlohmann::ordered_json& ramp);

Grade ReadGrade(const nlohmann::ordered_json& data, const nlohmann::ordered_json& shared);

// One sprite: a picture as above, and
//   stands  how many pixels of it are in the ground; the pivot is there, in the middle. Else:
//   pivot   [x, y] in pixels from the lower left; without either it is the centre
//   border  [left, top, right, bottom] or one number, in pixels before scaling
//   trim, tiles, pixelsPerUnit as in Sprite
// Members of the table's shared "defaults" count for each row that doesn't name them.
Baked BakeDrawing(const Row& row, Sources& sources);

// Several drawings as the frames of a clip: {"frames": ["svg/flame1.svg", …], "seconds": 0.1, …}
// with the members of a drawing for all of them, and "loop": false for one that ends. Sprites are
// KEY_1, KEY_2 …, the clip is KEY.
Baked BakeFlicker(const Row& row, Sources& sources);

}  // namespace bake
