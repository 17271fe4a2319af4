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

// What has to be given first.
class IInteractRequirement : public engine::Authored {
 public:
  // Takes it; false, and the player knows why, when it isn't there.
  virtual bool TryFulfill(Player& player) const = 0;

  static void Describe(engine::Description<IInteractRequirement>&) {}
};

// Something in a place that one can use, for a price perhaps; what happens then is wired in
// content.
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
  engine::Ref<engine::ParticleSystem> particles;  // play until it is used
  InteractionMode interactionMode = InteractionMode::Single;
  std::unique_ptr<IInteractRequirement> interactRequirement;  // none: it is free
  engine::AuthoredEvent<Player&> interactEvent;
};

}  // namespace game
