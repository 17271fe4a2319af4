// Raise an event that content has wired, now or later.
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

// Each call waits for itself. The event doesn't come if the object is deactivated meanwhile.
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
