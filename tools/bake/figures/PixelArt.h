#pragma once

#include <array>
#include <optional>
#include <utility>
#include <vector>

#include "tools/bake/Picture.h"

namespace bake {

// The functions below change figures of the art library "wesnoth". Use them before the pictures are
// magnified, because they need the original pixels.

// The colors with which Dyed replaces those of a figure.
struct Dyes {
  // Replaces the shades of magenta that the library's figures wear.
  std::optional<Pixel> team;
  // Pixels with exactly the first color of a pair get the second one.
  std::vector<std::pair<Pixel, Pixel>> exact;
};
Picture Dyed(const Picture& picture, const Dyes& dyes);

// Removes the shadow that is painted into the picture. The game draws shadows itself.
Picture WithoutShadow(const Picture& picture);
// Removes all pixels that aren't fully opaque.
Picture OnlySolid(const Picture& picture);

// The corners of an area, in pixels. A pixel belongs to the area if its middle is inside.
using Polygon = std::vector<std::array<float, 2>>;
Picture Inside(const Picture& picture, const Polygon& polygon);
Picture Outside(const Picture& picture, const Polygon& polygon);

// Removes the tiny pieces that cutting leaves behind.
Picture WithoutCrumbs(const Picture& picture);
Picture LargestPiece(const Picture& picture);

struct Bounds {
  int left = 0, top = 0, right = 0, bottom = 0;
};
// The smallest rectangle with all pixels of at least this opacity. Empty if there are none.
Bounds Visible(const Picture& picture, float opacity);

}  // namespace bake
