#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"

namespace game {

class BountyItem;

// Defines a token that can be sold for a fixed price.
class BountyItemAsset : public ExtendedItemAsset<BountyItem, DefaultStackableData> {
 public:
  bool Stackable() const override { return true; }
  int GetPrice(CurrencyType currency) const override;

  std::shared_ptr<BountyItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<BountyItemAsset>& d);

 private:
  int price = 0;  // in gold
};

class BountyItem : public ItemInstanceOf<BountyItemAsset, DefaultStackableData>, public IResource {
 public:
  using ItemInstanceOf::ItemInstanceOf;

  DefaultStackableData GetDataT() const override;
  void SetDataT(const DefaultStackableData& data) override;
};

}  // namespace game
