#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "engine/object/Tracked.h"

namespace engine {

// Brings the pixels of textures that don't have them all the time.
class IPixelSource {
 public:
  virtual ~IPixelSource() = default;
  // The texture will be painted in this frame: whoever needs time for its pixels can begin.
  virtual void Fetch() {}
  // The texture is about to be painted; afterwards it has its pixels.
  virtual void BeforeShown() = 0;
};

// Pixels that can be drawn. Rows go from the top down, four bytes each: red, green, blue and
// opacity, premultiplied. Shows nothing until pixels are written. Works without a graphics
// context, where it only has its size.
class Texture : public Tracked {
 public:
  enum class Filter { Smooth, Sharp };

  Texture(int width, int height, Filter filter = Filter::Smooth, IPixelSource* source = nullptr);
  ~Texture();
  Texture(const Texture&) = delete;
  Texture& operator=(const Texture&) = delete;

  int Width() const { return width; }
  int Height() const { return height; }

  // Replaces a part of the picture. The pixels are copied to the graphics card.
  void Write(int x, int y, int columns, int rows, std::span<const std::uint8_t> rgba);
  void Write(std::span<const std::uint8_t> rgba) { Write(0, 0, width, height, rgba); }
  // A part of the picture, as it was written. Asks the graphics card, so it isn't for every frame.
  // Empty while there is nothing to show.
  std::vector<std::uint8_t> Read(int x, int y, int columns, int rows) const;
  // Of one pixel, from 0 to 1; 1 while there is nothing to show.
  float OpacityAt(int x, int y) const;
  // Gives the graphics card its memory back; shows nothing again until the next pixels.
  void Forget();

  // The graphics library's name for it, 0 while there is nothing to show.
  unsigned Handle() const { return handle; }
  // For who is about to paint several: so their pixels come at the same time.
  void Fetch() const {
    if (source) source->Fetch();
  }
  // The same as Handle, for who paints it now.
  unsigned Show() const {
    if (source) source->BeforeShown();
    return handle;
  }

  // What the pixels of all textures take, in bytes.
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
