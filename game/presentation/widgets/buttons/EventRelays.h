// Components that raise an event when Invoke is called. The JSON sets what happens then.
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

// Raises its event some time after each call of Invoke. If the object is deactivated before that
// time is over, the event isn't raised.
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
