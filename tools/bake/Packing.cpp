#include "tools/bake/Packing.h"

#include <algorithm>
#include <numeric>
#include <optional>
#include <stdexcept>

namespace bake {
namespace {

// Remembers how far down each column of the page is filled, as steps from left to right, and puts
// every rectangle where its lower edge ends up highest.
class Page {
 public:
  explicit Page(int side) : side(side), steps{{0, 0, side}} {}

  std::optional<Place> Add(Size size) {
    std::optional<Place> best;
    for (const Step& step : steps) {
      if (step.x + size.width > side) break;
      int y = TopFrom(step.x, size.width);
      if (y + size.height <= side && (!best || y < best->y)) best = Place{0, step.x, y};
    }
    if (best) Fill(best->x, size.width, best->y + size.height);
    return best;
  }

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

  int side;
  std::vector<Step> steps;
};

}  // namespace

std::vector<Place> Pack(const std::vector<Size>& sizes, int pageSide) {
  std::vector<std::size_t> order(sizes.size());
  std::iota(order.begin(), order.end(), 0);
  // High ones first leaves the fewest holes.
  std::ranges::stable_sort(order, [&](std::size_t a, std::size_t b) {
    return std::pair(sizes[a].height, sizes[a].width) > std::pair(sizes[b].height, sizes[b].width);
  });

  std::vector<Page> pages;
  std::vector<Place> places(sizes.size());
  for (std::size_t i : order) {
    if (std::max(sizes[i].width, sizes[i].height) > pageSide)
      throw std::invalid_argument("larger than a page");
    std::optional<Place> place;
    for (std::size_t page = 0; !place; ++page) {
      if (page == pages.size()) pages.emplace_back(pageSide);
      place = pages[page].Add(sizes[i]);
      if (place) place->page = static_cast<int>(page);
    }
    places[i] = *place;
  }
  return places;
}

}  // namespace bake
