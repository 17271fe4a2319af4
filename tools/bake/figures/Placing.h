#pragma once

#include "tools/bake/Picture.h"

namespace bake {

struct Point {
  float x = 0, y = 0;
};

// How to draw a piece of a figure: sheared, scaled and rotated about its point `from`, which comes
// to lie on the point `to` of the canvas. Points are in pixels.
struct Placing {
  Point from, to;
  float turn = 0;  // degrees, clockwise
  float width = 1, height = 1;
  float lean = 0;  // shear: how far the piece moves to the right for each pixel further down
};
void DrawPlaced(Picture& canvas, const Picture& piece, const Placing& placing);

// Turns a picture clockwise about its middle. The result is large enough for all of it.
Picture Turned(const Picture& picture, float degrees);

// The interpolated color at a point between pixels. Transparent outside of the picture.
Pixel Between(const Picture& picture, float x, float y);

// Draws one pixel over another.
Pixel Over(const Pixel& above, const Pixel& below);

}  // namespace bake
