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

// Something that lies about and is picked up once: its items fly out of it. Those of which there
// are no others go straight into the bag, and stay where they are while it is full.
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

  // What a character has found under this name is never there for it again. Without one, it is
  // there on the next visit.
  std::string id;
  InteractableLook data;
  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::SceneObject> spawnPoint;  // none: its own place
  std::vector<engine::Ref<ItemConstructor>> itemConstructors;
  engine::AuthoredEvent<> InteractEvent;
  bool used = false;
};

}  // namespace game
