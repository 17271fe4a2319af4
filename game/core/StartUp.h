// What data assets and components implement that have work to do when the program starts.
#pragma once

#include "engine/time/Task.h"

namespace game {

// The start-up waits for it.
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
