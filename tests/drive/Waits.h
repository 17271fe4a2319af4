#pragma once

#include <string>

#include "engine/object/Ref.h"
#include "engine/object/Tracked.h"

namespace engine {
class App;
}

namespace drive {

// Looks at every picture that frames would paint, without painting them, and counts how often that
// has to wait for an atlas in a fight: while enemies are about and time goes on. Prints all waits.
class Waits : public engine::Tracked {
 public:
  Waits();

  // Once a frame.
  void Look(engine::App& app);
  // In fights, since it was last asked.
  int Count();

 private:
  void OnWaited(const std::string& atlas, double seconds);

  engine::Ref<engine::App> playing;
  int frame = 0;
  int inFights = 0;
};

}  // namespace drive
