#pragma once

#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "engine/content/Enum.h"
#include "game/items/ItemAsset.h"

namespace game {

class IntReference;
class Item;

ENGINE_ENUM(Bound, int, Unbound, Bound);

// Names an item and an amount without creating the item: an ingredient of a recipe, a reward of a
// quest, a possible drop of a monster.
struct ItemAssetInfo : IItemTranslatable, IItemInspectable {
  engine::Ref<ItemAsset> itemBase;
  int amount = 0;
  // If set, replaces `amount`, for example by a fee that grows with the player's level.
  engine::Ref<IntReference> amountReference;
  // If set, gives the level of the items, for example the player's level.
  engine::Ref<IntReference> lvlReference;
  game::Bound bound = game::Bound::Unbound;

  ItemAssetInfo() = default;
  ItemAssetInfo(engine::Ref<ItemAsset> asset, int ownAmount, std::optional<int> ownLvl = {},
                game::Bound ownBound = game::Bound::Unbound)
      : itemBase(asset), amount(ownAmount), bound(ownBound), lvl(ownLvl) {}

  // Null when no item is named.
  const ItemAsset* Asset() const { return itemBase.Get(); }
  int Amount() const;
  // -1 for an item without levels.
  int Lvl() const;
  explicit operator bool() const { return bool(itemBase); }
  bool IsDefault() const { return !itemBase || Units() == 0; }

  std::shared_ptr<ItemInstance> GetItemInstance() const;
  // Returns an item to show to the player before it really exists, such as a possible reward. For
  // gear with random stats, this is a preview that leaves them out (UnmadeGear).
  std::shared_ptr<ItemInstance> GetExample() const;
  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  static void Describe(engine::Description<ItemAssetInfo>& d);

 private:
  int Units() const;

  std::optional<int> lvl;
};

// Returns the total amount of each asset, in the order in which the assets first appear.
std::vector<std::pair<const ItemAsset*, int>> FlattenItemAssetsInfo(
    const std::vector<ItemAssetInfo>& infos);

// Sorts by subrarity, so that unique items and the like come first, and then by rarity. Equal
// entries keep their order.
std::vector<ItemAssetInfo> BestFirst(std::vector<ItemAssetInfo> infos);

int GetTotalAmount(const std::vector<std::shared_ptr<ItemInstance>>& items);
// Merges stacks that can be merged. Changes the items: the first stack of each kind takes the
// amounts of the others.
std::vector<std::shared_ptr<Item>> FlattenItems(const std::vector<std::shared_ptr<Item>>& items);

}  // namespace game
