/*
 * Keeps lists of colliders by PhysicLayer and tells the physics for each pair whether to ignore
 * it. LayerSetter registers its colliders on waking, moves them when its layer changes, and takes
 * them out when destroyed.
 */
#include "game/characters/deprecated/CustomPhysics.h"

#include <algorithm>
#include <stdexcept>

#include "engine/content/Describe.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/World.h"

namespace game {

ENGINE_CLASS(CustomPhysics);
ENGINE_CLASS(LayerSetter);

void CustomPhysics::Interaction::Describe(engine::Description<Interaction>& d) {
  d.Field("layer", &Interaction::layer).Field("interactWith", &Interaction::interactWith);
}

void CustomPhysics::Describe(engine::Description<CustomPhysics>& d) {
  d.Field("interactions", &CustomPhysics::interactions);
}

// The result refers to the list inside interactions and is valid only as long as that vector
// doesn't change.
const std::vector<PhysicLayer>& CustomPhysics::FindInteractionsFor(PhysicLayer layer) const {
  auto found = std::ranges::find(interactions, layer, &Interaction::layer);
  if (found == interactions.end()) {
    throw std::logic_error("no interactions for layer " + std::string(engine::NameOf(layer)));
  }
  return found->interactWith;
}

void CustomPhysics::AddCollider(engine::Collider& collider, PhysicLayer layer) {
  const auto& partners = FindInteractionsFor(layer);
  auto& physics = World().Get<engine::Physics>();
  for (const auto& [other, colliders] : layersAndColliders) {
    // Only the new collider's layer decides. If Light lists just Dark, a new Light collider meets
    // Dark ones but ignores Moon ones, and other Light ones too. False is passed on as well, to
    // undo what an earlier layer had set.
    bool ignored = std::ranges::find(partners, other) == partners.end();
    for (const auto& each : colliders) {
      if (each) physics.SetIgnored(collider, *each, ignored);
    }
  }
  // Added after the loop, so that the collider isn't paired with itself.
  layersAndColliders[layer].push_back(&collider);
}

void CustomPhysics::RemoveCollider(const engine::Collider& collider, PhysicLayer layer) {
  std::erase_if(layersAndColliders[layer],
                [&](const auto& each) { return !each || each == &collider; });
}

void LayerSetter::Describe(engine::Description<LayerSetter>& d) {
  d.Field("physicLayer", &LayerSetter::physicLayer).Field("colliders", &LayerSetter::colliders);
}

void LayerSetter::Add() {
  // Remove needs the layer under which the colliders were added, and physicLayer may have changed
  // by then.
  lastLayer = physicLayer;
  for (const auto& each : colliders) CustomPhysics::Instance()->AddCollider(*each, lastLayer);
}

void LayerSetter::Remove() {
  // On destruction, the singleton may already be gone, and its lists with it.
  if (!CustomPhysics::Instance()) return;
  for (const auto& each : colliders) {
    if (each) CustomPhysics::Instance()->RemoveCollider(*each, lastLayer);
  }
}

void LayerSetter::Awake() { Add(); }

void LayerSetter::Update() {
  if (physicLayer == lastLayer) return;
  // Must run before Add, which overwrites lastLayer.
  Remove();
  Add();
}

void LayerSetter::OnDestroy() { Remove(); }

}  // namespace game
