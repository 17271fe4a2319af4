#pragma once

#include <array>
#include <filesystem>
#include <string_view>
#include <vector>

namespace bake {

// Color and opacity from 0 to 1. The color is multiplied by the opacity.
struct Pixel {
  float r = 0, g = 0, b = 0, a = 0;
};

// Reads a color such as "#8fd46a".
Pixel Color(std::string_view hex);

// A picture in memory, with its rows from the top down. Most functions below return a changed copy.
// Only Draw and Shine change the picture that they get.
class Picture {
 public:
  Picture() = default;
  Picture(int width, int height, Pixel fill = {})
      : width(width), height(height), pixels(std::size_t(width) * height, fill) {}

  int Width() const { return width; }
  int Height() const { return height; }
  Pixel& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
  const Pixel& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
  // The pixel at this position, or the nearest one if the position is outside.
  const Pixel& Nearest(int x, int y) const;

  std::vector<Pixel>& Pixels() { return pixels; }
  const std::vector<Pixel>& Pixels() const { return pixels; }

 private:
  int width = 0, height = 0;
  std::vector<Pixel> pixels;
};

// Loads a PNG, JPEG or SVG file, depending on its extension. The result is `zoom` times as large as
// the file says. SVG files are rendered at that size, others are resampled.
Picture Load(const std::filesystem::path& path, float zoom = 1);
// Renders the text of an SVG file.
Picture DrawingFrom(std::string_view svg);
void Save(const Picture& picture, const std::filesystem::path& path);

// Cuts out a part. Where the part reaches beyond the picture, it is transparent.
Picture Crop(const Picture& picture, int x, int y, int width, int height);
Picture Mirrored(const Picture& picture);
Picture Scaled(const Picture& picture, int width, int height);
Picture Scaled(const Picture& picture, float factor);
// `radius` is the standard deviation, in pixels.
Picture Blurred(const Picture& picture, float radius);

// Changes of color, in this order: saturation, gamma and multiplication, and then some haze is
// mixed in.
struct Grade {
  float saturation = 1;
  float gamma = 1;
  std::array<float, 3> multiply = {1, 1, 1};
  Pixel haze = {};
  float hazeShare = 0;
};
Picture Graded(const Picture& picture, const Grade& grade);

// The shape of a picture, filled with one color.
Picture Silhouette(const Picture& picture, Pixel colour);
// Multiplies the opacity of each pixel by that of the mask, which must have the same size.
Picture Masked(const Picture& picture, const Picture& mask);

// Draws `above` with its upper left corner at x, y.
void Draw(Picture& picture, const Picture& above, int x, int y, float strength = 1);
// Draws a picture as light: it only makes colors brighter, and never brighter than white.
void Shine(Picture& picture, const Picture& light, int x, int y, float strength = 1);

}  // namespace bake
