#pragma once

#include "engine/graphics/GpuRenderer.h"

namespace engine {

// Everything that is seen: the world through its camera, and the interface over it.
class FrameRenderer {
 public:
  explicit FrameRenderer(World& ownWorld) : world(ownWorld) {}

  // The frame as it stands now.
  void Paint();
  // The same for a photograph, so many times as large as it is shown.
  Pixels CaptureFrame(int size = 1);

  // Frames a second of a film that is being made of the game: each counts for that time, however
  // long it takes. 0 while there is none.
  int captureFrameRate = 0;

 private:
  World& world;
};

}  // namespace engine
