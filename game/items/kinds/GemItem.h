#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/equipment/FixedStatName.h"
#include "game/items/equipment/ISocketable.h"
#include "game/items/kinds/ItemValues.h"
#include "game/items/kinds/PlainItem.h"

namespace game {

class EquipmentType;
class GemItem;

// Defines a gem. It improves the piece of equipment into which it is put.
class GemItemBase : public ExtendedItemAsset<GemItem, DefaultStackableData> {
 public:
  const std::vector<FixedStatModifier>& StatModifiers() const { return statModifiers; }
  // Empty when the gem fits all types of equipment.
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

// Returns the line "Can be put into:" and one line for each type. Empty when there are no types.
std::string DescribeRequiredTypes(const std::vector<engine::Ref<EquipmentType>>& types);
// Returns the line "Effect:" and one line for each modifier.
std::string DescribeEffect(const std::vector<FixedStatModifier>& modifiers);

}  // namespace game
