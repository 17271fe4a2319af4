#pragma once

#include "engine/graphics/GpuRenderer.h"

namespace engine {

// Draws whole frames: the world as the main camera sees it, and the user interface over it.
class FrameRenderer {
 public:
  explicit FrameRenderer(World& ownWorld) : world(ownWorld) {}

  // Draws the current state of the game onto the screen.
  void Paint();
  // Draws the current state of the game and returns it as an image. The image is "size" times as
  // wide and as high as the screen.
  Pixels CaptureFrame(int size = 1);

  // While a video is being captured: its frames per second. Otherwise 0. If this is set, the game's
  // clock moves on by exactly 1/captureFrameRate seconds in each frame, no matter how long drawing
  // and saving the frame take.
  int captureFrameRate = 0;

 private:
  World& world;
};

}  // namespace engine
