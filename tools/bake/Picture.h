#pragma once

#include <array>
#include <filesystem>
#include <string_view>
#include <vector>

namespace bake {

// Colour and opacity from 0 to 1, the colour multiplied by the opacity.
struct Pixel {
  float r = 0, g = 0, b = 0, a = 0;
};

// "#rrggbb".
Pixel Color(std::string_view hex);

// Rows go from the top down. Pictures are values: what changes one gives back another.
class Picture {
 public:
  Picture() = default;
  Picture(int width, int height, Pixel fill = {})
      : width(width), height(height), pixels(std::size_t(width) * height, fill) {}

  int Width() const { return width; }
  int Height() const { return height; }
  Pixel& At(int x, int y) { return pixels[std::size_t(y) * width + x]; }
  const Pixel& At(int x, int y) const { return pixels[std::size_t(y) * width + x]; }
  // The nearest pixel for places outside.
  const Pixel& Nearest(int x, int y) const;

  std::vector<Pixel>& Pixels() { return pixels; }
  const std::vector<Pixel>& Pixels() const { return pixels; }

 private:
  int width = 0, height = 0;
  std::vector<Pixel> pixels;
};

// PNG, JPEG or SVG, by the file's ending. A drawing is rendered `zoom` times its size.
Picture Load(const std::filesystem::path& path, float zoom = 1);
// From the text of an SVG.
Picture DrawingFrom(std::string_view svg);
void Save(const Picture& picture, const std::filesystem::path& path);

// May reach beyond the picture, which is transparent there.
Picture Crop(const Picture& picture, int x, int y, int width, int height);
Picture Mirrored(const Picture& picture);
Picture Scaled(const Picture& picture, int width, int height);
Picture Scaled(const Picture& picture, float factor);
// `radius` is the standard deviation, in pixels.
Picture Blurred(const Picture& picture, float radius);

// Changes colours in this order: saturation, gamma, multiplication, then some haze mixed in.
struct Grade {
  float saturation = 1;
  float gamma = 1;
  std::array<float, 3> multiply = {1, 1, 1};
  Pixel haze = {};
  float hazeShare = 0;
};
Picture Graded(const Picture& picture, const Grade& grade);

// The picture's shape in one colour.
Picture Silhouette(const Picture& picture, Pixel colour);
// With every pixel's opacity multiplied by that of the mask, which has the same size.
Picture Masked(const Picture& picture, const Picture& mask);

// Draws `above` with its upper left corner at x, y.
void Draw(Picture& picture, const Picture& above, int x, int y, float strength = 1);
// The same as light: it only brightens, and never beyond white.
void Shine(Picture& picture, const Picture& light, int x, int y, float strength = 1);

}  // namespace bake
