#pragma once

#include "game/ui/meters/FpsMeter.h"

namespace game {

// Shows the frame rate if the setting "ShowFPS" is on. Reads the setting only when its object is
// enabled. FpsMeter also reacts when the player changes the setting later.
class FPSShower : public FrameCounter {
 public:
  static void Describe(engine::Description<FPSShower>& d);

 protected:
  void OnEnable() override;
};

}  // namespace game
