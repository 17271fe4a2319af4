// Upgrades of items, mainly jewellery, to their next better form.
#pragma once

#include <unordered_map>
#include <vector>

#include "engine/content/AssetFolder.h"
#include "game/core/Registry.h"
#include "game/items/ItemAssetInfo.h"

namespace game {

class ItemContainer;
class ItemInstance;
class Player;

class UpgradeRecipe : public engine::Asset {
 public:
  const engine::Ref<ItemAsset>& TargetItemAsset() const { return targetItemAsset; }
  const engine::Ref<ItemAsset>& ResultItemAsset() const { return resultItemAsset; }
  // The items that the upgrade uses up in addition to the TargetItemAsset.
  const std::vector<ItemAssetInfo>& IngredientAssets() const { return ingredientAssets; }
  bool Bound() const { return bound; }
  std::shared_ptr<ItemInstance> MakeResult() const;
  // Makes the upgraded form of the old item. Equipment keeps its level, bonuses and enchantment,
  // and the gems and cards that are inserted in it. Each bonus moves closer to its best possible
  // value.
  std::shared_ptr<ItemInstance> MakeResult(const ItemInstance& old) const;

  static void Describe(engine::Description<UpgradeRecipe>& d);

 private:
  engine::Ref<ItemAsset> targetItemAsset;
  engine::Ref<ItemAsset> resultItemAsset;
  std::vector<ItemAssetInfo> ingredientAssets;
  bool bound = false;
};

// Finds the upgrade recipe of an item, and applies it. Locked equipment can be upgraded, and stays
// locked. Locked equipment and items in a workbench are never used up as ingredients.
class JewelleryUpgrader : public Registry<JewelleryUpgrader> {
 public:
  // Throws if two recipes upgrade the same item.
  void Initialize() override;

  const UpgradeRecipe* TryGetUpgradeRecipe(const ItemInstance* item) const;
  bool IsUpgradable(const ItemInstance* item) const { return TryGetUpgradeRecipe(item) != nullptr; }
  // Counts how much of the ingredient the player can use up to upgrade the item. Leaves out the
  // item itself, in case the upgrade needs more items of the same kind.
  static int CountFor(const ItemInstance& item, const ItemAsset& ingredient, Player& player);
  // Whether the item and all ingredients lie in the player's bag.
  bool CanUpgrade(const ItemInstance* item, Player& player) const;
  // Returns the new item. Returns null and uses nothing up if CanUpgrade is false.
  std::shared_ptr<ItemInstance> TryUpgrade(const std::shared_ptr<ItemInstance>& item,
                                           Player& player) const;

  static void Describe(engine::Description<JewelleryUpgrader>& d);

 private:
  engine::AssetFolder<UpgradeRecipe> upgradeTable;
  std::unordered_map<const ItemAsset*, const UpgradeRecipe*> recipes;
};

}  // namespace game
