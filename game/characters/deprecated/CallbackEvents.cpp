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
    // Clear removes only listeners that code has added, so assign an empty event to remove the
    // calls from the JSON, too.
    *event = {};
    event->Clear();
  }
}

}  // namespace game
