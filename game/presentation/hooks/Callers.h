// Components that raise an event when their object is enabled or disabled. The JSON sets what
// happens then, so no C++ class has to be written for it.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"

namespace game {

class EngineCallbackReceiver : public engine::Component {
 public:
  engine::AuthoredEvent<> action;

  void CallEvent() { action(); }

  static void Describe(engine::Description<EngineCallbackReceiver>& d);
};

class CallOnEnable : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnEnable>& d);

 protected:
  void OnEnable() override { CallEvent(); }
};

class CallOnDisable : public EngineCallbackReceiver {
 public:
  static void Describe(engine::Description<CallOnDisable>& d);

 protected:
  void OnDisable() override { CallEvent(); }
};

// Raises its event when its object has been enabled for `delay` seconds of game time. If the object
// is disabled earlier, the event isn't raised.
class CallOnEnableWithDelay : public engine::Component {
 public:
  float delay = 0;
  engine::AuthoredEvent<> engineEvent;

  static void Describe(engine::Description<CallOnEnableWithDelay>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  float timer = 0;
  bool triggered = false;
};

}  // namespace game
