#pragma once

#include <optional>

#include "game/foundation/Pools.h"
#include "game/loot/GroundLoot.h"
#include "game/loot/pickups/IWorldDrop.h"

namespace engine {
class Body;
class SpriteRenderer;
}  // namespace engine

namespace game {

// An item on the ground with a sprite of its own, such as a piece of wood or ore. Disappears after
// a while.
class CustomDropHolder : public PoolableV3, public IWorldDrop {
 public:
  void Spawn(const std::shared_ptr<game::Item>& newItem, engine::Ref<engine::Sprite> worldModel,
             engine::Ref<engine::Sprite> worldLight, engine::Vector2 worldPosition,
             engine::SceneObject* parent);
  void SetVelocity(engine::Vector2 flyOutVelocity);

  const std::shared_ptr<game::Item>& Item() const override { return item; }
  int Order() const override { return 1; }
  IInteractable::Data InteractableData() const override { return interactableData; }
  void Interact(Player& player) override;

  static void Describe(engine::Description<CustomDropHolder>& d);

 protected:
  void OnPoolEnd() override;
  void Update() override;

 private:
  engine::Ref<engine::SpriteRenderer> modelRenderer;
  engine::Ref<engine::SpriteRenderer> lightRenderer;
  engine::Ref<engine::Body> rigidbody;
  std::shared_ptr<game::Item> item;
  std::optional<GroundLoot> groundLoot;
  IInteractable::Data interactableData;
  float lifeTimeTimer = 0;
};

}  // namespace game
