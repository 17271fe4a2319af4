#pragma once

#include <functional>
#include <memory>

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "game/foundation/Interaction.h"
#include "game/items/ItemAssetInfo.h"

namespace engine {
class Collider;
class Sprite;
}  // namespace engine

namespace game {

class ToolItem;
class ToolType;

// A plant, a rock, a body: with the right tool there is something to be had from it, once.
class WorldResource : public engine::Component, public IInteractable {
 public:
  // A way of its own in which the pieces come out.
  class IDropper : public engine::Authored {
   public:
    virtual void Drop(const ItemAssetInfo& info, engine::Vector2 position) const = 0;

    static void Describe(engine::Description<IDropper>&) {}
  };

  // Told when it was used.
  void Initialize(std::function<void()> onExtracted) { onExtractedAction = std::move(onExtracted); }

  void GiveTwice() {
    resourceItemBase = {resourceItemBase.itemBase, 2 * resourceItemBase.Amount()};
  }

  int Order() const override { return 10; }
  bool IsPickup() const override { return true; }
  IInteractable::Data InteractableData() const override;
  void Interact(Player& player) override;

  const ItemAssetInfo& Resource() const { return resourceItemBase; }

  static void Describe(engine::Description<WorldResource>& d);

 private:
  void Extract(ToolItem& tool);
  // More with a better tool; what is left of a piece may be a whole one.
  ItemAssetInfo GetYield(float multiplier) const;

  engine::Ref<engine::Sprite> icon;
  engine::Ref<engine::Collider> boxCollider;
  engine::Ref<engine::SceneObject> dropPoint;
  engine::Ref<ToolType> requiredToolType;
  ItemAssetInfo resourceItemBase;
  std::unique_ptr<IDropper> dropper;
  engine::AuthoredEvent<> onExtractedEvent;
  std::function<void()> onExtractedAction;
};

}  // namespace game
