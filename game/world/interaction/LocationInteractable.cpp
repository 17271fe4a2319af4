/*
 * Runs one use of an object in a fixed order: requirement, collider, particles, event. A refused
 * requirement ends the use before anything on the object changes.
 */
#include "game/world/interaction/LocationInteractable.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/particles/ParticleSystem.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(IInteractRequirement);
ENGINE_CLASS(LocationInteractable);

void LocationInteractable::Describe(engine::Description<LocationInteractable>& d) {
  d.Field("icon", &LocationInteractable::icon)
      .Field("actionName", &LocationInteractable::actionName)
      .NamesText()
      .Needed("collider", &LocationInteractable::collider)
      .Field("particles", &LocationInteractable::particles)
      .Field("interactionMode", &LocationInteractable::interactionMode)
      .Field("interactRequirement", &LocationInteractable::interactRequirement)
      .Field("interactEvent", &LocationInteractable::interactEvent);
}

IInteractable::Data LocationInteractable::InteractableData() const {
  return {Localize(actionName), {1, 0.92156863f, 0.015686275f}, icon};
}

void LocationInteractable::Interact(Player& player) {
  // TryFulfill already takes the price, so no check that could still refuse the use may come after
  // it.
  if (interactRequirement && !interactRequirement->TryFulfill(player)) return;
  // Single switches the collider off, Multiple keeps it on. This happens before the event, so a
  // listener that sets the collider itself has the last word.
  collider->SetEnabled(interactionMode == InteractionMode::Multiple);
  if (particles) particles->Stop();
  interactEvent(player);
}

}  // namespace game
