/*
 * Rotates small images by picking pixels from an enlarged copy, so no colours are mixed. The
 * constructor centres the sprite in a square and doubles it three times with Enlarge, which cuts
 * the corners of stepped edges. Rotate uses Turn to find the source cell of each result pixel, and
 * reads the middle of the matching block in the copy. GetOffset uses the same Turn in the other
 * direction, so its offsets are whole pixels too.
 */
#include "game/devtools/pixels/PixelRotation.h"

#include <cmath>
#include <cstdlib>
#include <limits>

namespace game {
namespace {

// Must be a power of two, because the constructor reaches it by doubling: scale runs through 1, 2
// and 4.
constexpr int enlargement = 8;

int Distance(Pixel a, Pixel b) {
  return std::abs(a.r - b.r) + std::abs(a.g - b.g) + std::abs(a.b - b.b);
}

// Returns whether a and b differ from each other at most as much as each of them differs from the
// reference.
bool AreSimilar(Pixel a, Pixel b, Pixel reference) {
  const int distance = Distance(a, b);
  return distance == 0 ||
         (distance <= Distance(b, reference) && distance <= Distance(a, reference));
}

int SquaredError(Pixel a, Pixel b) {
  auto square = [](int difference) { return difference * difference; };
  return square(a.r - b.r) + square(a.g - b.g) + square(a.b - b.b) + square(a.a - b.a);
}

float ToRadians(float degrees) { return degrees * 0.017453292f; }

// Rotates a cell about the middle of a square grid.
engine::Cell Turn(engine::Cell point, int size, float radians) {
  // As y points up, a positive angle turns counterclockwise. In a grid of size 10, the cell (8, 5)
  // lies 3 to the right of the middle and goes to (5, 8) at 90 degrees. The result can lie outside
  // the grid.
  const float c = std::cos(radians), s = std::sin(radians);
  const auto x = static_cast<float>(point.x - size / 2);
  const auto y = static_cast<float>(point.y - size / 2);
  // Add a little before cutting off the decimals: after a quarter turn, the result can be slightly
  // below the whole number.
  auto whole = [](float value) { return static_cast<int>(value + std::copysign(1e-4f, value)); };
  return {size / 2 + whole(c * x - s * y), size / 2 + whole(s * x + c * y)};
}

}  // namespace

PixelGrid::PixelGrid(int columns, int rows)
    : width(columns),
      height(rows),
      pixels(static_cast<std::size_t>(columns) * static_cast<std::size_t>(rows)) {}

PixelGrid Enlarge(const PixelGrid& grid, engine::Cell corner, engine::Cell extent) {
  PixelGrid larger(grid.width * 2, grid.height * 2);
  // Goes one pixel beyond the area, as a pixel just outside an edge can also change a corner.
  for (int y = std::max(corner.y - 1, 0); y <= std::min(corner.y + extent.y, grid.height - 1);
       ++y) {
    for (int x = std::max(corner.x - 1, 0); x <= std::min(corner.x + extent.x, grid.width - 1);
         ++x) {
      const Pixel center = grid.At(x, y);
      const Pixel above = grid.At(x, y + 1), below = grid.At(x, y - 1);
      const Pixel left = grid.At(x - 1, y), right = grid.At(x + 1, y);
      const Pixel upperLeft = grid.At(x - 1, y + 1), upperRight = grid.At(x + 1, y + 1);
      const Pixel lowerLeft = grid.At(x - 1, y - 1), lowerRight = grid.At(x + 1, y - 1);
      auto similar = [center](Pixel a, Pixel b) { return AreSimilar(a, b, center); };
      // The centre is its own reference here, so this holds only for exactly the same colour.
      auto like = [&similar, center](Pixel other) { return similar(center, other); };

      // The four pixels that replace this one: upper left, upper right, lower left, lower right.
      Pixel corners[] = {center, center, center, center};
      // A pixel between similar neighbours on opposite sides stays whole, which keeps straight
      // lines intact. One that is like none of its direct neighbours also stays whole if two
      // opposite diagonal neighbours are similar and it is like neither of the other two, as in a
      // thin diagonal line.
      const bool isEdge =
          !similar(left, right) && !similar(above, below) &&
          (like(left) || like(below) || like(right) || like(above) ||
           ((!similar(upperLeft, lowerRight) || like(lowerLeft) || like(upperRight)) &&
            (!similar(lowerLeft, upperRight) || like(lowerRight) || like(upperLeft))));
      // A corner changes if the two neighbours that meet there are similar. If above, left and
      // upperLeft are white and the rest is black, only the upper left corner turns white.
      if (isEdge) {
        if (similar(above, left) && !like(upperLeft)) corners[0] = above;
        if (similar(above, right) && !like(upperRight)) corners[1] = right;
        if (similar(left, below) && !like(lowerLeft)) corners[2] = left;
        if (similar(below, right) && !like(lowerRight)) corners[3] = below;
      }
      larger.Set(2 * x, 2 * y + 1, corners[0]);
      larger.Set(2 * x + 1, 2 * y + 1, corners[1]);
      larger.Set(2 * x, 2 * y, corners[2]);
      larger.Set(2 * x + 1, 2 * y, corners[3]);
    }
  }
  return larger;
}

PixelRotation::PixelRotation(const PixelGrid& sprite) : reference(0, 0) {
  const double diagonal = std::hypot(sprite.width, sprite.height);
  // The diagonal, rounded up to an even number, leaves room for every angle. A 16×16 sprite has a
  // diagonal of 22.6, which gives a size of 24 and a padding of 4.
  size = static_cast<int>(std::nearbyint(diagonal + 0.5));
  size += size % 2;
  xPad = (size - sprite.width) / 2;
  yPad = (size - sprite.height) / 2;
  reference = PixelGrid(size, size);
  for (int y = 0; y < sprite.height; ++y) {
    for (int x = 0; x < sprite.width; ++x) {
      reference.Set(size / 2 - sprite.width / 2 + x, size / 2 - sprite.height / 2 + y,
                    sprite.At(x, y));
    }
  }
  for (int scale = 1; scale < enlargement; scale *= 2) {
    // With an odd width, the sprite starts one cell after xPad: a width of 3 in a size of 6 gives
    // an xPad of 1 but a start at 2. The extra column and row keep such a sprite inside the area.
    reference = Enlarge(reference, {xPad * scale, yPad * scale},
                        {(sprite.width + 1) * scale, (sprite.height + 1) * scale});
  }
}

// Turns each result pixel back to its source, so the result has no gaps. Pixels whose source is
// outside the square stay transparent. The source (3, 2) is read at (28, 20) in the enlarged copy.
PixelGrid PixelRotation::Rotate(float degrees) const {
  PixelGrid turned(size, size);
  for (int y = 0; y < size; ++y) {
    for (int x = 0; x < size; ++x) {
      const engine::Cell source = Turn({x, y}, size, -ToRadians(degrees));
      if (!turned.Has(source.x, source.y)) continue;
      constexpr int middle = enlargement / 2;
      turned.Set(x, y,
                 reference.At(enlargement * source.x + middle, enlargement * source.y + middle));
    }
  }
  return turned;
}

// Follows a source pixel to its new place, so the angle isn't negated as in Rotate. In a 16×16
// sprite, the pivot (0, 0) is cell (4, 4) of the square; 90 degrees take it to (20, 4), so the
// offset is (-16, 0).
engine::Vector2 PixelRotation::GetOffset(float degrees, engine::Vector2 pivot) const {
  const engine::Cell before{xPad + static_cast<int>(pivot.x), yPad + static_cast<int>(pivot.y)};
  const engine::Cell after = Turn(before, size, ToRadians(degrees));
  return {static_cast<float>(before.x - after.x), static_cast<float>(before.y - after.y)};
}

engine::Cell PixelRotation::BestOffset(const PixelGrid& grid, float radians) {
  const float c = std::cos(radians), s = std::sin(radians);
  auto errorAt = [&grid](int x, int y) {
    float sum = 0;
    for (const auto& [dx, dy] : {std::pair{-1, 0}, {1, 0}, {0, 1}, {0, -1}}) {
      if (!grid.Has(x + dx, y + dy)) continue;
      sum += static_cast<float>(SquaredError(grid.At(x, y), grid.At(x + dx, y + dy)));
    }
    return sum;
  };
  engine::Cell best;
  float least = std::numeric_limits<float>::max();
  for (int ox = 0; ox < enlargement; ++ox) {
    for (int oy = 0; oy < enlargement; ++oy) {
      float sum = 0;
      for (int x = ox; x < grid.width; x += enlargement) {
        for (int y = oy; y < grid.height; y += enlargement) {
          const auto dx = static_cast<float>(x - grid.width / 2);
          const auto dy = static_cast<float>(y - grid.height / 2);
          const int sourceX = grid.width / 2 + static_cast<int>(c * dx - s * dy);
          const int sourceY = grid.height / 2 + static_cast<int>(s * dx + c * dy);
          if (grid.Has(sourceX, sourceY)) sum += errorAt(sourceX, sourceY);
        }
      }
      // On a tie the earlier position stays, so a grid of one colour gives (0, 0).
      if (sum >= least) continue;
      least = sum;
      best = {ox, oy};
    }
  }
  return best;
}

}  // namespace game
