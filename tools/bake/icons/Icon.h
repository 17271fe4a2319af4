#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// An icon, a square of 100 pixels, made of one picture or of several "layers" that lie over one
// another as light does. Of each:
//   file    a painted icon of the library loses its frame by itself
//   crop    [left, top, right, bottom]; else a picture is cut to what can be seen
//   hue, saturation, value, tint   as in Recolour.h
//   mirror  "x" or "y"
//   turn    degrees, clockwise
//   zoom    factor
//   outline a path as in SVG, in the icon's pixels: what lies around it is left out
// They lie on black. With a "glow" beside the layers, what is black around them is cut away, and
// that colour shines behind them. With "free" in the table's shared part they lie on nothing: a
// colour can shine behind them in the game, or they can lie on the ground.
Baked BakeIcon(const Row& row, Sources& sources);

}  // namespace bake
