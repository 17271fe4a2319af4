#pragma once

#include <array>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/device/Random.h"
#include "engine/object/Ref.h"
#include "game/foundation/Class.h"

namespace game {

class FixedRarity;
class FixedSubrarity;
class ItemAsset;
class LootTable;
class ObjectType;

struct LootData {
  engine::Ref<FixedRarity> rarity;
  float chance = 0;  // in percent

  static void Describe(engine::Description<LootData>& d);
};

// A rule for one kind of item: how many are found, and how rare they are.
struct DropTemplate {
  // Only assets of exactly this class match, not those of its subclasses.
  engine::Ref<ObjectType> itemBaseType;
  engine::Ref<FixedSubrarity> subrarity;
  // The chance of this kind of item, in percent. Values above 100 give it several times: 250 means
  // twice for certain, and a third time with a chance of 50 percent.
  float chance = 100;
  // How many items are given each time: the lowest and the highest number.
  std::array<int, 2> times{1, 1};
  // From the most common rarity to the rarest.
  std::vector<LootData> lootDatas;

  bool IsFor(const ItemAsset& asset) const;

  static void Describe(engine::Description<DropTemplate>& d);
};

// The rules by which the loot of a location is rolled. The items themselves come from the location.
class LootSettings : public engine::Asset {
 public:
  const std::vector<DropTemplate>& Templates() const { return templates; }
  const engine::Ref<game::LootTable>& LootTable() const { return lootTable; }
  // Whether locations with these settings never drop the item because of its rarity: there are
  // templates for this kind of item, but none of them lists the rarity.
  bool LeavesOut(const ItemAsset& asset) const;

  static void Describe(engine::Description<LootSettings>& d);

 private:
  std::vector<DropTemplate> templates;
  engine::Ref<game::LootTable> lootTable;
};

// Rolls the loot of a location or a chest for one class of heroes. Sorts the available items once
// by the templates that can choose them, so that each roll is fast.
class DropTable {
 public:
  using Items = std::vector<engine::Ref<ItemAsset>>;

  DropTable(const std::vector<DropTemplate>& templates, const Items& pool,
            std::vector<engine::Ref<LootTable>> ownLootTables, Class ownClass);

  // Chooses the loot at random. With a seeded generator as "random", the same seed gives the same
  // items, except for the items from loot tables: these are different each time. "lvl" matters only
  // for loot tables, which can limit items to certain levels.
  Items RollItemAssets(float quantity, float quality, int lvl,
                       engine::SeededRandom* random = nullptr);

 private:
  struct Rarities {
    float chance;
    Items items;
  };
  struct Kind {
    float chance;
    std::array<int, 2> times;
    std::vector<Rarities> rarities;

    void Roll(Items& found, float quantity, float quality, engine::SeededRandom* random) const;
    engine::Ref<ItemAsset> Pick(float quality, engine::SeededRandom* random) const;
  };

  std::vector<Kind> kinds;
  std::vector<engine::Ref<LootTable>> lootTables;
  Class characterClass;
  engine::SeededRandom ownRandom;
};

}  // namespace game
