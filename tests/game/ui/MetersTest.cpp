/*
 * Tests the small displays for damage per second, frame rate and combo, and the names and order of
 * the old rarities. Show builds a scene with one meter beside a label. The tests then send damage
 * events, change settings or call the meter, let time pass with Run and compare the text of the
 * label.
 */
#include "engine/canvas/Label.h"
#include "game/core/GameSettings.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Numbers.h"
#include "game/ui/deprecated/OldRarities.h"
#include "game/ui/meters/Combo.h"
#include "game/ui/meters/DPSMeter.h"
#include "game/ui/meters/FpsMeter.h"
#include "tests/Templates.h"
#include "tests/game/RealHero.h"

namespace game {
namespace {

class Meters : public RealHeroTest {
 protected:
  // Makes a meter of this class, together with a label for its text.
  template <class T>
  T& Show(const std::string& kind) {
    // The meter and its label are siblings, so the JSON passed in refers to the label as
    // "../Text".
    meter = &engine::MakeTemplate(
                 "{\"components\": {\"RectTransform\": {}, \"Canvas\": {}}, "
                 "\"children\": [{\"name\": \"Meter\", \"components\": {" +
                 kind +
                 "}}, {\"name\": \"Text\", \"components\": "
                 "{\"RectTransform\": {}, \"Label\": {}}}]}")
                 .Create();
    // The argument true also finds objects that are inactive, as a meter may be when its setting
    // is off.
    return *meter->GetInChildren<T>(true);
  }
  std::string Text() { return meter->GetInChildren<engine::Label>(true)->Text(); }

  // Null until Show is called, so Text must not be called before it.
  engine::SceneObject* meter = nullptr;
};

TEST_F(Meters, DamageIsCountedForOneFight) {
  auto& settings = GameSettings::Other();
  settings.ShowDps.SetValue(true);
  settings.ResetIdleDps.SetValue(5);
  auto& dps = Show<DPSMeter>("\"DPSMeter\": {\"text\": \"../Text\"}");
  // Damage that has no source isn't the hero's, so the text stays empty.
  GlobalEvents::CallDamageDealt(500, nullptr);
  Run(0.1);
  EXPECT_EQ(Text(), "");
  // Damage arrives as a negative number and is shown as a positive one.
  GlobalEvents::CallDamageDealt(-1500, player);
  Run(0.04);
  const std::string first = "DPS: " + NumberToStringK(1500);
  EXPECT_EQ(Text(), first) << "less than a second counts as one";
  GlobalEvents::CallDamageDealt(2500, player);
  Run(0.5);
  // The text isn't renewed at each hit. Half a second after the second hit it still shows 1500,
  // and only later does it change.
  EXPECT_EQ(Text(), first);
  Run(1.5);
  EXPECT_NE(Text(), first);
  // By now 0.5 + 1.5 + 5 = 7 seconds have passed since the last hit, more than the 5 after which
  // the meter resets.
  Run(5);
  EXPECT_EQ(Text(), "");
  settings.ShowDps.SetValue(false);
  // No Run comes before this check, so the meter must react to the setting at once.
  EXPECT_FALSE(dps.Object().IsActive());
}

TEST_F(Meters, TheFrameRateIsColoured) {
  GameSettings::Other().ShowFps.SetValue(false);
  Show<FpsMeter>("\"FpsMeter\": {\"canvas\": \"../Text\", \"text\": \"../Text\"}");
  EXPECT_FALSE(meter->GetInChildren<engine::Label>(true)->Object().IsActive());
  GameSettings::Other().ShowFps.SetValue(true);
  Run(1);
  // The test runs in frames of 0.02 seconds, and 1 / 0.02 = 50.
  EXPECT_EQ(Text(), "FPS: 50");
  // These lines check both sides of each limit: green from 50, one colour from 30 to 49, and red
  // below 30.
  EXPECT_EQ(FrameCounter::PickColor(50), engine::Color(0, 1, 0));
  EXPECT_EQ(FrameCounter::PickColor(49), FrameCounter::PickColor(30));
  EXPECT_EQ(FrameCounter::PickColor(29), engine::Color(1, 0, 0));
}

TEST_F(Meters, HitsAddUpWhileTheyFollowEachOther) {
  auto& combo = Show<Combo>("\"Combo\": {\"ComboText\": \"../Text\"}");
  combo.OnHit();
  combo.OnHit();
  EXPECT_EQ(Text(), "Damage x1.0");
  // No time passes between these hits, so all 252 belong to one combo.
  for (int i = 0; i < 250; ++i) combo.OnHit();
  EXPECT_EQ(Text(), "Damage x3.0");
  Run(0.9);
  EXPECT_EQ(Text(), "Damage x3.0");
  // The combo outlasts 0.9 seconds without a hit but not 0.9 + 0.2 = 1.1.
  Run(0.2);
  EXPECT_EQ(Text(), "");
}

// Old filters store rarities as numbers from 1 to 6. Now there are seven rarities, so these numbers
// don't fit the order of the enumeration Rarity.
TEST_F(Meters, OldRaritiesKeepTheirNamesAndColours) {
  EXPECT_EQ(GetRarityByIndex(4), Rarity::Epic);
  EXPECT_EQ(GetRarityByIndex(5), Rarity::Legendary);
  EXPECT_EQ(GetRarityByIndex(6), Rarity::Mythical);
  // A number past the last old rarity falls back to Common.
  EXPECT_EQ(GetRarityByIndex(7), Rarity::Common);
  EXPECT_NE(DescribeOldRarities(3, 6).find(GetOldRarityName(3)), std::string::npos);
  EXPECT_EQ(DescribeOldRarities(6, 6).find(GetOldRarityName(1)), std::string::npos);
}

}  // namespace
}  // namespace game
