#pragma once

#include <memory>
#include <string>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Interaction.h"

namespace engine {
class Collider;
class ParticleSystem;
}  // namespace engine

namespace game {

ENGINE_ENUM(InteractionMode, int, Single, Multiple);

// What the player has to give before a LocationInteractable can be used.
class IInteractRequirement : public engine::Authored {
 public:
  // Takes what is required from the player. If something is missing, tells the player so and
  // returns false.
  virtual bool TryFulfill(Player& player) const = 0;

  static void Describe(engine::Description<IInteractRequirement>&) {}
};

// Something in a location that the hero can use, once or several times, perhaps for a price. Raises
// interactEvent each time. The content files (JSON) connect this event with what happens then.
class LocationInteractable : public engine::Component, public IInteractable {
 public:
  int Order() const override { return 100; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  static void Describe(engine::Description<LocationInteractable>& d);

 private:
  engine::Ref<engine::Sprite> icon;
  std::string actionName = "Interact";
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::ParticleSystem> particles;  // play until the object is used
  InteractionMode interactionMode = InteractionMode::Single;
  std::unique_ptr<IInteractRequirement> interactRequirement;  // null if using it is free
  engine::AuthoredEvent<Player&> interactEvent;
};

}  // namespace game
