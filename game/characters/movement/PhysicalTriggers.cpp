#include "game/characters/movement/PhysicalTriggers.h"

#include "engine/content/Describe.h"
#include "engine/physics/Collider.h"

namespace game {

ENGINE_CLASS(PhysicalTrigger);
ENGINE_CLASS(PhysicalTriggerEngineEvents);
ENGINE_CLASS(BehaviourCallbacks);

void PhysicalTrigger::Describe(engine::Description<PhysicalTrigger>& d) {
  d.Field("collider", &PhysicalTrigger::collider)
      .Method("EnableCollider", &PhysicalTrigger::EnableCollider)
      .Method("DisableCollider", &PhysicalTrigger::DisableCollider);
}

void PhysicalTrigger::EnableCollider() { collider->SetEnabled(true); }
void PhysicalTrigger::DisableCollider() { collider->SetEnabled(false); }

void PhysicalTrigger::ClearEvents() {
  TriggerEnterEvent.Clear();
  TriggerExitEvent.Clear();
}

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
