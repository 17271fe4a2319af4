/*
 * Puts a frame together from back to front: first the world, then the canvases over it. The world
 * takes one of three ways: straight to the screen, through a filter's texture, or into the
 * camera's own texture. In the last case, the screen shows only the background color and the
 * canvases. Larger images come from painting the same frame several times with a different zoom.
 */
#include "engine/FrameRenderer.h"

#include <algorithm>

#include "engine/canvas/Canvases.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/RenderSystem.h"
#include "engine/graphics/Texture.h"
#include "engine/graphics/WorldFilter.h"
#include "engine/graphics/text/GlyphAtlas.h"
#include "engine/time/World.h"

namespace engine {

void FrameRenderer::Paint() {
  auto& painter = world.Get<GpuRenderer>();
  auto& pictures = world.Get<RenderSystem>();
  const Vector2 size = pictures.ScreenSize();
  const Camera* camera = Camera::Main();
  // A camera with its own target is never filtered. Both kinds of target need a camera, so
  // "camera" isn't null wherever "target" is set.
  WorldFilter* filter = camera && !camera->target ? pictures.Filter() : nullptr;
  Texture* target = filter ? &filter->Target(size) : camera ? camera->target.Get() : nullptr;
  if (target) {
    painter.BeginInto(*target, size, camera->background);
    const auto part = filter ? RenderSystem::Part::Filtered : RenderSystem::Part::All;
    painter.Paint(pictures.Paint(part), camera->WorldToScreen());
  }
  painter.Begin(size, camera ? camera->background : Color(0, 0, 0));
  if (filter) {
    painter.Paint(filter->Paint());
    // These pictures were left out of the filter's texture. They are painted after it, so they
    // stay unfiltered and lie on top.
    painter.Paint(pictures.Paint(RenderSystem::Part::Readable), camera->WorldToScreen());
  } else if (camera && !target) {
    painter.Paint(pictures.Paint(), camera->WorldToScreen());
  }
  painter.Paint(world.Get<Canvases>().Paint());
  world.Get<GlyphAtlas>().EndPainting();
}

// The graphics card can only read back as many pixels as the screen has. So an image that is larger
// than the screen is drawn in pieces of the screen's size, which are then put together.
Pixels FrameRenderer::CaptureFrame(int size) {
  auto& painter = world.Get<GpuRenderer>();
  // Sizes of 0 and below also give an image of the screen's size.
  if (size <= 1) {
    Paint();
    return painter.Read();
  }
  const Vector2 part = world.Get<RenderSystem>().ScreenSize();
  const auto columns = static_cast<std::size_t>(part.x), rows = static_cast<std::size_t>(part.y);
  const auto times = static_cast<std::size_t>(size);
  Pixels whole{static_cast<int>(columns * times), static_cast<int>(rows * times), {}};
  whole.rgba.resize(columns * rows * times * times * 4);
  for (std::size_t row = 0; row < times; ++row) {
    for (std::size_t column = 0; column < times; ++column) {
      // Rows of the image count from the top, but y points up. With size 2 and a screen 50 high,
      // row 0 starts at y = 50 and row 1 at y = 0.
      const Vector2 corner{static_cast<float>(column) * part.x,
                           static_cast<float>(times - 1 - row) * part.y};
      painter.zoom = Transform2D::From(-corner, 0, Vector2(1, 1) * static_cast<float>(size));
      Paint();
      const Pixels piece = painter.Read();
      for (std::size_t y = 0; y < rows; ++y) {
        // With size 2 and a screen of 100 x 50, the first line of the lower right piece goes to
        // byte ((50 + 0) * 2 + 1) * 400 = 40400: 50 full lines of 800 bytes, then half a line.
        std::copy_n(piece.rgba.begin() + static_cast<std::ptrdiff_t>(y * columns * 4), columns * 4,
                    whole.rgba.begin() + static_cast<std::ptrdiff_t>(
                                             ((row * rows + y) * times + column) * columns * 4));
      }
    }
  }
  // Without this, later frames would still show only the last piece, enlarged.
  painter.zoom = {};
  return whole;
}

}  // namespace engine
