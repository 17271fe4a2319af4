// Turns one item into its better form.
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
  // Beside the item itself.
  const std::vector<ItemAssetInfo>& IngredientAssets() const { return ingredientAssets; }
  bool Bound() const { return bound; }
  std::shared_ptr<ItemInstance> MakeResult() const;
  // What becomes of this one. Gear lives on in it: its level, its bonuses, its enchantment and all
  // that was put into it. And every bonus comes closer to the best that it can be.
  std::shared_ptr<ItemInstance> MakeResult(const ItemInstance& old) const;

  static void Describe(engine::Description<UpgradeRecipe>& d);

 private:
  engine::Ref<ItemAsset> targetItemAsset;
  engine::Ref<ItemAsset> resultItemAsset;
  std::vector<ItemAssetInfo> ingredientAssets;
  bool bound = false;
};

// Knows each item's recipe. Gear that the player keeps can be upgraded, and stays kept, but is
// never used up for another; nor is anything that somebody else holds.
class JewelleryUpgrader : public Registry<JewelleryUpgrader> {
 public:
  // Throws for a second recipe for one item.
  void Initialize() override;

  // Null for an item that has none.
  const UpgradeRecipe* TryGetUpgradeRecipe(const ItemInstance* item) const;
  bool IsUpgradable(const ItemInstance* item) const { return TryGetUpgradeRecipe(item) != nullptr; }
  // How many of an ingredient there are besides the item.
  static int CountFor(const ItemInstance& item, const ItemAsset& ingredient, Player& player);
  // Whether the item lies in the player's bag, and all that it takes.
  bool CanUpgrade(const ItemInstance* item, Player& player) const;
  // The new one; null, and nothing used up, when something is missing.
  std::shared_ptr<ItemInstance> TryUpgrade(const std::shared_ptr<ItemInstance>& item,
                                           Player& player) const;

  static void Describe(engine::Description<JewelleryUpgrader>& d);

 private:
  engine::AssetFolder<UpgradeRecipe> upgradeTable;
  std::unordered_map<const ItemAsset*, const UpgradeRecipe*> recipes;
};

}  // namespace game
