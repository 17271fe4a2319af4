// Components for objects that the hero can touch or use.
#pragma once

#include <functional>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/IChangeCallbackReceiver.h"
#include "game/foundation/Interaction.h"

namespace engine {
class BoxCollider;
}

namespace game {

struct BoxColliderData {
  engine::Vector2 Size;
  engine::Vector2 Offset;
  bool IsTrigger = true;
};

// Lets the hero use an object. This component is on a child of that object, together with the box
// collider that the hero has to touch.
class Interactable : public engine::Component,
                     public IInteractable,
                     public IChangeCallbackReceiver {
 public:
  using OnInteract = std::function<void(Player&)>;
  using DataSource = std::function<IInteractable::Data()>;

  // Creates an Interactable on a new child object of "parent". If there is an owner, the player's
  // button for the object is updated each time the owner raises its ChangedEvent.
  static Interactable& Create(engine::SceneObject& parent, const BoxColliderData& box,
                              OnInteract onInteract, DataSource dataSource, int order,
                              IChangeCallbackReceiver* owner = nullptr);
  // Does the same, with the size and position of an existing collider.
  static Interactable& Create(engine::SceneObject& parent, const engine::BoxCollider& box,
                              OnInteract onInteract, DataSource dataSource, int order,
                              IChangeCallbackReceiver* owner = nullptr);

  int Order() const override { return order; }
  void SetOrder(int newOrder) { order = newOrder; }
  // Whether a quest currently asks the player to use this object.
  bool IsAskedFor() const { return isAskedFor; }
  void SetAskedFor() { isAskedFor = true; }
  IInteractable::Data InteractableData() const override { return dataSource(); }
  void Interact(Player& player) override;
  void CallChanged() { ChangedEvent(); }

  void EnableInteraction();
  void DisableInteraction();

 private:
  OnInteract onInteract;
  DataSource dataSource;
  int order = 0;
  bool isAskedFor = false;
  engine::Ref<engine::BoxCollider> collider;
};

// Lets the hero use an object. Set up completely in the content files (JSON), without code.
class InspectorInteractable : public engine::Component, public IInteractable {
 public:
  int Order() const override { return order; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override { interactEvent(player); }

  bool IsInteractionOn() const;
  void SetActive(bool on);

  static void Describe(engine::Description<InspectorInteractable>& d);

 private:
  ActionName actionName = ActionName::Interact;
  engine::Ref<engine::Sprite> icon;
  engine::Color color;
  // If there are too few buttons for all objects in reach, those with a higher order get one first.
  // The order of NPCs is higher than this default, that of most things on the ground is lower.
  int order = 9;
  engine::Ref<engine::Collider> collider;
  engine::AuthoredEvent<Player&> interactEvent;
};

// Raises an event when the hero touches its object, and another when the hero leaves the object.
// Code and content files (JSON) can react to them.
class Touchable : public engine::Component, public ITouchable {
 public:
  engine::AuthoredEvent<Player&> TouchEvent;
  engine::AuthoredEvent<Player&> UntouchEvent;

  void Touch(Player& player) override { TouchEvent(player); }
  void Untouch(Player& player) override { UntouchEvent(player); }

  static void Describe(engine::Description<Touchable>& d);
};

}  // namespace game
