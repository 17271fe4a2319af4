// Workbenches that change the level of a piece of equipment.
#pragma once

#include "game/items/ItemAssetInfo.h"
#include "game/items/screens/Workbench.h"

namespace game {

class EquipmentItem;
class ItemContainer;
class ReforgingSlider;

class LevelBench : public Workbench {
 public:
  static void Describe(engine::Description<LevelBench>& d);

 protected:
  void Awake() override;
  bool Takes(const Item& item, std::string& whyFalse) const override;
  void ShowNothing() override;
  void Show() override;
  Result TryWork() override;

  // 1 for a workbench that raises levels, -1 for one that lowers them.
  virtual int Direction() const = 0;
  virtual ItemAssetInfo GetCost(const EquipmentItem& item, int lvls) const = 0;
  virtual ItemAssetInfo GetRefund(const EquipmentItem&, int) const { return {}; }
  virtual bool TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const = 0;

 private:
  EquipmentItem& Placed() const;
  // By how many levels the work would raise or lower the item, as a positive number. 0 while the
  // slider stands at the item's present level.
  int LvlsToChange() const;

  engine::Ref<ReforgingSlider> slider;
  // Shown in place of the slider when the slider would have only one value.
  engine::Ref<engine::Label> warningText;
  // The item, its level and the hero's level when the slider was set up. If one of them has changed
  // since then, the slider is set up again.
  engine::Ref<const Item> shownItem;
  int shownLvl = 0;
  int shownHeroLvl = 0;
};

// Raises the level of equipment, at most to the player's level. Costs magic substance.
class Reforging : public LevelBench {
 public:
  static void Describe(engine::Description<Reforging>& d);

 protected:
  int Direction() const override { return 1; }
  ItemAssetInfo GetCost(const EquipmentItem& item, int lvls) const override;
  bool TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const override;
};

// Lowers the level of equipment, so that a hero of a lower level can wear it. Costs gold, and
// refunds part of the magic substance that was paid for raising the level.
class Downgrading : public LevelBench {
 public:
  static void Describe(engine::Description<Downgrading>& d);

 protected:
  int Direction() const override { return -1; }
  ItemAssetInfo GetCost(const EquipmentItem& item, int lvls) const override;
  ItemAssetInfo GetRefund(const EquipmentItem& item, int lvls) const override;
  bool TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const override;
};

}  // namespace game
