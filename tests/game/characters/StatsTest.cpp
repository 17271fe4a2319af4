/*
 * Checks how the numbers behind a character are calculated, from a single Stat up to the Stats of
 * a fighter made by FightTest. The first tests build a Stat or a StatModifier directly or call
 * formulas with plain numbers. Later ones add modifiers to Stats and read the stats that depend on
 * them, where attributes, ratings and level meet. Many checks build on modifiers and levels that
 * earlier lines of the same test have left, so their order matters.
 */
#include "engine/content/Assets.h"
#include "game/characters/deprecated/LvlStatModifiers.h"
#include "game/characters/stats/StatDependency.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/Stats.h"
#include "tests/game/FightTest.h"

namespace game {
namespace {

using enum ModifierType;

struct Counter : engine::Tracked {
  int changes = 0;
  std::vector<float> values;
  void Count() { ++changes; }
  void Note(float value) { values.push_back(value); }
};

StatModifier Power(float value, ModifierType type) { return {StatName::Power, value, type}; }

}  // namespace

// Flat values are added first, then the percentages are summed, then multipliers apply one after
// the other: 10 + 5 = 15, times 1.5 is 22.5, times 1.5 is 33.75. A second multiplier compounds
// this to 50.625. OverrideBase values of 40 and 60 replace the base with their average.
// ItemPercent, Base and modifiers for another stat change nothing here.
TEST(Stat, CombinesItsModifiers) {
  struct {
    std::vector<StatModifier> modifiers;
    float value;
  } cases[] = {
      {{Power(5, Flat), Power(20, Percent), Power(30, Percent), Power(50, Multiplier)}, 33.75f},
      {{Power(5, Flat), Power(20, Percent), Power(30, Percent), Power(50, Multiplier),
        Power(50, Multiplier)},
       50.625f},
      {{Power(40, OverrideBase), Power(60, OverrideBase)}, 50},
      {{Power(-500, Flat)}, 0},
      {{Power(5, ItemPercent), Power(5, Base), {StatName::Health, 5, Flat}}, 10},
  };
  for (const auto& [modifiers, value] : cases) {
    Stat stat(StatName::Power, 10, 0, 1000);
    for (const auto& modifier : modifiers) stat.AddModifier(modifier);
    EXPECT_FLOAT_EQ(stat.Value(), value);
    // The value must return to 10 even after -500 was cut off at 0, so the limit may apply to the
    // result but not to the stored modifiers.
    for (const auto& modifier : modifiers) stat.RemoveModifier(modifier);
    EXPECT_FLOAT_EQ(stat.Value(), 10);
  }
}

TEST(Stat, RaisesEventsForChanges) {
  Stat stat(StatName::Power, 10);
  Counter counter;
  stat.ChangedEvent.Add(&counter, &Counter::Count);
  stat.RemoveModifier(Power(5, Flat));  // has no effect, since there is no such modifier
  stat.AddModifier(Power(5, ItemPercent));
  EXPECT_EQ(counter.changes, 0);
  stat.ValueChanged.Add(&counter, &Counter::Note);
  stat.AddModifier(Power(5, Flat));
  stat.AddModifier(Power(5, Flat));
  stat.RemoveModifier(Power(5, Flat));
  // No modifier of 7 exists, yet both events are raised with the unchanged value. This makes the
  // fourth change and the last 15 in the list.
  stat.RemoveModifier(Power(7, Flat));
  EXPECT_EQ(counter.changes, 4);
  EXPECT_EQ(counter.values, (std::vector<float>{15, 20, 15, 15}));
}

TEST(StatModifier, RollsWithTwoDecimalsAndComparesWithoutItsRange) {
  for (int i = 0; i < 100; ++i) {
    auto rolled = StatModifier::Rolled(StatName::Power, 10, 20, Flat);
    EXPECT_TRUE(rolled.Value >= 10 && rolled.Value <= 20);
    EXPECT_NEAR(rolled.Value * 100, std::round(rolled.Value * 100), 2e-3);
  }
  // The arguments are the lowest value, the value and the highest value: 15 lies halfway from 10
  // to 20.
  StatModifier half(StatName::Power, 10, 15, 20, Flat);
  EXPECT_EQ(half.GetPersent(), 50);
  EXPECT_EQ(Power(15, Flat).GetPersent(), 100);  // a modifier without a range counts as 100 %
  EXPECT_EQ(half, Power(15, Flat));
  EXPECT_EQ((half * 2).MaxValue, 40);
}

TEST(StatName, KeepsItsNumbersIconsAndOrder) {
  std::set<StatName> numbers;
  for (const auto& [name, text] : engine::NamesOf<StatName>()) {
    EXPECT_TRUE(numbers.insert(name).second) << text << " has the same number as another stat";
  }
  EXPECT_EQ(static_cast<int>(StatName::HealOwnerOnHit), 3004);
  EXPECT_TRUE(Contains(StatName::Damage, StatName::MaxDamage));
  EXPECT_FALSE(Contains(StatName::MaxDamage, StatName::Damage));
  // GetIconCode falls back to the icon of Damage for a stat without its own, so HasIconCode must
  // tell the difference.
  EXPECT_EQ(GetIconCode(StatName::Vitality), "<sprite name=Damage>");
  EXPECT_FALSE(HasIconCode(StatName::Vitality));
  EXPECT_EQ(GetOrder(StatName::Vitality), -2147483620);
  EXPECT_EQ(GetOrder(StatName::AttackSpeed), 28);
  EXPECT_EQ(GetOrder(StatName::ManaRegen), 1);
  EXPECT_EQ(GetScore(StatName::LifeSteal), 102);
}

TEST(Formulas, FollowTheirCurves) {
  LevelStatIncreasementFormula level;
  // The values at 101 and 200 fit a straight line, 0.2 per level plus 0.4. That line would give
  // 20.4 at level 100, but 20.23 is expected there, so the rows guard both sides of the switch.
  std::pair<float, float> cases[] = {{level.Evaluate(1), 0.4f},     {level.Evaluate(10), 0.88f},
                                     {level.Evaluate(20), 1.94f},   {level.Evaluate(30), 3.36f},
                                     {level.Evaluate(100), 20.23f}, {level.Evaluate(101), 20.6f},
                                     {level.Evaluate(200), 40.4f}};
  for (const auto& [value, expected] : cases) EXPECT_NEAR(value, expected, 5e-5);
  EXPECT_EQ(RarityStatIncreasementFormula().Evaluate(Rarity::Special), 1);
  EXPECT_NEAR(StatsLvlIncrease(39), 1.4959f, 5e-5);
  EXPECT_NEAR(StatsLvlIncrease(40), 1.532f, 5e-5);
}

TEST(LevelExpFormula, DoublesBeyondSomeLevels) {
  // The old values fit the cube of the level, doubled for each ten levels begun after 130: 190
  // cubed is 6,859,000, times 2^6 is 438,976,000. The latest ones fit eight times the cube,
  // doubled for each five levels begun after 60: 95 cubed is 857,375, times 8 and 2^7 is
  // 877,952,000.
  struct {
    int level;
    int old;
    int latest;
  } cases[] = {{1, 1, 8},
               {60, 216'000, 1'728'000},
               {61, 226'981, 3'631'696},
               {95, 857'375, 877'952'000},
               {100, 1'000'000, 2'048'000'000},
               {130, 2'197'000, 0},
               {131, 4'496'182, 0},
               {190, 438'976'000, 0},
               {200, 1'024'000'000, 0}};
  for (auto [level, old, latest] : cases) {
    EXPECT_EQ(LevelExpFormula::GetExpOld(level), old) << level;
    if (latest == 0) continue;  // GetExpNew has no values for such high levels
    EXPECT_EQ(LevelExpFormula::GetExpNew(level), latest) << level;
  }
}

TEST(LevelExpFormula, HasAllLevelsOfTheGame) {
  engine::TestWorld world;
  auto& assets =
      world.Add<engine::Assets>(std::vector{std::filesystem::path(SOURCE_FOLDER) / "content"});
  auto table = assets.Get<LevelExpFormula>("formulas/level_exp");
  for (int level = 1; level <= Levels::MAX_LVL; ++level) {
    // Level 1 is compared with 0, so the table isn't asked for level 0.
    EXPECT_GT(table->Evaluate(level), level == 1 ? 0 : table->Evaluate(level - 1)) << level;
  }
  EXPECT_LT(table->Evaluate(Levels::MAX_LVL), std::numeric_limits<float>::max());
  EXPECT_EQ(table->Evaluate(Levels::MAX_LVL + 1), std::numeric_limits<float>::max());
}

TEST_F(FightTest, FreshStatsReadTheirDefaults) {
  Stats& stats = Make().Stats();
  EXPECT_EQ(stats.attackSpeed, 20);
  EXPECT_EQ(stats.CooldownReduction(), 0);
  EXPECT_EQ(stats.health.MaxValue(), 1);
  EXPECT_EQ(stats.GetStatValue(StatName::FireDamageDealt), 1);
  EXPECT_EQ(stats.GetStat(StatName::FireDamageDealt), nullptr);
  EXPECT_EQ(stats.GetStatValue(StatName::Strength), 0);

  stats.AddModifier(StatName::AttackSpeed, 15, Flat);
  // The minimum of 20 hides the 15, but the modifier is kept: 10 more give 25, not 30.
  EXPECT_EQ(stats.attackSpeed, 20);
  stats.AddModifier(StatName::AttackSpeed, 10, Flat);
  EXPECT_EQ(stats.attackSpeed, 25);
  // Modifiers for Damage go to both minDamage and maxDamage, 10 * 1.5 = 15, while Damage itself
  // gets no Stat and reads 0.
  stats.AddModifier(StatName::Damage, 10, Flat);
  stats.AddModifier(StatName::Damage, 50, Percent);
  EXPECT_EQ(stats.minDamage, 15);
  EXPECT_EQ(stats.maxDamage, 15);
  EXPECT_EQ(stats.GetStatValue(StatName::Damage), 0);
  EXPECT_EQ(stats.GetStat(StatName::Damage), nullptr);
  stats.AddModifier(StatName::Strength, -5, Flat);
  EXPECT_EQ(stats.GetStatValue(StatName::Strength), 0);
}

TEST_F(FightTest, RatingsCountAgainstTheOthersLevel) {
  // A rating is divided by LevelStat, so the same rating is worth less at higher levels. The
  // ratings below are written for a level at which LevelStat is 10. Multiplying them by `scale`
  // gives the ratings that have the same effect at level 30.
  int lvl = 30;
  float scale = LevelStat(lvl) / 10;
  // GetBlockChance takes the rating first, but GetCritChance takes the level first. Both are
  // numbers, so swapped arguments would still compile.
  EXPECT_NEAR(Stats::GetBlockChance(110 * scale, lvl), 18.33f, 0.01);
  EXPECT_NEAR(Stats::GetCritChance(lvl, 110 * scale), 14.35f, 0.01);
  Stats& stats = Make().Stats();
  stats.AddModifier(StatName::BlockSeverity, 1000 * scale, Flat);
  stats.AddModifier(StatName::CriticalSeverity, 50 * scale, Flat);
  EXPECT_NEAR(stats.GetBlockStrength(lvl), 75, 1e-3);
  EXPECT_NEAR(stats.GetCritDamage(lvl), 110, 1e-3);
  EXPECT_EQ(Stats::GetResistPer(0, lvl, 1), 0);
  EXPECT_EQ(Stats::GetResistPer(1e9f, lvl, 1), 95);
}

TEST_F(FightTest, AttributesFeedOtherStats) {
  Stats warrior(nullptr, Class::Warrior);
  Stats archer(nullptr, Class::Archer);
  for (Stats* stats : {&warrior, &archer}) {
    stats->levels.SetLvl(1);
    stats->AddModifier(StatName::Strength, 10, Flat);
    stats->AddModifier(StatName::Dexterity, 10, Flat);
    EXPECT_EQ(stats->armorPenetration, 10);
    EXPECT_EQ(stats->haste, 5);
    EXPECT_NEAR(stats->attackSpeed, 20, 1e-4);  // 5 haste / 0.4 = 12.5, but the minimum is 20
    stats->AddModifier(StatName::AttackSpeed, 100, Flat);
    EXPECT_NEAR(stats->attackSpeed, 112.5f, 1e-3);
    // A new level must update dependent stats although no modifier changes: 5 haste now give 5 /
    // 1.94, about 2.58, instead of 12.5.
    stats->levels.SetLvl(20);
    EXPECT_NEAR(stats->attackSpeed, 100 + 5 / 1.94f, 1e-3);
  }
  // Both characters have 10 strength and 10 dexterity, so 10 damage rather than 20 means that one
  // attribute counts per class.
  EXPECT_EQ(warrior.minDamage, 10);
  EXPECT_EQ(archer.minDamage, 10);  // an archer's damage comes from dexterity
  warrior.RemoveModifier(StatName::Strength, 10, Flat);
  EXPECT_EQ(warrior.minDamage, 0);

  warrior.health.AddModifier({StatName::Health, 150, Flat});
  // Some health must be missing, otherwise a refill to the new maximum would pass the check of the
  // share too.
  warrior.health.ChangeHealth(-75, nullptr);
  float share = GetCurrentCoef(warrior.health);
  warrior.AddModifier(StatName::Stamina, 12, Flat);
  EXPECT_EQ(warrior.health.MaxValue(), 330);
  EXPECT_NEAR(GetCurrentCoef(warrior.health), share, 1e-5);

  archer.AddModifier(StatName::ControlPower, 1e6f, Flat);
  EXPECT_EQ(archer.GetStatValue(StatName::IncreasedControlDuration), 500);
  // The loop above left the archer at level 20, so this rating divided by LevelStat is 100, which
  // gives 50 %. EnemyControlDuration is the remaining factor, 1 - 0.5.
  archer.AddModifier(StatName::ControlResistance, 100 * LevelStat(20), Flat);
  EXPECT_NEAR(archer.GetStatValue(StatName::DecreasedEnemyControlDuration), 50, 1e-3);
  EXPECT_NEAR(archer.GetStatValue(StatName::EnemyControlDuration), 0.5f, 1e-3);
}

TEST_F(FightTest, ExperienceRaisesLevels) {
  struct Giver : IExpGiver {
    int lvl;
    float exp = 100;
    int Lvl() const override { return lvl; }
    float Exp() const override { return exp; }
  } giver;
  Stats& stats = Make().Stats();
  Levels& levels = stats.levels;
  Counter counter;
  levels.LvlUpEvent.Add(&counter, &Counter::Count);
  levels.ExpGiven.Add(&counter, &Counter::Note);
  stats.AddModifier(StatName::ExpGain, 100, Flat);
  levels.GiveExp(0.9f);  // less than 1 gives nothing, although ExpGain would double it
  EXPECT_EQ(levels.CurrentExp(), 0);
  // ExpGain is now 100 - 150 = -50, so gains are halved from here on. The limit of 1 applies
  // before that: 1 is accepted and becomes 0.5.
  stats.AddModifier(StatName::ExpGain, -150, Flat);
  levels.GiveExp(1.0f);
  EXPECT_EQ(levels.CurrentExp(), 0.5f);
  levels.SetExp(0);
  // Halved to 325, this pays for three levels at once, which take 300 together. The remaining 25
  // stay.
  levels.GiveExp(650.0f);
  EXPECT_EQ(levels.Lvl(), 4);
  EXPECT_EQ(levels.CurrentExp(), 25);
  EXPECT_EQ(counter.changes, 3);
  EXPECT_EQ(counter.values, (std::vector<float>{0.5f, 325}));

  levels.SetLvl(40);
  levels.SetExp(0);
  giver.lvl = 30;
  levels.GiveExp(giver);
  EXPECT_EQ(levels.CurrentExp(), 0);
  // ExpGain halves the 100 to 50, and a giver five levels above raises this by half to 75. The one
  // ten levels below gave nothing.
  giver.lvl = 45;
  levels.GiveExp(giver);
  EXPECT_EQ(levels.CurrentExp(), 75);
  levels.SetLvl(250);
  levels.GiveExp(1000.0f);
  EXPECT_EQ(levels.Lvl(), 200);
  levels.SetLvl(199);
  levels.GiveExp(100000.0f);
  EXPECT_EQ(levels.Lvl(), 200);
  EXPECT_EQ(levels.CurrentExp(), 0);
  levels.SetLvl(-3);
  EXPECT_EQ(levels.Lvl(), 1);
}

TEST_F(FightTest, AttributesOfOldCharactersCountByTheirPoints) {
  Stats& stats = Make(Side::Ruvira, 12).Stats();
  float strength = stats.GetStatValue(StatName::Strength);
  Counter counter;
  LvlStatModifiers points("ivo", stats);
  points.Changed.Add(&counter, &Counter::Count);
  points.AddStr();
  EXPECT_EQ(counter.changes, 0) << "there is no attribute point to spend";
  points.ChangePoints(3);
  points.AddStr();
  points.AddStr();
  EXPECT_EQ(points.AvailablePoints(), 1);
  EXPECT_EQ(stats.GetStatValue(StatName::Strength), strength + 2);
  points.Save();
  Stats& later = Make(Side::Ruvira, 12).Stats();
  LvlStatModifiers loaded("ivo", later);
  EXPECT_EQ(loaded.AvailablePoints(), 1);
  EXPECT_EQ(later.GetStatValue(StatName::Strength), strength + 2);
  // The result is 11 and not the 3 points granted above: it matches level 12 with one point for
  // each level after the first.
  loaded.Reset();
  EXPECT_EQ(loaded.AvailablePoints(), 11);
  EXPECT_EQ(later.GetStatValue(StatName::Strength), strength);
}

}  // namespace game
