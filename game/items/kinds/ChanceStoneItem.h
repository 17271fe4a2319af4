/*
 * Splits chance stones into a shared definition and the stacks that players own. The asset holds
 * the chance and the melt values, and a ChanceStoneItem reads them through ItemAssetT, so its own
 * record needs only the state of the stack.
 */
#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/kinds/ItemValues.h"

namespace game {

// Declared early because the asset class names the item as a template argument, while the item in
// turn derives from a template over the asset.
class ChanceStoneItem;

// Defines a stone that makes an enchantment more likely to succeed.
class ChanceStoneItemBase : public ExtendedItemAsset<ChanceStoneItem, DefaultStackableData> {
 public:
  // In percentage points.
  int Chance() const { return chance; }
  const ItemValues& Values() const { return values; }

  bool Stackable() const override { return true; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Resource"); }
  int GetPrice(CurrencyType currency) const override;

  std::shared_ptr<ChanceStoneItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<ChanceStoneItemBase>& d);

 private:
  int chance = 0;
  // Decides what a stone melts into: GetMeltResource passes it on together with the amount.
  ItemValues values;
};

class ChanceStoneItem : public ItemInstanceOf<ChanceStoneItemBase, DefaultStackableData>,
                        public IResource,
                        public IMeltable {
 public:
  using ItemInstanceOf::ItemInstanceOf;

  int Chance() const { return ItemAssetT().Chance(); }
  ItemAssetInfo GetMeltResource() const override;

  DefaultStackableData GetDataT() const override;
  void SetDataT(const DefaultStackableData& data) override;
};

}  // namespace game
