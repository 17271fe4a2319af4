// Conditions that can forbid a cast, in addition to the skill's own state, such as its cooldown.
#pragma once

#include <memory>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace game {

class Character;
class Skill;

// Flags that can be combined.
ENGINE_ENUM(SkillLimiterType, int, None, OtherSkillsInUse = 1, Unarmed = 2);
constexpr auto allLimiters = static_cast<SkillLimiterType>(3);

class ISkillLimiter {
 public:
  virtual ~ISkillLimiter() = default;
  // True if the skill can't be cast now.
  virtual bool Limit(const Skill& skill, const Character& owner) const = 0;
};

using SkillLimiters = std::vector<std::shared_ptr<const ISkillLimiter>>;
SkillLimiters GetLimiters(SkillLimiterType flags);
constexpr bool Contains(SkillLimiterType types, SkillLimiterType type) {
  return (static_cast<int>(types) & static_cast<int>(type)) != 0;
}

// Forbids a cast while the owner uses another skill that blocks other skills.
class AnyOtherSkillInUse : public ISkillLimiter {
 public:
  bool Limit(const Skill& skill, const Character& owner) const override;
};

// Forbids a cast while an effect disarms the owner.
class Unarmed : public ISkillLimiter {
 public:
  bool Limit(const Skill& skill, const Character& owner) const override;
};

}  // namespace game
