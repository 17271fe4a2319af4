/*
 * Blends colors over RGBA bytes whose color channels aren't multiplied by their opacity; the block
 * version calls the single one for each pixel.
 */
#include "game/foundation/deprecated/PixelBlending.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/GpuRenderer.h"

namespace game {

void SetPixelBlended(engine::Pixels& pixels, int x, int y, const engine::Color& color) {
  std::uint8_t* pixel = &pixels.rgba[4 * static_cast<std::size_t>(y * pixels.width + x)];
  float kept = (1 - color.a) * static_cast<float>(pixel[3]) / 255;
  float opacity = color.a + kept;
  const float channels[] = {color.r, color.g, color.b};
  auto byte = [](float part) {
    return static_cast<std::uint8_t>(std::lround(std::clamp(part, 0.0f, 1.0f) * 255));
  };
  for (int i = 0; i < 3; ++i) {
    float old = static_cast<float>(pixel[i]) / 255;
    // Dividing by the opacity undoes the weighting, and the test avoids 0/0. Red 1 at opacity 0.5
    // over opaque black gives 0.5, stored as 128.
    pixel[i] = opacity > 0 ? byte((channels[i] * color.a + old * kept) / opacity) : 0;
  }
  pixel[3] = byte(opacity);
}

void SetPixelsBlended(engine::Pixels& pixels, int x, int y, int blockWidth, int blockHeight,
                      std::span<const engine::Color> colors) {
  for (int i = 0; i < std::min(blockWidth * blockHeight, static_cast<int>(colors.size())); ++i) {
    // With a blockWidth of 3, color 4 lands at x + 1, y + 1.
    SetPixelBlended(pixels, x + i % blockWidth, y + i / blockWidth,
                    colors[static_cast<std::size_t>(i)]);
  }
}

}  // namespace game
