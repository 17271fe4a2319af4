// Runs the engine without window and sound. Time passes only when the test calls Frames or Run.
#pragma once

#include "engine/time/World.h"

namespace engine {

class TestWorld : public World {
 public:
  static constexpr double frameLength = 1.0 / 50;  // seconds; one physics step

  void Frames(int count, double seconds = frameLength) {
    for (int i = 0; i < count; ++i) Frame(seconds);
  }
  void Run(double seconds) { Frames(static_cast<int>(std::lround(seconds / frameLength))); }

  // Creates an object with one component, and returns the component.
  template <class T>
  T& Make(std::string_view name = "object") {
    return scene.Create(name).Add<T>();
  }
};

}  // namespace engine
