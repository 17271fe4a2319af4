// Interfaces of assets and components that GameLoader initializes when the program starts.
#pragma once

#include "engine/time/Task.h"

namespace game {

// For work that can take several frames. GameLoader waits until the task is done.
class IAsyncInitializable {
 public:
  virtual ~IAsyncInitializable() = default;
  virtual engine::Task<> Initialize() = 0;
};

class IInitializableAtStart {
 public:
  virtual ~IInitializableAtStart() = default;
  virtual void Initialize() = 0;
};

}  // namespace game
