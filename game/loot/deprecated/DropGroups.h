// An older design of loot: groups that contain groups or items. The game doesn't use it.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "game/foundation/Chanceable.h"
#include "game/loot/ItemPools.h"

namespace game::DropV3 {

class DropGroup : public engine::Component {
 public:
  using Items = std::vector<engine::Ref<ItemAsset>>;

  // Null if nothing drops.
  virtual engine::Ref<ItemAsset> GetItemBase(float dropQuality) = 0;
  virtual Items PossibleDrops() const = 0;

  static void Describe(engine::Description<DropGroup>&) {}
};

// The entries of a group can be other groups, pools or single items. GetItemBase takes one item
// from an entry, and PossibleDrops lists all items that the entry can give.
engine::Ref<ItemAsset> GetItemBase(const engine::Ref<DropGroup>& group, float dropQuality);
engine::Ref<ItemAsset> GetItemBase(const engine::Ref<SimpleItemBaseGroup>& pool, float);
engine::Ref<ItemAsset> GetItemBase(const engine::Ref<ItemAsset>& item, float);
DropGroup::Items PossibleDrops(const engine::Ref<DropGroup>& group);
DropGroup::Items PossibleDrops(const engine::Ref<SimpleItemBaseGroup>& pool);
DropGroup::Items PossibleDrops(const engine::Ref<ItemAsset>& item);

template <class T>
class ChanceGroup : public DropGroup {
 public:
  const std::vector<Chanceable<T>>& Chanceables() const { return chanceables; }
  Items PossibleDrops() const override {
    Items all;
    for (const auto& each : chanceables) {
      const Items more = DropV3::PossibleDrops(each.element);
      all.insert(all.end(), more.begin(), more.end());
    }
    return all;
  }

  static void Describe(engine::Description<ChanceGroup>& d) {
    d.Needed("chanceables", &ChanceGroup::chanceables);
  }

 protected:
  std::vector<Chanceable<T>> chanceables;
};

// Rolls the chances of its entries from the last entry to the first. Gives an item of the first
// entry that succeeds. If none succeeds, gives an item of the entry at index 0.
template <class T>
class QualityDropGroup : public ChanceGroup<T> {
 public:
  engine::Ref<ItemAsset> GetItemBase(float dropQuality) override {
    std::size_t i = this->chanceables.size() - 1;
    while (i > 0 && !this->chanceables[i].Roll(dropQuality)) --i;
    return DropV3::GetItemBase(this->chanceables[i].element, dropQuality);
  }

  static void Describe(engine::Description<QualityDropGroup>& d) {
    d.template Base<ChanceGroup<T>>();
  }
};

// Gives an item of exactly one of its entries. The chances of the entries serve as weights.
template <class T>
class WeightDropGroup : public ChanceGroup<T> {
 public:
  engine::Ref<ItemAsset> GetItemBase(float dropQuality) override {
    float roll = engine::SharedRandom().Range(0.0f, GetTotalWeight());
    for (const auto& each : this->chanceables) {
      if (each.chance >= roll) return DropV3::GetItemBase(each.element, dropQuality);
      roll -= each.chance;
    }
    return nullptr;
  }

  static void Describe(engine::Description<WeightDropGroup>& d) {
    d.template Base<ChanceGroup<T>>();
  }

 private:
  float GetTotalWeight() {
    if (cachedTotalWeight < 0) {
      cachedTotalWeight = 0;
      for (const auto& each : this->chanceables) cachedTotalWeight += each.chance;
    }
    return cachedTotalWeight;
  }

  float cachedTotalWeight = -1;
};

// Gives a random item from a list. Leaves out items that the hero's class can't use.
class ItemBasesGroup : public DropGroup {
 public:
  engine::Ref<ItemAsset> GetItemBase(float dropQuality) override;
  Items PossibleDrops() const override { return itemBases; }

  static void Describe(engine::Description<ItemBasesGroup>& d);

 private:
  Items itemBases;
};

using QualityGroupOfDropGroups = QualityDropGroup<engine::Ref<DropGroup>>;
using WeightGroupOfDropGroups = WeightDropGroup<engine::Ref<DropGroup>>;
using QualityGroupOfSimpleItemBaseGroups = QualityDropGroup<engine::Ref<SimpleItemBaseGroup>>;
using WeightGroupOfItemBases = WeightDropGroup<engine::Ref<ItemAsset>>;

struct Dropper {
  std::vector<Chanceable<engine::Ref<DropGroup>>> chanceableDropGroups;
};

class DropTemplate : public engine::Component {
 public:
  DropGroup::Items PossibleDrops() const;
  Dropper GetInstance() const { return {chanceableDropGroups}; }

  static void Describe(engine::Description<DropTemplate>& d);

 private:
  std::vector<Chanceable<engine::Ref<DropGroup>>> chanceableDropGroups;
};

}  // namespace game::DropV3
