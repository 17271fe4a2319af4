// The nodes of loot trees (see LootTree.h). Groups choose among their branches, and leaves name the
// items.
#include "engine/content/Describe.h"
#include "game/foundation/collections/WeightedRandom.h"
#include "game/items/ClassMethods.h"
#include "game/items/ItemAsset.h"
#include "game/loot/LootTree.h"

namespace game {
namespace {

// Returns a copy of the roll in which the multipliers "quantity" and "quality" are 1.
LootRoll WithoutMultipliers(const LootRoll& roll) {
  return {roll.characterClass, roll.random, roll.level};
}

// A group that rolls each of its branches independently of the others.
class ChanceableLootGroup : public LootProvider {
 public:
  static void Describe(engine::Description<ChanceableLootGroup>& d) {
    d.Base<LootProvider>().Needed("chanceables", &ChanceableLootGroup::chanceables);
  }

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override {
    Items all;
    for (const auto& branch : chanceables) {
      if (!branch.Roll(roll.random)) continue;
      Items items = branch.element->GetItemAssets(WithoutMultipliers(roll));
      all.insert(all.end(), items.begin(), items.end());
    }
    return all;
  }
  Items GetAllPossibleDropInternal(int level) const override {
    return game::GetAllPossibleDrop(chanceables, level);
  }

 private:
  LootChances chanceables;
};
ENGINE_CLASS(ChanceableLootGroup);

// A group that always gives the loot of exactly one branch, chosen by weight.
class WeightableLootGroup : public LootProvider {
 public:
  static void Describe(engine::Description<WeightableLootGroup>& d) {
    d.Base<LootProvider>().Needed("weightables", &WeightableLootGroup::weightables);
  }

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override {
    return ChooseElement(weightables, &roll.random)->GetItemAssets(WithoutMultipliers(roll));
  }
  Items GetAllPossibleDropInternal(int level) const override {
    Items all;
    for (const auto& branch : weightables) {
      Items items = branch.element->GetAllPossibleDrop(level);
      all.insert(all.end(), items.begin(), items.end());
    }
    return all;
  }

 private:
  std::vector<Weightable<std::unique_ptr<LootProvider>>> weightables;
};
ENGINE_CLASS(WeightableLootGroup);

// A leaf that gives one of its items, chosen by weight. Leaves out items that the hero's class
// can't use. If the class can't use any of them, gives the first item.
class WeightableLootProvider : public LootProvider {
 public:
  static void Describe(engine::Description<WeightableLootProvider>& d) {
    d.Base<LootProvider>().Needed("weightables", &WeightableLootProvider::weightables);
  }

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override {
    auto canUse = [&](const ItemAssetInfo& info) {
      return ClassMethods::Filter(roll.characterClass, *info.itemBase);
    };
    return {ChooseElement(weightables, canUse, &roll.random)};
  }
  Items GetAllPossibleDropInternal(int) const override {
    Items all;
    for (const auto& each : weightables) all.push_back(each.element);
    return all;
  }

 private:
  std::vector<Weightable<ItemAssetInfo>> weightables;
};
ENGINE_CLASS(WeightableLootProvider);

// Refers to a loot table in a file of its own, so that several trees can share this table.
class SharedLoot : public LootProvider {
 public:
  static void Describe(engine::Description<SharedLoot>& d) {
    d.Base<LootProvider>().Needed("lootTable", &SharedLoot::lootTable);
  }

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override {
    return lootTable->GetItemAssets(roll);
  }
  Items GetAllPossibleDropInternal(int level) const override {
    return lootTable->GetAllPossibleDrop(level);
  }

 private:
  engine::Ref<LootTable> lootTable;
};
ENGINE_CLASS(SharedLoot);

class LootLevelLimiter : public ILootLimit {
 public:
  bool IsFulfilled(int level) const override { return minLvl <= level && level <= maxLvl; }

  static void Describe(engine::Description<LootLevelLimiter>& d) {
    d.Base<ILootLimit>()
        .Field("minLvl", &LootLevelLimiter::minLvl)
        .Field("maxLvl", &LootLevelLimiter::maxLvl);
  }

 private:
  int minLvl = 1;
  int maxLvl = 200;
};
ENGINE_CLASS(LootLevelLimiter);

}  // namespace
}  // namespace game
