/*
 * Checks the arithmetic behind the stats of gear and the random choice of its modifiers. Tests set
 * the factors for level, rarity and enchantment that GearTest provides, fill the modifier lists of
 * an EquipmentItemStats directly, and call Recalculate before they read the result. Modifiers that
 * come from assets are drawn with seeded generators where the outcome matters, so that a run can
 * be repeated.
 */
#include "engine/device/Random.h"
#include "game/characters/stats/StatName.h"
#include "tests/game/items/GearTest.h"

namespace game {
namespace {

class GearStats : public GearTest {
 protected:
  engine::Ref<FixedStatName> Stat(const std::string& name) {
    return assets.Get<FixedStatName>("test/stats/" + name);
  }
  // per is the position of the roll within the range from min to max, in percent: 2 to 12 with 50
  // gives 2 + 10 * 0.5 = 7.
  RandomStatModifier Rolled(const std::string& stat, float min, float max, int per,
                            ModifierType type = ModifierType::Flat) {
    return {"", Stat(stat), min, max, type, per};
  }
  // Hides the Make of the base classes that creates an item from its id, so inside this fixture
  // Make gives bare stats instead.
  EquipmentItemStats Make(EquipmentVersion version = EquipmentVersion::V4) {
    return {*assets.Get<EquipmentType>("items/equipment_types/bow"), version};
  }
  // Writes a comma after each modifier, including the last, and six decimals for each value. The
  // expected texts below need both.
  static std::string Show(const std::vector<StatModifier>& modifiers) {
    std::string shown;
    for (const auto& each : modifiers) {
      shown += ToStringCached(each.name) + " " + std::to_string(each.Value) + ", ";
    }
    return shown;
  }
};

TEST_F(GearStats, RolledModifiersGrowAndCanBeReset) {
  RandomStatModifier modifier = Rolled("Defense", 2, 12, 50);
  EXPECT_EQ(modifier.Value(), 7);
  level.factor = 3;
  // The formula returns its factor for any level, so it is the 3 and not the 5 that counts: 7 * 3
  // = 21.
  modifier.SetLevel(5);
  EXPECT_EQ(modifier.Value(), 21);
  // A roll above 100 counts as 100, so the value is 12 * 3 = 36, not 15 * 3 = 45.
  modifier.SetValuePer(130);
  EXPECT_EQ(modifier.Value(), 36);
  // Takes back the level but keeps the roll: the value is the maximum of 12 without the factor of
  // 3.
  modifier.Reset();
  EXPECT_EQ(modifier.Value(), 12);
  RandomStatModifier percent = Rolled("Defense", 2, 12, 0, ModifierType::Percent);
  percent.SetLevel(5);
  percent.SetEnchantment(5);
  // The level factor is still 3, but a modifier in percent doesn't grow with the level.
  EXPECT_EQ(percent.Value(), 2);
}

TEST_F(GearStats, RaiseTheBaseStatsInAnyOrder) {
  for (bool percentFirst : {true, false}) {
    BaseEquipmentStatModifier base(Stat("Defense"), 100, ModifierType::Flat);
    StatModifier percent(StatName::Defense, 20, ModifierType::ItemPercent);
    StatModifier flat(StatName::Defense, 50, ModifierType::Flat);
    EXPECT_TRUE(base.TryAdd(percentFirst ? percent : flat));
    EXPECT_TRUE(base.TryAdd(percentFirst ? flat : percent));
    EXPECT_FALSE(base.TryAdd({StatName::MinDamage, 50, ModifierType::Flat}));
    EXPECT_FALSE(base.TryAdd({StatName::Defense, 50, ModifierType::Percent}));
    // The flat part is added before the percentage is applied: (100 + 50) * 1.2 = 180. Applying
    // them in the order of arrival would give 170 when the percentage comes first.
    EXPECT_EQ(base.Value(), 180);
  }
  auto stats = Make();
  stats.baseStatModifiers = {{Stat("MinDamage"), 10, ModifierType::Flat},
                             {Stat("MaxDamage"), 20, ModifierType::Flat}};
  stats.additionalStatModifiers = {Rolled("Damage", 5, 5, 0), Rolled("Defense", 7, 7, 0)};
  stats.inserted = {{nullptr, {{Stat("MaxDamage"), 1, ModifierType::Flat}}}};
  stats.Recalculate(1, Rarity::Common, 0);
  // "Damage" raises both ends of the damage range: 10 + 5 = 15 and 20 + 5 = 25, and the inserted
  // modifier adds 1 to the maximum. Defence has no base modifier to join, so it is listed by
  // itself.
  EXPECT_EQ(Show(stats.GetStatModifiers()),
            "Defense 7.000000, MinDamage 15.000000, MaxDamage 26.000000, ");
}

TEST_F(GearStats, StayTheSameWhenTheyAreRecalculated) {
  level.factor = 0.4f;
  enchantment.factor = 1.075f;
  auto stats = Make();
  stats.baseStatModifiers = {{Stat("Defense"), 100, ModifierType::Flat}};
  for (int i = 0; i < 5; ++i) {
    stats.Recalculate(1, Rarity::Common, 1);
    // 100 * 0.4 * 1.075 = 43. If a recalculation started from the previous result, the second
    // round would already show about 18. The angle brackets belong to the markup around the number
    // and make sure that it is the whole number.
    EXPECT_NE(stats.GetDescription().find(">43<"), std::string::npos) << stats.GetDescription();
  }
}

TEST_F(GearStats, GrowWithRarityByTheirVersion) {
  level.factor = 3;
  enchantment.factor = 1.375f;
  rarity.factor = 1.5f;
  auto newStats = Make();
  auto oldStats = Make(EquipmentVersion::V3_Legacy);
  auto mainStats = Make();
  newStats.additionalStatModifiers = {Rolled("Defense", 10, 10, 0)};
  oldStats.additionalStatModifiers = {Rolled("Defense", 10, 10, 0)};
  mainStats.mainStatModifiers = {Rolled("Defense", 10, 10, 0)};
  for (auto* each : {&newStats, &oldStats, &mainStats}) each->Recalculate(5, Rarity::Epic, 5);
  // Level and enchantment give 10 * 3 * 1.375 = 41.25. Rarity multiplies this by 1.5 to 61.875 for
  // the additional modifiers of V3_Legacy, but not for those of V4. In V4, it raises the main
  // modifiers instead.
  EXPECT_EQ(Show(newStats.GetStatModifiers()), "Defense 41.250000, ");
  EXPECT_EQ(Show(oldStats.GetStatModifiers()), "Defense 61.875000, ");
  // Main modifiers aren't part of this list, so their value is read from the modifier itself.
  EXPECT_EQ(Show(mainStats.GetStatModifiers()), "");
  EXPECT_EQ(mainStats.mainStatModifiers[0].Value(), 61.875f);
  EXPECT_EQ(mainStats.GetItemGearScore(), oldStats.GetItemGearScore());
}

TEST_F(GearStats, RollLowMoreOftenThanHigh) {
  engine::SeededRandom random(7);
  const auto& asset = *itemFiles.TryGetStatModifierAsset("armor");
  constexpr int rolls = 100'000;
  int low = 0;
  int high = 0;
  for (int i = 0; i < rolls; ++i) {
    int per = asset.GetStatModifier(&random).Per();
    // Of the multiples of ten, only 0 may be rolled, so 100 is never reached either.
    ASSERT_TRUE(per == 0 || per % 10 != 0) << per;
    low += per < 10;
    high += per > 90;
  }
  // An even spread would put about a tenth of the rolls at each end. Here 16% lie below 10 and 4%
  // above 90, with one percentage point of tolerance.
  EXPECT_NEAR(low, rolls * 0.16, 1000);
  EXPECT_NEAR(high, rolls * 0.04, 1000);
}

TEST_F(GearStats, AreDrawnFromGroups) {
  const auto& many = *assets.Get<IEquipmentModifierAssetsGroup>("test/many");
  std::vector<RandomStatModifier> drawn = {Rolled("Defense", 1, 1, 0)};
  many.GetRandomModifiers(3, drawn, nullptr);
  // The old modifier stays in front, and each of the group's two assets adds one.
  EXPECT_EQ(drawn.size(), 3);
  EXPECT_EQ(drawn[0].Value(), 1);

  struct Case {
    const char* entries;
    std::size_t expected;
  };
  int file = 0;
  for (auto [entries, expected] :
       {Case{"{'element': 'test/modifiers/armor', 'maxTimes': 2},"
             "{'element': 'test/modifiers/min', 'weight': 0, 'maxTimes': 0}",
             2},
        Case{"{'element': 'test/modifiers/armor', 'maxTimes': 1},"
             "{'element': 'test/modifiers/min', 'maxTimes': 1}",
             2},
        Case{"{'element': 'test/modifiers/armor'}", 4}, Case{"", 0}}) {
    std::string key = "test/weighted" + std::to_string(file++);
    AddContent(key, std::string("{'$class': 'WeightableEquipmentModifierAssetsGroup', "
                                "'weightables': [") +
                        entries + "]}");
    const auto& group = *assets.Get<IEquipmentModifierAssetsGroup>(key);
    std::string seen;
    for (int repeat = 0; repeat < 2; ++repeat) {
      engine::SeededRandom random(5);
      // The three old modifiers must vanish: a weighted group replaces the list, so even the empty
      // group leaves 0 of them. Four are requested, but maxTimes limits how often an entry can be
      // drawn, which gives 2 in the first two cases. Without maxTimes, one entry fills all four
      // places.
      drawn.assign(3, Rolled("Damage", 1, 1, 0));
      group.GetRandomModifiers(4, drawn, &random);
      EXPECT_EQ(drawn.size(), expected) << entries;
      std::string shown = Show({drawn.begin(), drawn.end()});
      if (repeat == 1) {
        EXPECT_EQ(shown, seen);
      }
      seen = shown;
    }
    // file was already increased, so 1 means the first case, in which the entry for MinDamage
    // can't be drawn.
    if (file == 1) {
      EXPECT_EQ(seen.find("MinDamage"), std::string::npos);
    }
  }
}

}  // namespace
}  // namespace game
