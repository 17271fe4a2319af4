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

// So many of an item, without holding any: what a recipe takes, what a quest gives, what a monster
// may drop.
struct ItemAssetInfo : IItemTranslatable, IItemInspectable {
  engine::Ref<ItemAsset> itemBase;
  int amount = 0;
  // Where the amount comes from instead, such as what one pays at the player's level.
  engine::Ref<IntReference> amountReference;
  // Where the items' level comes from, such as that of the player.
  engine::Ref<IntReference> lvlReference;
  game::Bound bound = game::Bound::Unbound;

  ItemAssetInfo() = default;
  ItemAssetInfo(engine::Ref<ItemAsset> asset, int ownAmount, std::optional<int> ownLvl = {},
                game::Bound ownBound = game::Bound::Unbound)
      : itemBase(asset), amount(ownAmount), bound(ownBound), lvl(ownLvl) {}

  // Null for an empty one.
  const ItemAsset* Asset() const { return itemBase.Get(); }
  int Amount() const;
  // -1 for what has none.
  int Lvl() const;
  explicit operator bool() const { return bool(itemBase); }
  bool IsDefault() const { return !itemBase || Units() == 0; }

  std::shared_ptr<ItemInstance> GetItemInstance() const;
  // For the eye, before anybody has it.
  std::shared_ptr<ItemInstance> GetExample() const;
  ItemTranslationData GetTranslationData() const override;
  ItemInspectionData GetInspectableData(const Player* viewer) const override;

  static void Describe(engine::Description<ItemAssetInfo>& d);

 private:
  int Units() const;

  std::optional<int> lvl;
};

// What each asset comes to, in the order in which they first appear.
std::vector<std::pair<const ItemAsset*, int>> FlattenItemAssetsInfo(
    const std::vector<ItemAssetInfo>& infos);

// What is special before the rest, the rarest of both first. Equal ones keep their order.
std::vector<ItemAssetInfo> BestFirst(std::vector<ItemAssetInfo> infos);

int GetTotalAmount(const std::vector<std::shared_ptr<ItemInstance>>& items);
// With like stacks put together. The items themselves change, the first of each kind takes all.
std::vector<std::shared_ptr<Item>> FlattenItems(const std::vector<std::shared_ptr<Item>>& items);

}  // namespace game
