/*
 * Turns limiter flags into objects that each decide whether a cast is forbidden at the moment.
 */
#include "game/skills/bases/SkillLimiter.h"

#include <algorithm>

#include "game/characters/actors/Character.h"
#include "game/effects/status/Effectable.h"
#include "game/skills/Skill.h"

namespace game {

SkillLimiters GetLimiters(SkillLimiterType flags) {
  SkillLimiters limiters;
  // Each bit is tested on its own: allLimiters is 3 = 1 | 2 and yields both limiters, None yields
  // an empty list.
  if (Contains(flags, SkillLimiterType::OtherSkillsInUse)) {
    limiters.push_back(std::make_shared<AnyOtherSkillInUse>());
  }
  if (Contains(flags, SkillLimiterType::Unarmed)) limiters.push_back(std::make_shared<Unarmed>());
  return limiters;
}

bool AnyOtherSkillInUse::Limit(const Skill& skill, const Character& owner) const {
  return std::ranges::any_of(owner.Skills(), [&skill](const Skill* other) {
    // The skill skips itself, otherwise its own use would count against it.
    return other != &skill && other->InUse() && other->BlockOtherSkills();
  });
}

bool Unarmed::Limit(const Skill&, const Character& owner) const {
  return owner.Effectable().Unarmed();
}

}  // namespace game
