#include "game/characters/deprecated/CallbackEvents.h"

#include "engine/content/Describe.h"

namespace game {

ENGINE_CLASS(PhysicalTriggerEngineEvents);
ENGINE_CLASS(BehaviourCallbacks);

void PhysicalTriggerEngineEvents::Describe(engine::Description<PhysicalTriggerEngineEvents>& d) {
  d.Field("triggerEnterEvent", &PhysicalTriggerEngineEvents::TriggerEnterEvent)
      .Field("triggerExitEvent", &PhysicalTriggerEngineEvents::TriggerExitEvent);
}

void PhysicalTriggerEngineEvents::ClearEvents() {
  for (auto* event : {&TriggerEnterEvent, &TriggerExitEvent}) {
    *event = {};  // what content has wired
    event->Clear();
  }
}

}  // namespace game
