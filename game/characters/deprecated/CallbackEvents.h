// Components that turn callbacks of the engine into events. No content file (JSON) uses them at
// present.
#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"

namespace game {

class PhysicalTriggerEngineEvents : public engine::Component {
 public:
  void ClearEvents();

  engine::AuthoredEvent<> TriggerEnterEvent;
  engine::AuthoredEvent<> TriggerExitEvent;

  static void Describe(engine::Description<PhysicalTriggerEngineEvents>& d);

 protected:
  void OnTriggerEnter(engine::Collider&) override { TriggerEnterEvent(); }
  void OnTriggerExit(engine::Collider&) override { TriggerExitEvent(); }
};

// Raises an event when its object is destroyed.
class BehaviourCallbacks : public engine::Component {
 public:
  engine::Event<> DestroyedEvent;

  static void Describe(engine::Description<BehaviourCallbacks>&) {}

 protected:
  void OnDestroy() override { DestroyedEvent(); }
};

}  // namespace game
