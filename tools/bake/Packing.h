#pragma once

#include <vector>

namespace bake {

struct Place {
  int page = 0;
  int x = 0, y = 0;
};

// Lays rectangles out, none over another, on as few pages as it can, and these as small as it can.
// Places are in the order of the sizes. Each must fit on a page.
struct Size {
  int width = 0, height = 0;
};
std::vector<Place> Pack(const std::vector<Size>& sizes, int pageSide);

}  // namespace bake
