#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/equipment/FixedStatName.h"
#include "game/items/equipment/Sockets.h"
#include "game/items/kinds/ItemValues.h"
#include "game/items/kinds/PlainItem.h"

namespace game {

class EquipmentType;
class GemItem;

// Defines a gem, which makes the piece of equipment better that it is put into.
class GemItemBase : public ExtendedItemAsset<GemItem, DefaultStackableData> {
 public:
  const std::vector<FixedStatModifier>& StatModifiers() const { return statModifiers; }
  // Empty for one that fits everywhere.
  const std::vector<engine::Ref<EquipmentType>>& RequiredTypes() const { return requiredTypes; }
  const ItemValues& Values() const { return values; }

  bool Stackable() const override { return true; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Gem"); }
  int GetPrice(CurrencyType currency) const override;
  std::shared_ptr<GemItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<GemItemBase>& d);

 private:
  std::vector<engine::Ref<EquipmentType>> requiredTypes;
  std::vector<FixedStatModifier> statModifiers;
  ItemValues values;
};

class GemItem : public PlainItem<GemItemBase>, public ISocketable, public IMeltable {
 public:
  using PlainItem::PlainItem;

  const std::vector<FixedStatModifier>& Modifiers() const { return ItemAssetT().StatModifiers(); }
  bool SupportsEquipmentType(const EquipmentType& type) const override;
  float GetGearScore() const;
  ItemAssetInfo GetMeltResource() const override;
};

// "Can be put into:" and the kinds, one in a line; nothing for no kinds.
std::string DescribeRequiredTypes(const std::vector<engine::Ref<EquipmentType>>& types);
// "Effect:" and the modifiers, one in a line.
std::string DescribeEffect(const std::vector<FixedStatModifier>& modifiers);

}  // namespace game
