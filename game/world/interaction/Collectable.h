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

// Something in a location that the hero can pick up once. Without an id, its items fly out onto the
// ground. With an id it is a unique find: its items go straight into the inventory, and can't be
// taken while the inventory is full.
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

  // Each hero can take the find with this id only once in the whole game. If the id is empty, the
  // find is there again when the hero enters the location the next time.
  std::string id;
  InteractableLook data;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;  // if null, the items fly out from this object
  std::vector<engine::Ref<ItemConstructor>> itemConstructors;
  engine::AuthoredEvent<> InteractEvent;
  bool used = false;
};

}  // namespace game
