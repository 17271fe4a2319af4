#pragma once

#include "tools/bake/Picture.h"

namespace bake {

struct Point {
  float x = 0, y = 0;
};

// How a piece of a figure is put onto a picture: stretched and leaned about one of its own points,
// turned about it, and laid down with that point at a certain place. Points are in pixels.
struct Placing {
  Point from, to;
  float turn = 0;  // degrees, clockwise
  float width = 1, height = 1;
  float lean = 0;  // how far it moves to the right for each pixel further down
};
void DrawPlaced(Picture& canvas, const Picture& piece, const Placing& placing);

// The colour at a place between pixels; transparent outside.
Pixel Between(const Picture& picture, float x, float y);

// Draws one pixel over another.
Pixel Over(const Pixel& above, const Pixel& below);

}  // namespace bake
