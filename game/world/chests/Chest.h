#pragma once

#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/time/Routine.h"
#include "game/foundation/Chanceable.h"
#include "game/foundation/Contracts.h"
#include "game/foundation/Interaction.h"

namespace engine {
class Collider;
class SpriteRenderer;
}  // namespace engine

namespace game {

class ItemAsset;
class Location;

// What can hold further drops.
class IHasAdditionalDrop {
 public:
  virtual ~IHasAdditionalDrop() = default;
  virtual void AddDrop(const Chanceable<engine::Ref<ItemAsset>>& drop) = 0;
};

// Stands in a place, and throws out what that has to give when it is opened: money, then one thing
// after the other. Content says how long it stays empty.
class Chest : public engine::Component,
              public IInitializable<Location&>,
              public IHasAdditionalDrop,
              public IInteractable {
 public:
  int Order() const override { return 10; }
  bool IsPickup() const override { return true; }
  void Initialize(Location& location) override;
  void AddDrop(const Chanceable<engine::Ref<ItemAsset>>& drop) override {
    additionalDrops.push_back(drop);
  }
  // Those that the place always gives here, with their chances.
  const std::vector<Chanceable<engine::Ref<ItemAsset>>>& AdditionalDrops() const {
    return additionalDrops;
  }

  IInteractable::Data InteractableData() const override;
  void Interact(Player&) override { TryOpen(); }
  bool TryOpen();
  // Without giving anything: somebody has emptied it before.
  void SetOpened();

  void SetInteractable(bool value);
  // Shows only with the next change of the above.
  void ResetOpen() { opened = false; }
  void SetInteractableAndResetOpen();

  static void Describe(engine::Description<Chest>& d);

 private:
  enum class Tell { WhenChanged, Always };
  void UpdateInteractable(Tell tell);
  engine::Routine DropAll();
  std::vector<engine::Ref<ItemAsset>> RollItems(int lvl) const;

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  // On exactly as long as the chest can be opened.
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> dropPoint;
  std::string actionNameKey = "Open";
  float animationDelay = 0.3f;  // in seconds, before the first thing comes out
  float dropEvery = 0.1f;
  float flyPower = 100;
  bool interactable = true;
  float currencyDropPower = 1;
  float quantity = 1;
  float quality = 1;
  std::vector<Chanceable<engine::Ref<ItemAsset>>> additionalDrops;
  engine::AuthoredEvent<> InteractableTrue;
  engine::AuthoredEvent<> InteractableFalse;
  engine::AuthoredEvent<> Opened;
  engine::AuthoredEvent<> Emptied;  // now, or before the player came
  engine::Ref<Location> currentLocation;
  bool opened = false;
};

}  // namespace game
