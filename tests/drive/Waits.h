#pragma once

#include <string>

#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"

namespace engine {
class App;
}

namespace drive {

// Counts how often painting has to wait for an atlas during a fight, that is while enemies are near
// and the game isn't paused. Loads the textures of each frame as painting would, but paints
// nothing. Also prints all waits.
class Waits : public engine::Tracked {
 public:
  Waits();

  // Call this once per frame.
  void Look(engine::App& app);
  // The number of waits in fights since the last call.
  int Count();

 private:
  void OnWaited(const std::string& atlas, double seconds);

  engine::Ref<engine::App> playing;
  int frame = 0;
  int inFights = 0;
};

}  // namespace drive
