#pragma once

#include <string>
#include <vector>

#include "engine/content/AuthoredEvent.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/world/interaction/InteractableLook.h"

namespace engine {
class Collider;
}

namespace game {

class ItemConstructor;

// Something in a location that can be picked up once: its items fly out onto the ground. Unique
// finds have an id. Their items go straight into the inventory, and can't be taken while it is
// full.
class Collectable : public engine::Component, public IInteractable {
 public:
  int Order() const override { return 10; }
  bool IsPickup() const override { return true; }
  IInteractable::Data InteractableData() const override { return data.Show(); }
  void Interact(Player& player) override;

  static void Describe(engine::Description<Collectable>& d);

 protected:
  void Start() override;

 private:
  void ScatterLoot() const;
  bool TryGive(Player& player) const;
  void SetUsed();

  // Each hero can take the find with this id only once, and never again. If it is empty, the find
  // is there again at the next visit.
  std::string id;
  InteractableLook data;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;  // null for the position of this object
  std::vector<engine::Ref<ItemConstructor>> itemConstructors;
  engine::AuthoredEvent<> InteractEvent;
  bool used = false;
};

}  // namespace game
