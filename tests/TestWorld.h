// The engine without window or sound, on a clock that the test turns by hand.
#pragma once

#include "engine/time/World.h"

namespace engine {

class TestWorld : public World {
 public:
  static constexpr double frameLength = 1.0 / 50;  // each frame makes one physics step

  void Frames(int count, double seconds = frameLength) {
    for (int i = 0; i < count; ++i) Frame(seconds);
  }
  void Run(double seconds) { Frames(static_cast<int>(std::lround(seconds / frameLength))); }

  // An object with one component, ready for use.
  template <class T>
  T& Make(std::string_view name = "object") {
    return scene.Create(name).Add<T>();
  }
};

}  // namespace engine
