// A simple piece of gear for tests.
#pragma once

#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatModifier.h"
#include "game/characters/stats/StatName.h"
#include "game/effects/passives/PassiveSkill.h"
#include "game/foundation/Class.h"
#include "game/items/ItemAsset.h"
#include "game/items/ItemInstance.h"
#include "game/items/equipment/IEquipable.h"

namespace game {

class Hat;

// The asset holds what all hats of one id share, and each Hat keeps its own durability. Hat is
// derived from a template that takes this class, so it can only be declared above, and
// GetItemInstanceT is defined in the source file.
class HatAsset : public ExtendedItemAsset<Hat, DefaultData>, public IHasClassLimitations {
 public:
  int lvl = 1;
  engine::Ref<EquipmentType> type;
  // The only class that can wear the hat. None means that all classes can.
  Class onlyFor = Class::None;

  // Each hat has its own durability and passive skill, which a shared stack couldn't keep apart.
  bool Stackable() const override { return false; }
  bool CanUse(Class characterClass) const override {
    return onlyFor == Class::None || onlyFor == characterClass;
  }
  std::shared_ptr<Hat> GetItemInstanceT() const override;
  static void Describe(engine::Description<HatAsset>& d);
};

// While this hat isn't broken, its wearer has 10 more defence. Also gives a passive skill that
// counts how often it was started.
class Hat : public ItemInstanceOf<HatAsset, DefaultData>,
            public IEquipable,
            public IDurable,
            public IHasLevel {
 public:
  // Counts starts only. Stopping doesn't lower the number, so a skill that was restarted by
  // mistake shows 2.
  struct Pride : PassiveKind<Pride> {
    int begun = 0;
    void OnInitialize() override { ++begun; }
    void OnTerminate() override {}
  };

  using ItemInstanceOf::ItemInstanceOf;

  // Tests may write to this directly. That skips both the limits and the notification in
  // SetDurability.
  int durability = 100;
  // GetPassiveSkills hands out this same object each time, so a test can ask it whether it is
  // running.
  std::shared_ptr<Pride> pride = std::make_shared<Pride>();

  int Lvl() const override { return ItemAssetT().lvl; }
  const game::EquipmentType& EquipmentType() const override { return *ItemAssetT().type; }
  std::vector<StatModifier> GetStatModifiers() const override {
    if (IsBroken()) return {};
    return {{StatName::Defense, 10, ModifierType::Flat}};
  }
  std::vector<std::shared_ptr<PassiveSkill>> GetPassiveSkills() const override { return {pride}; }
  // The fraction shows where a total is rounded: two hats give 21.2.
  float GetTotalGearScore() const override { return 10.6f; }
  float GetItemGearScore() const override { return 10.6f; }

  int AlmostBrokenDurability() const override { return 20; }
  int MaxDurability() const override { return 100; }
  int CurrentDurability() const override { return durability; }
  // The sign of the amount doesn't matter: both 5 and -5 take away 5. RepairPartially adds in the
  // same way.
  void DealDamage(int amount) override { SetDurability(durability - std::abs(amount)); }
  void RepairPartially(int amount) override { SetDurability(durability + std::abs(amount)); }

  DefaultData GetDataT() const override { return DefaultData(*this); }
  // Restores the lock and the binding only. Durability isn't part of the data, so a loaded hat
  // starts at 100.
  void SetDataT(const DefaultData& data) override {
    SetLocked(data.locked);
    SetBound(data.Bound());
  }

 private:
  // Keeps the value from 0 to 100: 100 damage to a hat with 90 left gives 0, not -10. The change
  // is reported even if the value stays the same.
  void SetDurability(int value) {
    durability = std::clamp(value, 0, 100);
    CallChanged();
  }
};

}  // namespace game
