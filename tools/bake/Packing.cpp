#include "tools/bake/Packing.h"

#include <algorithm>
#include <cstdint>
#include <numeric>
#include <optional>
#include <stdexcept>

namespace bake {
namespace {

// One page with the rectangles on it. `steps` describes the lower border of the filled area as a
// list of horizontal lines, from left to right. Each new rectangle goes to the highest place below
// this border that has room for it.
class Page {
 public:
  Page(int width, int height) : width(width), height(height), steps{{0, 0, width}} {}

  std::optional<Place> Add(Size size) {
    std::optional<Place> best;
    for (const Step& step : steps) {
      if (step.x + size.width > width) break;
      int y = TopFrom(step.x, size.width);
      if (y + size.height <= height && (!best || y < best->y)) best = Place{0, step.x, y};
    }
    if (!best) return best;
    Fill(best->x, size.width, best->y + size.height);
    right = std::max(right, best->x + size.width);
    bottom = std::max(bottom, best->y + size.height);
    return best;
  }

  // The area of the smallest page that has room for all rectangles so far.
  std::int64_t Area() const { return std::int64_t(right) * bottom; }

 private:
  struct Step {
    int x, y, width;
  };

  int TopFrom(int x, int width) const {
    int top = 0;
    for (const Step& step : steps)
      if (step.x < x + width && step.x + step.width > x) top = std::max(top, step.y);
    return top;
  }

  void Fill(int x, int width, int y) {
    std::vector<Step> next;
    auto add = [&](int from, int to, int top) {
      if (to <= from) return;
      if (!next.empty() && next.back().y == top)
        next.back().width += to - from;
      else
        next.push_back({from, top, to - from});
    };
    for (const Step& step : steps) add(step.x, std::min(step.x + step.width, x), step.y);
    add(x, x + width, y);
    for (const Step& step : steps) add(std::max(step.x, x + width), step.x + step.width, step.y);
    steps = std::move(next);
  }

  int width, height;
  int right = 0, bottom = 0;
  std::vector<Step> steps;
};

struct Packed {
  std::vector<Place> places;
  std::pair<std::size_t, std::int64_t> cost;  // number of pages, then the sum of their areas
};

Packed PackAcross(int width, int pageSide, const std::vector<Size>& sizes,
                  const std::vector<std::size_t>& order) {
  std::vector<Page> pages;
  Packed packed{std::vector<Place>(sizes.size()), {}};
  for (std::size_t i : order) {
    std::optional<Place> place;
    for (std::size_t page = 0; !place; ++page) {
      if (page == pages.size()) pages.emplace_back(width, pageSide);
      place = pages[page].Add(sizes[i]);
      if (place) place->page = static_cast<int>(page);
    }
    packed.places[i] = *place;
  }
  packed.cost.first = pages.size();
  for (const Page& page : pages) packed.cost.second += page.Area();
  return packed;
}

}  // namespace

std::vector<Place> Pack(const std::vector<Size>& sizes, int pageSide) {
  std::vector<std::size_t> order(sizes.size());
  std::iota(order.begin(), order.end(), 0);
  // Placing the highest rectangles first leaves the fewest gaps.
  std::ranges::stable_sort(order, [&](std::size_t a, std::size_t b) {
    return std::pair(sizes[a].height, sizes[a].width) > std::pair(sizes[b].height, sizes[b].width);
  });

  int widest = 1;
  for (const Size& size : sizes) {
    if (std::max(size.width, size.height) > pageSide)
      throw std::invalid_argument("larger than a page");
    widest = std::max(widest, size.width);
  }
  // Also try narrower pages: a few large rectangles leave much of a wide page empty.
  constexpr int step = 64;
  Packed best = PackAcross(pageSide, pageSide, sizes, order);
  for (int width = widest; width < pageSide; width += step) {
    Packed other = PackAcross(width, pageSide, sizes, order);
    if (other.cost < best.cost) best = std::move(other);
  }
  return best.places;
}

}  // namespace bake
