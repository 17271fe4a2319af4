/*
 * Passes the enter and exit callbacks of physics on to listeners as events. One component reports
 * every collider and lets others switch its own collider on and off. The other reacts only to
 * objects with a Player component and hands over the player instead of the collider.
 */
#include "game/characters/movement/PhysicalTriggers.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"

namespace game {

ENGINE_CLASS(PhysicalTrigger);
ENGINE_CLASS(PhysicalTriggerPlayer);

void PhysicalTrigger::Describe(engine::Description<PhysicalTrigger>& d) {
  d.Needed("collider", &PhysicalTrigger::collider)
      .Method("EnableCollider", &PhysicalTrigger::EnableCollider)
      .Method("DisableCollider", &PhysicalTrigger::DisableCollider);
}

void PhysicalTrigger::EnableCollider() { collider->SetEnabled(true); }
void PhysicalTrigger::DisableCollider() { collider->SetEnabled(false); }

// Drops the listeners of both events, whoever added them, not just those of the caller.
void PhysicalTrigger::ClearEvents() {
  TriggerEnterEvent.Clear();
  TriggerExitEvent.Clear();
}

void PhysicalTriggerPlayer::Describe(engine::Description<PhysicalTriggerPlayer>& d) {
  d.Field("triggerEnterEvent", &PhysicalTriggerPlayer::TriggerEnterEvent)
      .Field("triggerExitEvent", &PhysicalTriggerPlayer::TriggerExitEvent);
}

void PhysicalTriggerPlayer::OnTriggerEnter(engine::Collider& other) {
  // The lookup starts at the collider's own object. If that has no Player, no event is raised.
  if (auto* player = other.Object().Get<Player>()) TriggerEnterEvent(*player);
}

void PhysicalTriggerPlayer::OnTriggerExit(engine::Collider& other) {
  if (auto* player = other.Object().Get<Player>()) TriggerExitEvent(*player);
}

}  // namespace game
