// How the values of a skill change with its rank, as a table:
//
//   RankProgression IceShotSkill::Ranks() {
//     return {{2, "Damage", damageMultip, Share(10)},
//             {5, "Projectiles", projectiles, Plus(2)}};
//   }
//
// Whenever the rank changes, all these values are first reset to those in the JSON. Then all steps
// up to the new rank are applied, in the order of the table. The texts that tell players what a
// rank improves are made from the table, too.
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "game/foundation/Cached.h"
#include "game/foundation/Rarity.h"
#include "game/skills/bases/SkillStat.h"

namespace game {

struct RankChange {
  enum class Kind { Share, Times, Plus };
  Kind kind;
  float amount;
  const char* unit = "";  // shown after the amount of a Plus; "sec" is translated
};
// Adds this many percent of the value that is set in the JSON.
constexpr RankChange Share(float percent) { return {RankChange::Kind::Share, percent}; }
// Multiplies the value that results from the earlier steps in the table.
constexpr RankChange Times(float factor) { return {RankChange::Kind::Times, factor}; }
constexpr RankChange Plus(float step, const char* unit = "") {
  return {RankChange::Kind::Plus, step, unit};
}

struct RankStep {
  using Value = std::variant<CachedFloat*, CachedInt*, SkillStat*>;

  int rank;          // the first rank that has this change
  const char* name;  // localization key of the value's name
  Value value;
  RankChange change;

  template <class T>
  RankStep(int fromRank, const char* valueName, T& changed, RankChange change_)
      : rank(fromRank), name(valueName), value(&changed), change(change_) {}

  // For example "Damage: +10%".
  std::string ToText() const;
};

using RankProgression = std::vector<RankStep>;

void ApplyRank(const RankProgression& steps, int rank);

Rarity GetRankRatity(int rank);
// The price in skill points to raise a skill from the previous rank to this one.
int GetRankPrice(int rank);

}  // namespace game
