// How a skill grows with its rank, as a table:
//
//   RankLadder IceShotSkill::Ranks() {
//     return {{2, "Damage", damageMultip, Share(10)},
//             {5, "Projectiles", projectiles, Plus(2)}};
//   }
//
// With each change of the rank all these values go back to what content says, and take every step
// up to the rank, in this order. What players read about a rank comes from here, too.
#pragma once

#include <string>
#include <variant>
#include <vector>

#include "game/foundation/Cached.h"
#include "game/skills/bases/SkillStat.h"

namespace game {

struct RankChange {
  enum class Kind { Share, Times, Plus };
  Kind kind;
  float amount;
  const char* unit = "";  // of a step that isn't a share; "sec" is translated
};
// Of what content says, in per cent.
constexpr RankChange Share(float percent) { return {RankChange::Kind::Share, percent}; }
// Of what the value is by then.
constexpr RankChange Times(float factor) { return {RankChange::Kind::Times, factor}; }
constexpr RankChange Plus(float step, const char* unit = "") {
  return {RankChange::Kind::Plus, step, unit};
}

struct RankStep {
  using Value = std::variant<CachedFloat*, CachedInt*, SkillStat*>;

  int rank;          // from this one on
  const char* name;  // the key of what players call the value
  Value value;
  RankChange change;

  template <class T>
  RankStep(int fromRank, const char* valueName, T& changed, RankChange change_)
      : rank(fromRank), name(valueName), value(&changed), change(change_) {}

  // "Damage: +10%"
  std::string ToText() const;
};

using RankLadder = std::vector<RankStep>;

void ApplyRank(const RankLadder& ladder, int rank);

}  // namespace game
