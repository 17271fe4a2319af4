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
  float chance = 0;  // in per cent

  static void Describe(engine::Description<LootData>& d);
};

// How often one finds a kind of item, and how precious it is then.
struct DropTemplate {
  // The class of the assets, and exactly that.
  engine::Ref<ObjectType> itemBaseType;
  engine::Ref<FixedSubrarity> subrarity;
  float chance = 100;  // in per cent; above 100 there are several for certain
  std::array<int, 2> times{1, 1};
  // From the commonest to the rarest.
  std::vector<LootData> lootDatas;

  bool IsFor(const ItemAsset& asset) const;

  static void Describe(engine::Description<DropTemplate>& d);
};

// What is found in a place, whichever items that place has.
class LootSettings : public engine::Asset {
 public:
  const std::vector<DropTemplate>& Templates() const { return templates; }
  const engine::Ref<game::LootTable>& LootTable() const { return lootTable; }
  // Whether the templates pick such things, but never one so precious.
  bool LeavesOut(const ItemAsset& asset) const;

  static void Describe(engine::Description<LootSettings>& d);

 private:
  std::vector<DropTemplate> templates;
  engine::Ref<game::LootTable> lootTable;
};

// The loot of a place or a chest for one class of characters: the items that there are, sorted once
// by how they can come out.
class DropTable {
 public:
  using Items = std::vector<engine::Ref<ItemAsset>>;

  DropTable(const std::vector<DropTemplate>& templates, const Items& pool,
            std::vector<engine::Ref<LootTable>> ownLootTables, Class ownClass);

  // What falls this time. With a generator, the templates give the same for the same seed. The
  // level counts for the limits of loot trees only.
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
