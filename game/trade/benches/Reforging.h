// Benches that change the level of a piece of equipment.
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

  // 1 upwards, -1 downwards.
  virtual int Direction() const = 0;
  virtual ItemAssetInfo GetCost(const EquipmentItem& item, int lvls) const = 0;
  virtual ItemAssetInfo GetRefund(const EquipmentItem&, int) const { return {}; }
  virtual bool TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const = 0;

 private:
  EquipmentItem& Placed() const;
  // None when the slider stands where the item is.
  int LvlsToChange() const;

  engine::Ref<ReforgingSlider> slider;
  // Instead of the slider, when there is nothing to choose.
  engine::Ref<engine::Label> warningText;
  // For whom the slider was set: its range depends on both levels.
  engine::Ref<const Item> shownItem;
  int shownLvl = 0;
  int shownHeroLvl = 0;
};

// Raises it, up to the player's own level, for magic substance.
class Reforging : public LevelBench {
 public:
  static void Describe(engine::Description<Reforging>& d);

 protected:
  int Direction() const override { return 1; }
  ItemAssetInfo GetCost(const EquipmentItem& item, int lvls) const override;
  bool TryChange(EquipmentItem& item, int lvls, ItemContainer& payer) const override;
};

// Lowers it for gold, so that others can wear it. Part of what it was raised with comes back.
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
