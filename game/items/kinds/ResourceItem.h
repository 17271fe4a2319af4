#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/kinds/ItemValues.h"

namespace game {

class ResourceItem;

// Defines a material for crafting, upgrading and the like.
class ResourceItemBase : public ExtendedItemAsset<ResourceItem, DefaultStackableData> {
 public:
  bool Stackable() const override { return stackable; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Resource"); }
  int GetPrice(CurrencyType currency) const override;
  const ItemValues& Values() const { return values; }

  std::shared_ptr<ResourceItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<ResourceItemBase>& d);

 private:
  bool stackable = true;
  int price = 0;  // in gold
  // The localization key of a description that several items share. Empty when the item has its own
  // description.
  std::string descriptionKey;
  bool boundByDefault = false;
  ItemValues values;
};

class ResourceItem : public ItemInstanceOf<ResourceItemBase, DefaultStackableData>,
                     public IResource,
                     public IMeltable {
 public:
  using ItemInstanceOf::ItemInstanceOf;

  ItemAssetInfo GetMeltResource() const override;

  DefaultStackableData GetDataT() const override { return DefaultStackableData(*this); }
  void SetDataT(const DefaultStackableData& data) override;
};

}  // namespace game
