// Loot trees: what a chest holds, or what is found besides in a place. Groups choose among others
// down to the leaves, which name items. The kinds stand in LootNodes.cpp.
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

// Switches a node off for some players or places.
class ILootLimit : public engine::Authored {
 public:
  virtual bool IsFulfilled(int level) const = 0;

  static void Describe(engine::Description<ILootLimit>&) {}
};

// For whom a tree is rolled. The same generator gives the same loot.
struct LootRoll {
  Class characterClass;
  engine::SeededRandom& random;
  int level;
  // These make things likelier; groups don't hand them on.
  float quantity = 1;
  float quality = 1;
};

class LootProvider : public engine::Asset {
 public:
  using Items = std::vector<ItemAssetInfo>;

  bool LimitsFulfilled(int level) const;
  Items GetItemAssets(const LootRoll& roll) const;
  // All that can come out, for whatever class.
  Items GetAllPossibleDrop(int level) const;

  static void Describe(engine::Description<LootProvider>& d);

 protected:
  virtual Items GetItemAssetsInternal(const LootRoll& roll) const = 0;
  virtual Items GetAllPossibleDropInternal(int level) const = 0;

 private:
  std::vector<std::unique_ptr<ILootLimit>> limits;
};

using LootChances = std::vector<Chanceable<std::unique_ptr<LootProvider>>>;

// The root of a tree. A chance above 100 per cent gives its branch once for each full hundred, and
// perhaps once more.
class LootTable : public LootProvider {
 public:
  // Of a chest, for the player.
  std::string GetDescription() const;

  static void Describe(engine::Description<LootTable>& d);

 protected:
  Items GetItemAssetsInternal(const LootRoll& roll) const override;
  Items GetAllPossibleDropInternal(int level) const override;

 private:
  LootChances chanceableLootProviders;
};

// Of all branches, in their order.
LootProvider::Items GetAllPossibleDrop(const LootChances& branches, int level);

}  // namespace game
