// Loot trees, which decide what a chest holds, or what a location gives in addition to its usual
// loot. Groups choose among their branches. Leaves name the items. Both are in LootNodes.cpp.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/Asset.h"
#include "game/foundation/Chanceable.h"
#include "game/foundation/Class.h"
#include "game/items/ItemAssetInfo.h"

namespace engine {
class SeededRandom;
}

namespace game {

// A condition for a node of a loot tree. A node gives its loot only if all of its limits are
// fulfilled.
class ILootLimit : public engine::Authored {
 public:
  virtual bool IsFulfilled(int level) const = 0;

  static void Describe(engine::Description<ILootLimit>&) {}
};

// The input of one roll of a loot tree. A generator with the same seed gives the same loot.
struct LootRoll {
  Class characterClass;
  engine::SeededRandom& random;
  int level;
  // These factors multiply chances. "quantity" applies to the branches of a LootTable, "quality" to
  // those of a QualityLootGroup that is itself a branch of the table. Groups pass 1 for both
  // factors to their own branches.
  float quantity = 1;
  float quality = 1;
};

class LootProvider : public engine::Asset {
 public:
  using Items = std::vector<ItemAssetInfo>;

  bool LimitsFulfilled(int level) const;
  Items GetItemAssets(const LootRoll& roll) const;
  // All items that the node can give, for heroes of any class.
  Items GetAllPossibleDrop(int level) const;

  static void Describe(engine::Description<LootProvider>& d);

 protected:
  virtual Items GetItemAssetsInternal(const LootRoll& roll) const = 0;
  virtual Items GetAllPossibleDropInternal(int level) const = 0;

 private:
  std::vector<std::unique_ptr<ILootLimit>> limits;
};

using LootChances = std::vector<Chanceable<std::unique_ptr<LootProvider>>>;

// The root of a loot tree. Each branch has its own chance in percent. Branches with more than 100
// can give their loot several times: 250 means twice for certain, and a third time with a chance of
// 50 percent.
class LootTable : public LootProvider {
 public:
  // Returns a text for the description of a chest: it lists the items that this table can give.
  std::string GetDescription() const;

  static void Describe(engine::Description<LootTable>& d);

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override;
  Items GetAllPossibleDropInternal(int level) const override;

 private:
  LootChances chanceableLootProviders;
};

// Returns the possible items of all branches, in the order of the branches.
LootProvider::Items GetAllPossibleDrop(const LootChances& branches, int level);

}  // namespace game
