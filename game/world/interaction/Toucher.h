#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace game {

// A trigger around the hero. Touches all objects that come into it, and lists those that the hero
// can use. Pickups are listed only while nothing solid stands between them and the hero.
class Toucher : public engine::Component {
 public:
  // Sorted by Order(), the highest first. An interactable with two colliders in reach is listed
  // twice.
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
  // A pickup inside the trigger. It is listed in "interactables" only while isInReach is true.
  struct Pickup {
    IInteractable* interactable;
    engine::Collider* collider;
    bool isInReach;
  };

  void Add(IInteractable& interactable);
  void Remove(IInteractable& interactable);
  void UpdateReach(const Pickup& pickup);

  engine::Ref<Player> owner;
  std::vector<IInteractable*> interactables;
  std::vector<Pickup> pickups;
};

// Lets events in the content files (JSON) keep the hero from walking.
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
