#pragma once

#include "game/presentation/hooks/Callers.h"

namespace game {

// Raises its event some seconds of game time after it was enabled. Disabling the object before that
// doesn't cancel the call, unlike with CallOnEnableWithDelay.
class CallInX : public EngineCallbackReceiver {
 public:
  float time = 0;

  static void Describe(engine::Description<CallInX>& d);

 protected:
  void OnEnable() override;
};

// Raises its event when the object awakes.
class CallOnAwake : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnAwake>& d);

 protected:
  void Awake() override { CallEvent(); }
};

}  // namespace game
