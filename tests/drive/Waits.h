#pragma once

#include <string>

#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"

namespace engine {
class App;
}

namespace drive {

// Counts how often painting would have to wait in a fight because an atlas isn't loaded yet. A
// fight means that enemies are near and the game isn't paused. The driver doesn't paint most
// frames, so this class loads the textures as painting would. It prints all waits, also those
// outside of fights.
class Waits : public engine::Tracked {
 public:
  Waits();

  // Call this once per frame.
  void Look(engine::App& app);
  // The number of waits in fights since the last call of Count.
  int Count();

 private:
  void OnWaited(const std::string& atlas, double seconds);

  engine::Ref<engine::App> playing;
  int frame = 0;
  int inFights = 0;
};

}  // namespace drive
