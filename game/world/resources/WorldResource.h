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

// A plant, a rock or a log from which the hero can extract an item once, with the right tool.
class WorldResource : public engine::Component, public IInteractable {
 public:
  // Decides how the extracted items appear. Can be set in the content files (JSON). Without an
  // IDropper, the resource throws them into the air as a single stack.
  class IDropper : public engine::Authored {
   public:
    virtual void Drop(const ItemAssetInfo& info, engine::Vector2 position) const = 0;

    static void Describe(engine::Description<IDropper>&) {}
  };

  // Calls onExtracted when the hero has extracted the resource.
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
  // Returns what the hero extracts with a tool. Better tools have a higher multiplier for the
  // amount. If the amount isn't whole, its fraction is the chance for one more item.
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
