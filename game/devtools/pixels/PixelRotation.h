#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Geometry.h"

namespace game {

struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;

  bool operator==(const Pixel&) const = default;
};

// An image whose rows run from the bottom up. Pixels outside of it are transparent.
struct PixelGrid {
  int width = 0;
  int height = 0;
  std::vector<Pixel> pixels;

  PixelGrid(int columns, int rows);
  bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  Pixel At(int x, int y) const { return Has(x, y) ? pixels[Index(x, y)] : Pixel(); }
  void Set(int x, int y, Pixel pixel) { pixels[Index(x, y)] = pixel; }
  bool operator==(const PixelGrid&) const = default;

 private:
  std::size_t Index(int x, int y) const {
    return static_cast<std::size_t>(y) * static_cast<std::size_t>(width) +
           static_cast<std::size_t>(x);
  }
};

// Rotates a small image without blurring it. The constructor makes a copy eight times as large with
// smoothed diagonal edges; each rotation picks its pixels from that copy.
class PixelRotation {
 public:
  explicit PixelRotation(const PixelGrid& sprite);

  // Width and height of a rotated image. Large enough for every angle.
  int Size() const { return size; }
  PixelGrid Rotate(float degrees) const;
  // Returns by how many pixels to move the rotated image so that the pixel at pivot stays where it
  // was.
  engine::Vector2 GetOffset(float degrees, engine::Vector2 pivot) const;

  // A rotation takes one pixel from the enlarged grid for each block of 8×8 pixels. Returns the
  // position within the blocks for which the pixels that are taken at this angle differ least from
  // their neighbours. Rotate doesn't use this function, but always takes the middle of the block.
  static engine::Cell BestOffset(const PixelGrid& grid, float radians);

 private:
  int size;
  int xPad;
  int yPad;
  PixelGrid reference;
};

// Doubles the size of an image, with edges that follow similar colours. Only the given area is
// enlarged; all other pixels stay empty.
PixelGrid Enlarge(const PixelGrid& grid, engine::Cell corner, engine::Cell extent);

}  // namespace game
