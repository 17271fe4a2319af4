#pragma once

#include "tools/bake/Recipe.h"

namespace bake {

// Art recipe for an icon, a square of 100 pixels, made from one picture or from several "layers".
// Layers are mixed like light: each pixel shows the brightest of their colors. Fields of each
// layer:
//   file    the picture. Painted icons of the library "wesnoth" lose their frame automatically.
//   crop    [left, top, right, bottom]. By default, transparent margins are cut off.
//   hue, saturation, value, tint   as in Recolour.h
//   mirror  "x" or "y"
//   turn    degrees, clockwise
//   zoom    factor
//   outline a path as in SVG, in pixels of the icon. Everything outside of it is left out.
// The background is black with a faint glow. If the row has a color as "glow" beside "layers", this
// color replaces the black. With "free" in the table's shared part, the background is transparent,
// for icons that lie on the ground or get their color in the game.
Baked BakeIcon(const Row& row, Sources& sources);

}  // namespace bake
