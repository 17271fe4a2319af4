/*
 * Computes the numbers behind the balance: factors for level, enchantment and rarity, and the
 * experience per level. The formulas answer Evaluate either from constants in the code or from
 * data that the content files fill in through Describe. Data must be read before the first
 * Evaluate: LevelExpFormula searches a map that Index builds after reading, and the curves hand
 * their points to Follow.
 */
#include "game/characters/stats/Formulas.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <limits>

#include "engine/content/Describe.h"
#include "game/characters/stats/Levels.h"

namespace game {

ENGINE_CLASS(LevelStatIncreasementFormula);
ENGINE_CLASS(OldStatIncreaseFormula);
ENGINE_CLASS(EnchantmentFormula);
ENGINE_CLASS(RarityStatIncreasementFormula);
ENGINE_CLASS(Curve);
ENGINE_CLASS(LevelCurve);
ENGINE_CLASS(LevelExpFormula);

namespace {

// Needs a level of at least 1, since std::pow returns NaN for a negative base with this exponent.
// Level 11 gives (0.04 × 10^1.55 + 1) × 0.4, about 0.97. Level 101 is on the straight line and
// gives 20.6.
float LevelStatIncreasement(int level) {
  auto x = static_cast<float>(level);
  float value =
      level <= 100 ? (0.04f * std::pow(x - 1, 1.55f) + 1) * 0.4f : 0.2f * (x - 100) + 20.4f;
  return static_cast<float>(std::nearbyint(static_cast<double>(value) * 100) / 100);
}

}  // namespace

float LevelStatIncreasementFormula::Evaluate(int level) const {
  // Compute all levels only once: std::pow is slow, and each hit needs about six of the results.
  static const auto coefficients = [] {
    std::array<float, Levels::MAX_LVL + 1> all{};
    for (int each = 1; each <= Levels::MAX_LVL; ++each) {
      all[static_cast<std::size_t>(each)] = LevelStatIncreasement(each);
    }
    return all;
  }();
  // Element 0 of the table is never read. Levels outside the table are computed directly.
  bool known = level >= 1 && level <= Levels::MAX_LVL;
  return known ? coefficients[static_cast<std::size_t>(level)] : LevelStatIncreasement(level);
}

float OldStatIncreaseFormula::Evaluate(float level) const { return StatsLvlIncrease(level); }

float EnchantmentFormula::Evaluate(int step) const { return 0.075f * static_cast<float>(step) + 1; }

float RarityStatIncreasementFormula::Evaluate(Rarity rarity) const {
  switch (rarity) {
    case Rarity::Uncommon:
      return 1.25f;
    case Rarity::Rare:
      return 1.5f;
    case Rarity::Epic:
      return 1.75f;
    case Rarity::Royal:
    case Rarity::Legendary:
      return 2;
    case Rarity::Mythical:
      return 2.25f;
    default:
      return 1;
  }
}

float Follow(const std::vector<engine::Vector2>& curve, float value) {
  if (curve.empty()) return 0;
  if (value <= curve.front().x) return curve.front().y;
  for (std::size_t i = 1; i < curve.size(); ++i) {
    engine::Vector2 from = curve[i - 1];
    engine::Vector2 to = curve[i];
    // Needs points in ascending order of x. The earlier tests have ruled out values below from.x,
    // so to.x is greater than from.x here and the division is never by 0. Between (0, 10) and (10,
    // 30), the value 5 gives 20.
    if (value < to.x) return from.y + (to.y - from.y) * (value - from.x) / (to.x - from.x);
  }
  return curve.back().y;
}

template <class Input>
float CurveOver<Input>::Evaluate(Input value) const {
  return Follow(curve, static_cast<float>(value));
}

template <class Input>
void CurveOver<Input>::Describe(engine::Description<CurveOver>& description) {
  description.Field("curve", &CurveOver::curve);
}

float LevelExpFormula::Evaluate(int level) const {
  auto found = lvlExpDictionary.find(level);
  if (found == lvlExpDictionary.end()) return std::numeric_limits<float>::max();
  return static_cast<float>(found->second);
}

void LevelExpFormula::Index(const engine::Reader& reader) {
  for (const Pair& pair : lvlExperience) {
    // emplace keeps the first entry of a level. A later one is only reported.
    if (lvlExpDictionary.emplace(pair.key, pair.value).second) continue;
    reader.Complain("level " + std::to_string(pair.key) + " is in the table twice");
  }
}

namespace {

// Returns factor × level³, doubled at the level firstDoubled, and doubled again after every
// levelsToNext levels. There are at most maxDoublings doublings.
int GrowingExp(int level, int factor, int firstDoubled, int levelsToNext, int maxDoublings) {
  // GetExpOld(141) has 1 + 10 / 10 = 2 doublings, which makes 141³ × 4. GetExpNew(100) has 8 and
  // returns 2,048,000,000, close to the limit of int, so there is hardly room for larger
  // parameters.
  int doublings = level < firstDoubled ? 0 : 1 + (level - firstDoubled) / levelsToNext;
  return factor * level * level * level << std::min(doublings, maxDoublings);
}

}  // namespace

int LevelExpFormula::GetExpOld(int level) { return GrowingExp(level, 1, 131, 10, 7); }
int LevelExpFormula::GetExpNew(int level) { return GrowingExp(level, 8, 61, 5, 8); }

void LevelExpFormula::Pair::Describe(engine::Description<Pair>& description) {
  description.Field("key", &Pair::key).Field("value", &Pair::value);
}

void LevelExpFormula::Describe(engine::Description<LevelExpFormula>& description) {
  description.Field("lvlExperience", &LevelExpFormula::lvlExperience)
      .AfterReading(&LevelExpFormula::Index);
}

float StatsLvlIncrease(float level) {
  constexpr float weakBelow = 40;
  float increase = 1 + 0.0133f * level;
  // The reduction fades out towards level 40, so the result doesn't jump there. Level 20 gives
  // 1.266 × 0.7, about 0.89.
  return level < weakBelow ? increase * (1 - 0.015f * (weakBelow - level)) : increase;
}

}  // namespace game
