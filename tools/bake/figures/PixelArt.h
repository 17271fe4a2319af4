#pragma once

#include <array>
#include <optional>
#include <utility>
#include <vector>

#include "tools/bake/Picture.h"

namespace bake {

// Changes to figures of the art library "wesnoth". They need the original pixels, so use them
// before the pictures are magnified.

// Which colors Dyed changes. The library's figures wear shades of magenta, which are replaced by
// the color of their team.
struct Dyes {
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
