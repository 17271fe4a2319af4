/*
 * Turns one use of a tool into items. Interact searches the hero's inventory for a fitting tool
 * and either passes it to Extract or shows a warning. Extract wears the tool down, lets GetYield
 * work out the amount, drops the items, switches the collider off and then notifies the callback
 * from Initialize and the event from the content files, in that order.
 */
#include "game/world/resources/WorldResource.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/Sprite.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/actors/Player.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Localization.h"
#include "game/core/Sprites.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Texts.h"
#include "game/items/containers/PlayerItems.h"
#include "game/items/kinds/ToolItem.h"
#include "game/loot/DropManager.h"
#include "game/world/locations/RealmEntity.h"

namespace game {

using IResourceDropper = WorldResource::IDropper;
ENGINE_CLASS(IResourceDropper);
ENGINE_CLASS(WorldResource);

namespace {

constexpr engine::Color yellow{1, 0.92156863f, 0.015686275f};

ToolItem* FindTool(Player& player, const ToolType& type) {
  for (const auto& item : PlayerItems::Of(player).Inventory().GetItems()) {
    auto* tool = dynamic_cast<ToolItem*>(item.get());
    // Tool types are compared by address, so another ToolType object with the same contents
    // doesn't match. The first fitting tool in inventory order is used, and broken ones are
    // skipped.
    if (tool && &tool->ToolType() == &type && !tool->IsBroken()) return tool;
  }
  return nullptr;
}

}  // namespace

void WorldResource::Describe(engine::Description<WorldResource>& d) {
  d.Needed("icon", &WorldResource::icon)
      .Needed("boxCollider", &WorldResource::boxCollider)
      .Needed("dropPoint", &WorldResource::dropPoint)
      .Needed("requiredToolType", &WorldResource::requiredToolType)
      .Field("resourceItemBase", &WorldResource::resourceItemBase)
      .Field("dropper", &WorldResource::dropper)
      .Field("onExtractedEvent", &WorldResource::onExtractedEvent);
}

IInteractable::Data WorldResource::InteractableData() const {
  return {Localize("Extract"), {1, 1, 1}, icon};
}

void WorldResource::Interact(Player& player) {
  if (ToolItem* tool = FindTool(player, *requiredToolType)) return Extract(*tool);
  GlobalEvents::CallWarning(
      Format(Localize("YouDontHaveTool"), "[" + Localize(requiredToolType->Name()) + "]"));
}

ItemAssetInfo WorldResource::GetYield(float multiplier) const {
  if (multiplier == 1) return resourceItemBase;
  const float wanted = multiplier * static_cast<float>(resourceItemBase.Amount());
  const float whole = std::floor(wanted);
  // For example, a base amount of 3 and a multiplier of 1.5 make 4.5: whole is 4, and a random
  // value below 0.5 turns it into 5.
  const bool oneMore = engine::SharedRandom().Value() < wanted - whole;
  return {resourceItemBase.itemBase, ToInt(whole) + oneMore};
}

void WorldResource::Extract(ToolItem& tool) {
  // The multiplier and the durability text below still read the tool after the damage, so this
  // pointer must live until the end of the method.
  const auto kept = tool.shared_from_this();  // DealDamage may break the tool and destroy it
  tool.DealDamage(1);
  const ItemAssetInfo yield = GetYield(tool.LootingMultiplier());
  if (dropper) {
    dropper->Drop(yield, dropPoint->Position());
  } else {
    // Throw the item straight up, so that it lands next to the hero.
    DropManager::DropItem(yield.GetItemInstance(), dropPoint->Position(), {0, 120});
  }
  boxCollider->SetEnabled(false);
  RealmEntity::RestAfterUse(Object());
  // Empty until Initialize has been called, and calling an empty std::function would throw.
  if (onExtractedAction) onExtractedAction();
  onExtractedEvent();
  GlobalEvents::CallWarning(
      Format("{0} {1}: <color=white>{2}/{3}</color>", tool.ToString(), Localize("Durability"),
             tool.CurrentDurability(), tool.MaxDurability()),
      yellow);
}

}  // namespace game
