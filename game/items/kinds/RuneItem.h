#pragma once

#include "game/items/ItemAsset.h"
#include "game/items/equipment/ISocketable.h"
#include "game/items/kinds/PlainItem.h"

namespace game {

class EquipmentType;
class PassiveSkill;
class PassiveSkillAsset;
class RuneItem;

// Defines a rune. It gives a passive skill to the wearer of the equipment into which it is put.
class RuneItemBase : public ExtendedItemAsset<RuneItem, DefaultStackableData> {
 public:
  const std::vector<engine::Ref<EquipmentType>>& RequiredEquipmentTypes() const {
    return requiredEquipmentTypes;
  }
  const PassiveSkillAsset& PassiveSkillBase() const { return *passiveSkillBase; }
  ItemAssetInfo GetMeltResource() const;

  bool Stackable() const override { return true; }
  std::string GetDescription() const override;
  std::string GetLocalizedItemType() const override { return LocalizeType("Rune"); }
  int GetPrice(CurrencyType currency) const override;
  std::shared_ptr<RuneItem> GetItemInstanceT() const override;

  static void Describe(engine::Description<RuneItemBase>& d);

 private:
  // The rune fits only these types of equipment.
  std::vector<engine::Ref<EquipmentType>> requiredEquipmentTypes;
  engine::Ref<PassiveSkillAsset> passiveSkillBase;
};

class RuneItem : public PlainItem<RuneItemBase>, public ISocketable, public IMeltable {
 public:
  using PlainItem::PlainItem;
  // Doesn't copy the passive skill: the new rune makes its own, because one skill object can't run
  // twice.
  RuneItem(const RuneItem& other) : PlainItem(other) {}

  bool SupportsEquipmentType(const EquipmentType& type) const override;
  // Returns the same object as long as the rune exists.
  const std::shared_ptr<game::PassiveSkill>& PassiveSkill();
  ItemAssetInfo GetMeltResource() const override;

 private:
  std::shared_ptr<game::PassiveSkill> passiveSkill;
};

}  // namespace game
