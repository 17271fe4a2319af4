// Things that can be touched and used, for content and code to put together.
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

// Made by code below something that can be used. It is within reach where its own box is.
class Interactable : public engine::Component,
                     public IInteractable,
                     public IChangeCallbackReceiver {
 public:
  using OnInteract = std::function<void(Player&)>;
  using DataSource = std::function<IInteractable::Data()>;

  // When the owner changes, so does what this shows.
  static Interactable& Create(engine::SceneObject& parent, const BoxColliderData& box,
                              OnInteract onInteract, DataSource dataSource, int order,
                              IChangeCallbackReceiver* owner = nullptr);
  // As large as another box.
  static Interactable& Create(engine::SceneObject& parent, const engine::BoxCollider& box,
                              OnInteract onInteract, DataSource dataSource, int order,
                              IChangeCallbackReceiver* owner = nullptr);

  int Order() const override { return order; }
  void SetOrder(int newOrder) { order = newOrder; }
  // Whether it is just what a quest wants now.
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

// The same, put together by content.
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
  int order = 9;  // below people, above most that lies on the ground
  engine::Ref<engine::Collider> collider;
  engine::AuthoredEvent<Player&> interactEvent;
};

// Passes touches on, to code or to whatever content has wired.
class Touchable : public engine::Component, public ITouchable {
 public:
  engine::AuthoredEvent<Player&> TouchEvent;
  engine::AuthoredEvent<Player&> UntouchEvent;

  void Touch(Player& player) override { TouchEvent(player); }
  void Untouch(Player& player) override { UntouchEvent(player); }

  static void Describe(engine::Description<Touchable>& d);
};

}  // namespace game
