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
    *event = {};  // removes what content has connected, which Clear doesn't
    event->Clear();
  }
}

}  // namespace game
