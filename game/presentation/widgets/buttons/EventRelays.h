// Components that raise an event when called. Content connects reactions to it.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"

namespace game {

ENGINE_ENUM(UpdateMode, int, Normal = 0, Unscaled = 2);

class EngineEventComponent : public engine::Component {
 public:
  engine::AuthoredEvent<> engineEvent;

  void Invoke() { engineEvent(); }
  void Call() { Invoke(); }

  static void Describe(engine::Description<EngineEventComponent>& d);
};

// Raises its event after a delay for each call. If the object is deactivated before the delay is
// over, the event isn't raised.
class EngineEventComponentDelayed : public engine::Component {
 public:
  engine::AuthoredEvent<> engineEvent;

  void Invoke();

  static void Describe(engine::Description<EngineEventComponentDelayed>& d);

 private:
  float delay = 1;  // seconds
  UpdateMode updateMode = UpdateMode::Normal;
};

}  // namespace game
