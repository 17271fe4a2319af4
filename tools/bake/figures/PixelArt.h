#pragma once

#include <array>
#include <optional>
#include <utility>
#include <vector>

#include "tools/bake/Picture.h"

namespace bake {

// What is done to the library's figures while their pixels are still pixels, before magnifying.

// Its figures wear shades of magenta that stand for the colour of their side.
struct Dyes {
  std::optional<Pixel> team;
  // Exactly the first colours become the second ones.
  std::vector<std::pair<Pixel, Pixel>> exact;
};
Picture Dyed(const Picture& picture, const Dyes& dyes);

// They come with a shadow seen from above. The game throws its own.
Picture WithoutShadow(const Picture& picture);
// Nothing that one can see through.
Picture OnlySolid(const Picture& picture);

// In pixels; a pixel is inside when its middle is.
using Polygon = std::vector<std::array<float, 2>>;
Picture Inside(const Picture& picture, const Polygon& polygon);
Picture Outside(const Picture& picture, const Polygon& polygon);

// Cutting leaves crumbs.
Picture WithoutCrumbs(const Picture& picture);
Picture LargestPiece(const Picture& picture);

// Smallest rectangle with everything that can be seen; empty when nothing can.
struct Bounds {
  int left = 0, top = 0, right = 0, bottom = 0;
};
Bounds Visible(const Picture& picture, float opacity);

}  // namespace bake
