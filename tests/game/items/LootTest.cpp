// Tests which items drop as loot, and how often.
#include <map>
#include <numeric>

#include "engine/device/Random.h"
#include "engine/sound/AudioClip.h"
#include "game/foundation/Rarity.h"
#include "game/items/ItemAsset.h"
#include "game/items/ObjectType.h"
#include "game/loot/DeathDrops.h"
#include "game/loot/DropManager.h"
#include "game/loot/DropTable.h"
#include "game/loot/LootTree.h"
#include "game/loot/pickups/ItemDropHolder.h"
#include "tests/game/items/ItemsTest.h"

namespace game {
namespace {

// Checks drop rates by rolling many times and comparing averages or counts with the expected ones,
// within a tolerance where chance decides. Table() builds a DropTable in code for the tests of
// chance, seed and quality, while Roll() reads a loot tree from JSON and rolls it with a seed of
// its own. The other tests roll nothing: they list a monster's drops, choose a drop sound and
// split gold into piles.
class Loot : public ItemsTest {
 protected:
  Loot() { AddContent("test/resource", "{'$class': 'ResourceBaseType'}"); }

  // Creates a table that drops common resources and the legendary relic. "chance" is how many
  // percent of the rolls drop an item, and "ofRelics" how many percent of these items are relics.
  DropTable Table(float chance, float ofRelics = 0) {
    DropTemplate things;
    things.itemBaseType = assets.Get<ObjectType>("test/resource");
    things.subrarity = assets.Get<FixedSubrarity>("items/subrarities/Normal");
    things.chance = chance;
    // Common stays at 100, so an item that misses the legendary chance still drops: with ofRelics
    // at 10, about 400 of 4000 items are relics and the rest are common.
    things.lootDatas = {{assets.Get<FixedRarity>("items/rarities/common"), 100},
                        {assets.Get<FixedRarity>("items/rarities/legendary"), ofRelics}};
    return {{things},
            {assets.Get<ItemAsset>("test/arrow"), assets.Get<ItemAsset>("test/dust"),
             assets.Get<ItemAsset>("test/relic")},
            {},
            Class::Archer};
  }
  static double Average(DropTable table, float quantity) {
    constexpr int rolls = 4000;
    std::size_t sum = 0;
    for (int i = 0; i < rolls; ++i) sum += table.RollItemAssets(quantity, 1, 1).size();
    return static_cast<double>(sum) / rolls;
  }

  // Rolls a loot table a thousand times, and returns how many of each item have dropped.
  std::map<std::string, int> Roll(const std::string& tree, int level = 1) {
    AddContent("test/tree", tree);
    auto table = assets.Get<LootTable>("test/tree");
    // One generator serves all rolls. Inside the loop, it would start from the same seed each time
    // and repeat a single roll a thousand times.
    engine::SeededRandom random(7);
    std::map<std::string, int> counts;
    for (int i = 0; i < 1000; ++i) {
      for (const auto& info : table->GetItemAssets({Class::Archer, random, level})) {
        counts[info.Asset()->Id()] += info.Amount();
      }
    }
    return counts;
  }
};

TEST_F(Loot, ChancesAboveAHundredPercentGiveSeveralItems) {
  EXPECT_EQ(Average(Table(100), 1), 1);
  EXPECT_EQ(Average(Table(100), 2), 2);
  // Quantity multiplies the chance: 100 percent times 2.5 is 250, which means two certain items
  // and a third in half of the rolls. Whole multiples leave nothing to chance, so the checks above
  // are exact.
  EXPECT_NEAR(Average(Table(100), 2.5f), 2.5, 0.05);
  EXPECT_NEAR(Average(Table(30), 1), 0.3, 0.03);
  EXPECT_EQ(Average(Table(0), 5), 0);
}

TEST_F(Loot, PossibleDropsOfAMonsterCanBeListed) {
  AddContent("test/any", "{'$class': 'CombinedRequirement'}");
  const auto& monster = MakeTemplate(R"({'components': {
      'AdditionalDrops': {'drops': [{'itemAsset': 'test/dust', 'chance': 1}]},
      'AdditionalDropsGroup': {'drops': [{'element': 'test/arrow'}, {'element': 'test/relic'}]},
      'AdditionalDropsGroupWithRequirements': {'dropRequirement': 'test/any',
        'drops': [{'element': {'itemBase': 'test/relic'}}]}}})")
                            .CreateAsleep();
  std::string names;
  for (const auto* drops : monster.GetAll<DeathDrops>()) {
    for (const auto& asset : drops->ItemAssets()) names += asset->Name() + " ";
  }
  // Two of the components name the relic, and it is listed twice, so duplicates are kept.
  EXPECT_EQ(names, "dust arrow relic relic ");
}

TEST_F(Loot, TheSameSeedGivesTheSameItems) {
  // A chance of 250 percent gives two or three items per roll, and about half of them are relics,
  // so different seeds can give many different results.
  DropTable table = Table(250, 50);
  auto roll = [&table](int seed) {
    engine::SeededRandom random(seed);
    std::string found;
    for (const auto& asset : table.RollItemAssets(1, 1, 1, &random)) found += asset->Id() + " ";
    return found;
  };
  std::set<std::string> all;
  for (int seed = 0; seed < 50; ++seed) {
    all.insert(roll(seed));
    EXPECT_EQ(roll(seed), roll(seed));
  }
  // Guards against rolls that ignore the seed: they would pass the comparison above, but leave a
  // single entry in the set.
  EXPECT_GT(all.size(), 5u);
}

TEST_F(Loot, QualityGivesRarerItems) {
  auto relics = [this](float quality) {
    DropTable table = Table(100, 10);
    int count = 0;
    for (int i = 0; i < 4000; ++i) {
      count += table.RollItemAssets(1, quality, 1).at(0)->Id() == "relic";
    }
    return count;
  };
  EXPECT_NEAR(relics(1), 400, 80);
  // Quality multiplies the legendary chance: 10 percent times 3 makes 30 percent, or 1200 of 4000.
  EXPECT_NEAR(relics(3), 1200, 140);
}

TEST_F(Loot, TreesFollowTheirWeightsAndLimits) {
  auto counts = Roll(R"({'$class': 'LootTable', 'chanceableLootProviders': [
      {'chance': 100, 'element': {'$class': 'WeightableLootProvider', 'weightables': [
        {'weight': 1, 'element': {'itemBase': 'test/arrow', 'amount': 1}},
        {'weight': 3, 'element': {'itemBase': 'test/dust', 'amount': 2}}]}},
      {'chance': 0, 'element': {'$class': 'WeightableLootProvider', 'weightables': [
        {'weight': 1, 'element': {'itemBase': 'test/relic', 'amount': 1}}]}}]})");
  EXPECT_NEAR(counts["arrow"], 250, 45);
  // Dust has 3 of the 4 weights, so about 750 of 1000 rolls pick it, and each gives 2.
  EXPECT_NEAR(counts["dust"], 1500, 90);
  EXPECT_EQ(counts["relic"], 0);
}

TEST_F(Loot, TheFirstMatchingTypeDecidesTheSound) {
  struct Clips : engine::AssetSource {
    engine::AudioClip metal{engine::AudioSamples{}}, cloth{engine::AudioSamples{}};
    engine::Asset* Find(const std::string& key) override {
      return key == "metal" ? &metal : &cloth;
    }
    std::shared_ptr<engine::Resource> Acquire(engine::Asset&) override { return nullptr; }
  };
  const auto clips = std::make_shared<Clips>();
  assets.AddSource<engine::AudioClip>(clips);
  AddContent("test/any", "{'$class': 'ItemAssetType'}");
  const std::string metal =
      "{'$class': 'ItemDropEffects', 'dropSounds': ["
      "{'key': 'test/resource', 'value': 'metal'}";
  AddContent("test/few", metal + "]}");
  AddContent("test/all", metal + ", {'key': 'test/any', 'value': 'cloth'}]}");
  const auto few = assets.Get<ItemDropEffects>("test/few");
  const auto all = assets.Get<ItemDropEffects>("test/all");
  EXPECT_FALSE(few->GetDropSound(*Make("gold")));
  EXPECT_EQ(all->GetDropSound(*Make("gold")), &clips->cloth);
  // The arrow belongs to both types, and the entry listed first wins.
  EXPECT_EQ(all->GetDropSound(*Make("arrow")), &clips->metal);
}

TEST_F(Loot, GoldIsDroppedInSeveralPiles) {
  // The extra parentheses keep the macro from splitting its arguments at the commas in the braces.
  EXPECT_EQ(DropManager::GetGoldPiles(276), (std::vector{200, 50, 20, 5, 1}));
  // Zero must give no piles at all, and the largest amount still fits into the int in which
  // accumulate adds up the piles.
  for (int amount : {0, 1, 7, 93, 4321, 84'013, 2'000'000'000}) {
    const std::vector<int> piles = DropManager::GetGoldPiles(amount);
    EXPECT_EQ(std::accumulate(piles.begin(), piles.end(), 0), amount);
    EXPECT_LE(piles.size(), 24u) << amount;
    EXPECT_TRUE(std::ranges::all_of(piles, [](int heap) { return heap > 0; }));
  }
}

}  // namespace
}  // namespace game
