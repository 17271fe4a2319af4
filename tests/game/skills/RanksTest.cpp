/*
 * Checks how ranks change the cached values of a skill, how such a change is put into words, and
 * how effects are made for hits. Two tests walk through tables of cases, the last one samples 200
 * random hits.
 */
#include <set>

#include "game/skills/bases/AttackSkill.h"
#include "tests/game/skills/CasterTest.h"

namespace game {

using Ranks = CasterTest;

// The values of a skill must depend only on its current rank, not on the ranks that were set
// before.
TEST_F(Ranks, ChangeTheValuesOfTheirTable) {
  CachedFloat damage = 6;
  CachedInt mana = 100;
  CachedFloat cooldown = 10;
  RankProgression steps{{2, "Damage", damage, Share(10)},
                        {3, "ManaCost", mana, Share(-25)},
                        {4, "Damage", damage, Share(15)},
                        {5, "Cooldown", cooldown, Times(0.7f)},
                        {6, "ManaCost", mana, Plus(-5)}};
  // Shares of one value are summed before they are applied: damage at rank 6 is 6 * (1 + 0.10 +
  // 0.15) = 7.5, not 6 * 1.1 * 1.15 = 7.59. Going from 6 down to 1 would expose changes left over
  // from the higher rank.
  struct {
    int rank;
    float damage;
    int mana;
    float cooldown;
  } cases[] = {{6, 7.5f, 70, 7}, {1, 6, 100, 10}, {3, 6.6f, 75, 10}, {6, 7.5f, 70, 7}};
  for (auto expected : cases) {
    ApplyRank(steps, expected.rank);
    EXPECT_FLOAT_EQ(damage, expected.damage) << expected.rank;
    EXPECT_EQ(int(mana), expected.mana) << expected.rank;
    EXPECT_FLOAT_EQ(cooldown, expected.cooldown) << expected.rank;
  }
}

TEST_F(Ranks, DescribeWhatTheyImprove) {
  UseTexts({{"V", "Value"}, {"sec", "s"}});
  CachedFloat value;
  // Times is shown as its distance from 1, so 0.7 reads -30%. Plus without a unit stays a number
  // at -5 but becomes a percentage at 0.3.
  const std::pair<RankChange, const char*> cases[] = {{Share(10), "+10%"},
                                                      {Share(12.5f), "+12.5%"},
                                                      {Share(100 / 6.0f), "+16.7%"},
                                                      {Times(0.7f), "-30%"},
                                                      {Times(1.5f), "+50%"},
                                                      {Plus(-5), "-5"},
                                                      {Plus(0.15f, "sec"), "+0.15 s"},
                                                      {Plus(5, "%"), "+5%"},
                                                      {Plus(0.3f), "+30%"}};
  for (const auto& [change, text] : cases) {
    EXPECT_EQ(RankStep(2, "V", value, change).ToText(), std::string("Value: ") + text);
  }
}

TEST_F(Ranks, EffectsOfAHitAreRolledForEachTarget) {
  EffectFactory effects =
      MakeEffectFactory({{EffectKind::Stun, 1}, {EffectKind::Bleeding, 5, 0.5f, 3, 50}});
  std::set<Effect*> made;
  std::size_t bleeding = 0;
  // Keeping the hits alive stops an address from being reused, so the set below counts distinct
  // effects. The stun is in each hit, so size() - 1 is the number of bleedings.
  std::vector<std::vector<std::shared_ptr<Effect>>> hits;
  for (int i = 0; i < 200; ++i) hits.push_back(effects());
  for (const auto& hit : hits) {
    bleeding += hit.size() - 1;
    for (const auto& effect : hit) made.insert(effect.get());
  }
  EXPECT_NEAR(static_cast<double>(bleeding), 100, 30);
  EXPECT_EQ(made.size(), 200 + bleeding);
}

}  // namespace game
