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

// Something that drops items, and to which further items can be added, each with its own chance.
class IHasAdditionalDrop {
 public:
  virtual ~IHasAdditionalDrop() = default;
  virtual void AddDrop(const Chanceable<engine::Ref<ItemAsset>>& drop) = 0;
};

// A chest that the hero opens by hand. Throws out money and then one item after the other, drawn
// from the loot of the location. The RealmEntity on the same object decides when the chest is full
// again.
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
  // The items that this chest can hold besides the usual loot of the location.
  const std::vector<Chanceable<engine::Ref<ItemAsset>>>& AdditionalDrops() const {
    return additionalDrops;
  }

  IInteractable::Data InteractableData() const override;
  void Interact(Player&) override { TryOpen(); }
  bool TryOpen();
  // Marks the chest as opened without throwing anything out. Content calls this for a chest that
  // was emptied earlier in the visit, or is still resting.
  void SetOpened();

  void SetInteractable(bool value);
  // Call SetInteractable afterwards: only that makes the chest usable again.
  void ResetOpen() { opened = false; }
  void SetInteractableAndResetOpen();

  static void Describe(engine::Description<Chest>& d);

 private:
  enum class Notify { WhenChanged, Always };
  void UpdateInteractable(Notify notify);
  engine::Routine DropAll();
  std::vector<engine::Ref<ItemAsset>> RollItems(int lvl) const;

  engine::Ref<engine::SpriteRenderer> spriteRenderer;
  // Enabled only while the chest can be opened.
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> dropPoint;
  std::string actionNameKey = "Open";
  float animationDelay = 0.3f;  // seconds from opening the chest until the first item comes out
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
  // Raised whenever the chest turns out to be empty: the hero has just opened it, or had emptied it
  // earlier.
  engine::AuthoredEvent<> Emptied;
  engine::Ref<Location> currentLocation;
  bool opened = false;
};

}  // namespace game
