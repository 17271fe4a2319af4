#pragma once

#include "game/presentation/hooks/Callers.h"

namespace game {

// Raises its event when `time` seconds of game time have passed since its object was enabled.
// Unlike CallOnEnableWithDelay, it does so even if the object is disabled in the meantime.
class CallInX : public EngineCallbackReceiver {
 public:
  float time = 0;

  static void Describe(engine::Description<CallInX>& d);

 protected:
  void OnEnable() override;
};

class CallOnAwake : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnAwake>& d);

 protected:
  void Awake() override { CallEvent(); }
};

}  // namespace game
