#pragma once

#include "engine/graphics/Painter.h"

namespace engine {

// Everything that is seen: the world through its camera, and the interface over it.
class Screen {
 public:
  explicit Screen(World& ownWorld) : world(ownWorld) {}

  // The frame as it stands now.
  void Paint();
  // The same for a photograph, so many times as large as it is shown.
  Pixels Photograph(int size = 1);

  // Frames a second of a film that is being made of the game: each counts for that time, however
  // long it takes. 0 while there is none.
  int filmRate = 0;

 private:
  World& world;
};

}  // namespace engine
