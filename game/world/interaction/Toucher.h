#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// The player's reach: a trigger that touches what it meets, and keeps what can be used there in
// order. What gives something he has to lay hands on, so nothing solid may stand between.
class Toucher : public engine::Component {
 public:
  // The highest order first. One that reaches in with two colliders stands here twice.
  const std::vector<IInteractable*>& Interactables() const { return interactables; }

  engine::Event<IInteractable&> InteractanbleEntered;
  engine::Event<IInteractable&> InteractanbleExited;
  engine::Event<const std::vector<IInteractable*>&> InteractablesChanged;
  engine::Event<ITouchable&> Touched;

  static void Describe(engine::Description<Toucher>& d);

 protected:
  void OnTriggerEnter(engine::Collider& other) override;
  void OnTriggerExit(engine::Collider& other) override;
  void FixedStep() override;

 private:
  // What gives something, and is near enough.
  struct Gift {
    IInteractable* interactable;
    engine::Collider* collider;
    bool isInReach;
  };

  void Add(IInteractable& interactable);
  void Remove(IInteractable& interactable);
  void LookAgain(const Gift& gift);

  engine::Ref<Player> owner;
  std::vector<IInteractable*> interactables;
  std::vector<Gift> gifts;
};

// Lets content hold the player in its place.
class PlayerMovementBlocker : public engine::Component {
 public:
  void Block();
  void Unblock();

  static void Describe(engine::Description<PlayerMovementBlocker>& d);

 protected:
  void OnDestroy() override { Unblock(); }

 private:
  engine::Ref<Player> player;
};

}  // namespace game
