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

// Something that drops items, such as a chest. AddDrop adds an item to its loot, with a chance in
// percent.
class IHasAdditionalDrop {
 public:
  virtual ~IHasAdditionalDrop() = default;
  virtual void AddDrop(const Chanceable<engine::Ref<ItemAsset>>& drop) = 0;
};

// A chest that the hero opens by hand. Money flies out, and then one item after the other, chosen
// at random from the loot of the location. The RealmEntity on the same object decides when the
// chest is full again.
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
  // Marks the chest as opened, but gives no loot. Events in the content files (JSON) call this for
  // a chest that the hero has emptied earlier, and that isn't full again yet.
  void SetOpened();

  void SetInteractable(bool value);
  // Closes the chest again. The hero can open it only after the next call of SetInteractable(true).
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
  // Raised when the hero has just opened the chest, and also when the location loads a chest that
  // the hero had emptied earlier.
  engine::AuthoredEvent<> Emptied;
  engine::Ref<Location> currentLocation;
  bool opened = false;
};

}  // namespace game
