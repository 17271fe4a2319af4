#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/object/Tracked.h"

namespace engine {

// Loads the pixels of textures when they are painted.
class IPixelSource {
 public:
  virtual ~IPixelSource() = default;
  // Called for all textures of a frame before any of them is painted. Slow sources begin to load
  // here, so that all textures load at the same time.
  virtual void Fetch() {}
  // Called just before the texture is painted. When this returns, the texture must have its pixels.
  virtual void BeforeShown() = 0;
};

// An image on the graphics card. Rows go from the top down, with four bytes per pixel: red, green,
// blue and opacity, premultiplied. A texture without pixels is invisible. Without a graphics
// context, a texture never has pixels, but knows its size.
class Texture : public Tracked {
 public:
  enum class Filter { Smooth, Sharp };

  Texture(int width, int height, Filter filter = Filter::Smooth, IPixelSource* source = nullptr);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width; }
  int Height() const { return height; }

  // Copies pixels into the rectangle whose upper left corner is at x, y.
  void Write(int x, int y, int columns, int rows, std::span<const std::uint8_t> rgba);
  void Write(std::span<const std::uint8_t> rgba) { Write(0, 0, width, height, rgba); }
  // Reads a rectangle back from the graphics card, which is too slow for every frame. Empty while
  // the texture has no pixels.
  std::vector<std::uint8_t> Read(int x, int y, int columns, int rows) const;
  // The opacity of one pixel, from 0 to 1. While the texture has no pixels, 1.
  float OpacityAt(int x, int y) const;
  // Frees the memory on the graphics card. The texture has no pixels until the next call of Write.
  void Forget();

  // The texture's name in OpenGL, 0 while it has no pixels.
  unsigned Handle() const { return handle; }
  // Call this for all textures of a frame before the first is painted, so that their pixels load at
  // the same time.
  void Fetch() const {
    if (source) source->Fetch();
  }
  // Like Handle, but loads missing pixels first. Call this just before the texture is painted.
  unsigned Show() const {
    if (source) source->BeforeShown();
    return handle;
  }

  // Memory that the pixels of all textures take on the graphics card, in bytes.
  static std::size_t MemoryOfAll() { return memoryOfAll; }

 private:
  std::size_t Memory() const {
    return static_cast<std::size_t>(width) * static_cast<std::size_t>(height) * 4;
  }

  static inline std::size_t memoryOfAll = 0;

  int width;
  int height;
  Filter filter;
  IPixelSource* source;
  unsigned handle = 0;
};

}  // namespace engine
