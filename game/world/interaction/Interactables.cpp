/*
 * Builds usable objects whose behaviour comes either from code or from content files.
 * Interactable::Create makes a child object with a collider and stores the callbacks that Interact
 * and InteractableData call later. InspectorInteractable takes its look and its event from
 * described fields instead. Both are switched on and off through their collider, without a flag of
 * their own.
 */
#include "game/world/interaction/Interactables.h"

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/Scene.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/characters/movement/PhysicalLayers.h"
#include "game/core/Localization.h"

namespace game {

ENGINE_CLASS(InspectorInteractable);
ENGINE_CLASS(Touchable);

Interactable& Interactable::Create(engine::SceneObject& parent, const BoxColliderData& box,
                                   OnInteract onInteract, DataSource dataSource, int order,
                                   IChangeCallbackReceiver* owner) {
  engine::SceneObject& object = parent.Scene().Create("Interactable", &parent);
  object.SetLayer(static_cast<int>(PhysicalLayer::Interactable));
  auto& made = object.Add<Interactable>();
  made.onInteract = std::move(onInteract);
  made.dataSource = std::move(dataSource);
  made.order = order;
  // A change in the owner is passed on through CallChanged, which raises the ChangedEvent of the
  // new component. Listeners therefore need to know only the Interactable, not its owner.
  if (owner) owner->ChangedEvent.Add(&made, &Interactable::CallChanged);
  made.collider = &object.Add<engine::BoxCollider>([&box](engine::BoxCollider& collider) {
    collider.SetSize(box.Size);
    collider.SetOffset(box.Offset);
    collider.SetTrigger(box.IsTrigger);
  });
  return made;
}

Interactable& Interactable::Create(engine::SceneObject& parent, const engine::BoxCollider& box,
                                   OnInteract onInteract, DataSource dataSource, int order,
                                   IChangeCallbackReceiver* owner) {
  // Size, offset and trigger flag are copied now. Later changes to the given collider don't reach
  // the new one.
  return Create(parent, BoxColliderData{box.Size(), box.Offset(), box.IsTrigger()},
                std::move(onInteract), std::move(dataSource), order, owner);
}

void Interactable::Interact(Player& player) {
  // The action may be empty, and using the object then does nothing. The data source has no such
  // check in InteractableData, so callers of Create have to pass one.
  if (onInteract) onInteract(player);
}

void Interactable::EnableInteraction() { collider->SetEnabled(true); }
void Interactable::DisableInteraction() { collider->SetEnabled(false); }

IInteractable::Data InspectorInteractable::InteractableData() const {
  return {Localize(actionName), color, icon};
}

bool InspectorInteractable::IsInteractionOn() const { return collider->Enabled(); }
// Registered as a method in Describe, so that events in the content files can call it.
void InspectorInteractable::SetActive(bool on) { collider->SetEnabled(on); }

void InspectorInteractable::Describe(engine::Description<InspectorInteractable>& d) {
  d.Field("actionName", &InspectorInteractable::actionName)
      .NamesText()
      .Field("icon", &InspectorInteractable::icon)
      .Field("color", &InspectorInteractable::color)
      .Field("order", &InspectorInteractable::order)
      .Field("collider", &InspectorInteractable::collider)
      .Field("interactEvent", &InspectorInteractable::interactEvent)
      .Method("SetActive", &InspectorInteractable::SetActive);
}

void Touchable::Describe(engine::Description<Touchable>& d) {
  d.Field("TouchEvent", &Touchable::TouchEvent).Field("UntouchEvent", &Touchable::UntouchEvent);
}

}  // namespace game
