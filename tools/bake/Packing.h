#pragma once

#include <vector>

namespace bake {

struct Place {
  int page = 0;
  int x = 0, y = 0;
};

struct Size {
  int width = 0, height = 0;
};
// Places rectangles without any overlap on as few pages as possible, and makes these pages as small
// as possible. Returns the positions in the order of `sizes`. Throws if a rectangle is larger than
// a page.
std::vector<Place> Pack(const std::vector<Size>& sizes, int pageSide);

}  // namespace bake
