/*
 * Checks how stat modifiers become display text and numeric scores. The tests go from bare values
 * and localization keys to whole coloured lines, then to scores, and last to sentences that
 * replace the usual line. Expected strings are compared exactly, so a change in spacing, sign or
 * colour fails here.
 */
#include "game/characters/classes/EquipmentType.h"
#include "game/characters/stats/StatName.h"
#include "game/characters/stats/StatTexts.h"
#include "tests/game/FightTest.h"

namespace game {
namespace {

using enum ModifierType;

struct StatTexts : FightTest {};

TEST_F(StatTexts, ShowValues) {
  // Thousands are split by a no-break space (U+00A0), so an ordinary space would not match.
  EXPECT_EQ(GetValueString({StatName::Health, 1200, Flat}), "+1\u00a0200");
  EXPECT_EQ(GetValueString({StatName::Health, -0.5f, Percent}), "-.5%");
  struct Case {
    StatLine line;
    const char* text;
  };
  // Only values above zero get a plus, so 0 gives "-0". A multiplier drops its sign: -12.5 reads
  // "12.5%". Flat damage reflection is shown as a percentage without a plus.
  for (const Case& each :
       {Case{{StatName::Defense, 0, Flat}, "-0"}, Case{{StatName::Defense, -3, Flat}, "-3"},
        Case{{StatName::HealthRegen, 0.42f, Flat}, "+0.4"},
        Case{{StatName::DamageReflection, 5, Flat}, "5%"},
        Case{{StatName::Health, 12.5f, Percent}, "+12.5%"},
        Case{{StatName::Health, -12.5f, Multiplier}, "12.5%"}}) {
    EXPECT_EQ(GetValueText(each.line), each.text);
  }
  // The key joins stat, sign and modifier type, so Damage, +10 and ItemPercent give
  // "DamagePosIPerMod".
  EXPECT_EQ(GenerateLocalizationKey({StatName::Damage, 10, ItemPercent}), "DamagePosIPerMod");
  EXPECT_EQ(GenerateLocalizationKey({StatName::Health, -1, Multiplier}), "HealthNegMultipMod");
}

TEST_F(StatTexts, PaintWholeLines) {
  StatModifier health(StatName::Health, 1200, Flat);
  EXPECT_EQ(ToString(health), "<color=#DAD9FFFF>+1\u00a0200</color> <color=#858aa0>Health</color>");
  EXPECT_NE(ToString(health, false, true).find("C79232FF"), std::string::npos);
  EXPECT_EQ(ToString(health, false, false, false), "+1\u00a0200 Health");
  EXPECT_EQ(ToString(StatLine{StatName::Vitality, 3, Flat}, true, false), "+3 Vitality");
}

TEST_F(StatTexts, CountWhatModifiersAreWorth) {
  EXPECT_EQ(GetScore({{StatName::Strength, 10, Flat}, {StatName::Health, 5, Percent}}), 125);
  constexpr auto sword = EquipmentTypeEnum::Sword;
  constexpr auto boots = EquipmentTypeEnum::Boots;
  struct Case {
    StatLine line;
    EquipmentTypeEnum equipment;
    float score;
  };
  // Flat defense counts at face value, while the other scores grow with LevelStat. Ten points of
  // item damage are worth 2 on boots but 3 on a sword, before that factor.
  for (const Case& each : {Case{{StatName::Defense, 10, Flat}, boots, 10},
                           Case{{StatName::AttackSpeed, 10, Flat}, boots, 10 * LevelStat(50)},
                           Case{{StatName::Health, 10, Percent}, boots, 20 * LevelStat(50)},
                           Case{{StatName::Mana, 10, Percent}, boots, 0},
                           Case{{StatName::Damage, 10, ItemPercent}, boots, 2 * LevelStat(50)},
                           Case{{StatName::Damage, 10, ItemPercent}, sword, 3 * LevelStat(50)}}) {
    EXPECT_FLOAT_EQ(GetGearScore(each.line, each.equipment, 50), each.score);
  }
}

TEST_F(StatTexts, HaveSentencesOfTheirOwn) {
  UseTexts({{"DecreasedMovementSpeed", "{value} slower"},
            {"IncreasedBerserkerDamageDealt", "Berserkers: {value}"}});
  constexpr auto berserker = StatName::AdditionalBerserkerDamageDealt;
  std::string text;
  // The "Decreased" key already tells the direction, so the value appears without its minus.
  EXPECT_TRUE(CustomToString({StatName::MovementSpeed, -12.5f, Multiplier}, text));
  EXPECT_EQ(text, "<sprite name=MovementSpeed> <color=white>12.5%</color> slower");
  EXPECT_EQ(ToString(StatModifier(StatName::MovementSpeed, -12.5f, Multiplier)), text);
  // A flat 0.25 is a fraction here and reads "25.0%".
  EXPECT_TRUE(CustomToString({berserker, 0.25f, Flat}, text));
  EXPECT_EQ(text, "Berserkers: <color=white>25.0%</color>");
  // The text still holds the previous sentence, so the empty result proves that a failed call
  // clears it.
  EXPECT_FALSE(CustomToString({berserker, 25, Percent}, text));
  EXPECT_EQ(text, "");
}

}  // namespace
}  // namespace game
