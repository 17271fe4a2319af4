/*
 * Brings the values of a skill to a given rank, and supplies the price, rarity and text of ranks.
 * ApplyRank resets all values in the table before it applies any step, so repeated calls don't
 * pile up. Overloads of Reset and Apply let it treat cached numbers and SkillStats alike.
 */
#include "game/skills/bases/RankProgression.h"

#include <array>
#include <cmath>

#include "game/core/Localization.h"
#include "game/foundation/Texts.h"

namespace game {
namespace {

// Only the address of this constant is used. It marks the modifiers that come from ranks, so that
// they can be removed when the rank changes.
constexpr char ranksSource = 0;

template <class T>
void Reset(Cached<T>& value) {
  value.Reset();
}
// Modifiers from other sources carry another address and stay.
void Reset(SkillStat& value) { value.RemoveAllModifiers(&ranksSource); }

template <class T>
void Apply(Cached<T>& value, RankChange change) {
  switch (change.kind) {
    case RankChange::Kind::Share:
      // Shares don't compound: two of 10 percent on a base of 200 give 240, not 242. For integers
      // the cast drops the fraction, so 10 percent of 5 adds 0.
      value += static_cast<T>(static_cast<float>(value.BaseValue()) * change.amount / 100);
      break;
    case RankChange::Kind::Times:
      value.SetValue(static_cast<T>(static_cast<float>(T(value)) * change.amount));
      break;
    case RankChange::Kind::Plus:
      value += static_cast<T>(change.amount);
      break;
  }
}
void Apply(SkillStat& value, RankChange change) {
  switch (change.kind) {
    case RankChange::Kind::Share:
      return value.AddModifier({change.amount, ModifierType::Percent, &ranksSource});
    case RankChange::Kind::Times:
      // A Multiplier holds the change in percent: a factor of 1.5 becomes 50, and 0.5 becomes -50.
      return value.AddModifier({change.amount * 100 - 100, ModifierType::Multiplier, &ranksSource});
    case RankChange::Kind::Plus:
      return value.AddModifier({change.amount, ModifierType::Flat, &ranksSource});
  }
}

struct RankData {
  int price;  // skill points to raise a skill from the previous rank to this one
  Rarity rarity;
};
constexpr std::array<RankData, 7> ranks{{{0, Rarity::Undefined},
                                         {0, Rarity::Common},
                                         {5, Rarity::Uncommon},
                                         {25, Rarity::Rare},
                                         {125, Rarity::Epic},
                                         {625, Rarity::Legendary},
                                         {3125, Rarity::Mythical}}};

RankData DataOf(int rank) {
  // Ranks outside 1 to 6 get entry 0, with price 0 and Rarity::Undefined.
  bool known = rank > 0 && rank < static_cast<int>(ranks.size());
  return ranks[known ? static_cast<std::size_t>(rank) : 0];
}

}  // namespace

Rarity GetRankRatity(int rank) { return DataOf(rank).rarity; }
int GetRankPrice(int rank) { return DataOf(rank).price; }

void ApplyRank(const RankProgression& steps, int rank) {
  for (const RankStep& step : steps) {
    std::visit([](auto* value) { Reset(*value); }, step.value);
  }
  // This needs its own loop: several steps may change the same value, and a reset in between would
  // discard the earlier ones.
  for (const RankStep& step : steps) {
    // Skips instead of stopping, so the table needn't be sorted by rank.
    if (step.rank > rank) continue;
    std::visit([&step](auto* value) { Apply(*value, step.change); }, step.value);
  }
}

std::string RankStep::ToText() const {
  using enum RankChange::Kind;
  float amount = change.amount;
  std::string unit = change.unit;
  // Show a fraction without a unit as percent, for example 0.3 of the damage as "30%".
  const bool isPart = change.kind == Plus && unit.empty() && amount != std::round(amount);
  // A factor of 1.25 becomes 0.25 here and 25 below, and is shown as "+25%".
  if (change.kind == Times) amount -= 1;
  if (change.kind == Times || isPart) amount *= 100;
  if (change.kind != Plus || isPart) {
    unit = "%";
    // Rounding to one decimal hides the small errors of float arithmetic.
    amount = std::round(amount * 10) / 10;
  }
  if (unit == "sec") unit = " " + Localize("sec");
  // Only the plus is added by hand, since a negative number brings its own sign.
  return Localize(name) + ": " + (amount > 0 ? "+" : "") + Format("{0}", amount) + unit;
}

}  // namespace game
