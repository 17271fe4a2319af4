/*
 * Turns a pairing of item asset, amount and level into real items, texts and totals. Units and Lvl
 * settle the effective numbers from fixed values or references; GetItemInstance applies them to a
 * fresh item, on which GetExample builds. The free functions work on lists: they add up amounts,
 * sort and merge stacks. Methods that create or describe the item need itemBase to be set, while
 * Amount and Lvl also cope without it.
 */
#include "game/items/ItemAssetInfo.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/Sprite.h"
#include "game/foundation/NumberReferences.h"
#include "game/foundation/Numbers.h"
#include "game/foundation/Rarity.h"
#include "game/foundation/collections/Lists.h"
#include "game/items/ItemInstance.h"

namespace game {

void ItemAssetInfo::Describe(engine::Description<ItemAssetInfo>& d) {
  d.Needed("itemBase", &ItemAssetInfo::itemBase)
      .Field("amount", &ItemAssetInfo::amount)
      .Field("amountReference", &ItemAssetInfo::amountReference)
      .Field("lvlReference", &ItemAssetInfo::lvlReference)
      .Field("bound", &ItemAssetInfo::bound);
}

int ItemAssetInfo::Units() const { return amountReference ? amountReference->GetInt() : amount; }

// An item that can't be stacked counts as 1, whatever Units gives, just as ItemInstance::SetAmount
// stores it.
int ItemAssetInfo::Amount() const {
  if (!itemBase) return 0;
  return itemBase->Stackable() ? Units() : 1;
}

// The fixed level wins over the reference, the reverse of Units: with lvl 5 and a reference that
// gives 12, the result is 5. The asset's own level comes last.
int ItemAssetInfo::Lvl() const {
  if (lvl) return *lvl;
  if (lvlReference) return lvlReference->GetInt();
  auto* levelled = dynamic_cast<const IHasLevel*>(itemBase.Get());
  return levelled ? levelled->Lvl() : -1;
}

std::shared_ptr<ItemInstance> ItemAssetInfo::GetItemInstance() const {
  auto item = itemBase->GetItemInstance();
  item->SetAmount(Units());
  auto* levelled = dynamic_cast<ILevelable*>(item.get());
  // Below 1, the item keeps the level it was created with.
  if (levelled && Lvl() >= 1) levelled->SetLvl(Lvl());
  if (bound == game::Bound::Bound) item->SetBound(true);
  return item;
}

std::shared_ptr<ItemInstance> ItemAssetInfo::GetExample() const {
  auto item = GetItemInstance();
  auto preview = item->GetPreview();
  return preview ? preview : item;
}

ItemTranslationData ItemAssetInfo::GetTranslationData() const {
  ItemTranslationData data = itemBase->GetTranslationData();
  data.Amount = Units();
  return data;
}

ItemInspectionData ItemAssetInfo::GetInspectableData(const Player* viewer) const {
  return itemBase->GetInspectableData(viewer);
}

std::vector<std::pair<const ItemAsset*, int>> FlattenItemAssetsInfo(
    const std::vector<ItemAssetInfo>& infos) {
  std::vector<std::pair<const ItemAsset*, int>> totals;
  for (const ItemAssetInfo& info : infos) {
    if (!info.Asset()) continue;
    auto* known = TryFind(totals, [&](const auto& total) { return total.first == info.Asset(); });
    if (!known) known = &totals.emplace_back(info.Asset(), 0);
    // Added as double, because two amounts of 2,000,000,000 would overflow an int before ToInt
    // sees the sum.
    known->second = ToInt(static_cast<double>(known->second) + info.Amount());
  }
  return totals;
}

std::vector<ItemAssetInfo> BestFirst(std::vector<ItemAssetInfo> infos) {
  // Pairs compare their first parts first: subrarity 1 with rarity 2 comes before subrarity 0 with
  // rarity 5. Each info must name an item.
  std::ranges::stable_sort(infos, std::ranges::greater{}, [](const ItemAssetInfo& info) {
    return std::pair(info.Asset()->Subrarity()->Value(), info.Asset()->Rarity()->Value());
  });
  return infos;
}

int GetTotalAmount(const std::vector<std::shared_ptr<ItemInstance>>& items) {
  double total = 0;
  for (const auto& item : items) total += item->Amount();
  return ToInt(total);
}

std::vector<std::shared_ptr<Item>> FlattenItems(const std::vector<std::shared_ptr<Item>>& items) {
  std::vector<std::shared_ptr<Item>> result;
  for (const auto& item : items) {
    auto* stack = dynamic_cast<IStackable*>(item.get());
    auto* like =
        stack ? TryFind(result, [stack](const auto& each) { return stack->CanStackWith(*each); })
              : nullptr;
    if (like) {
      // With equal stacks of 3 and 5, the first grows to 8. The second keeps its 5 but isn't in
      // the result.
      dynamic_cast<IStackable&>(**like).AddAmount(stack->Amount());
    } else {
      result.push_back(item);
    }
  }
  return result;
}

}  // namespace game
