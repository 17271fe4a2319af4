#pragma once

#include <cstdint>
#include <vector>

#include "engine/object/Geometry.h"

namespace game {

struct Pixel {
  std::uint8_t r = 0, g = 0, b = 0, a = 0;

  bool operator==(const Pixel&) const = default;
};

// Pixels in rows from the bottom up. Beyond its edges lies nothing.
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

// Turns a small picture without blurring it: out of a copy eight times as large, in which slanting
// edges were smoothed. That is made once.
class PixelRotation {
 public:
  explicit PixelRotation(const PixelGrid& sprite);

  // As wide and high as the picture is at any angle.
  int Size() const { return size; }
  PixelGrid Rotate(float degrees) const;
  // In pixels: moved by this, the turned picture keeps that point of the original where it was.
  engine::Vector2 GetOffset(float degrees, engine::Vector2 pivot) const;

  // Which pixel of each eight by eight comes out best when the grid is turned by this.
  static engine::Cell BestOffset(const PixelGrid& grid, float radians);

 private:
  int size;
  int xPad;
  int yPad;
  PixelGrid reference;
};

// Twice as large, with edges that follow similar colours. What lies outside of the bounds, given by
// their corner and size, stays empty.
PixelGrid Enlarge(const PixelGrid& grid, engine::Cell corner, engine::Cell extent);

}  // namespace game
