#include <algorithm>

#include "engine/content/Describe.h"
#include "game/skills/Skill.h"
#include "game/skills/bases/SkillLimiter.h"

namespace game {
namespace {

// Forbids a cast while one of the skills that the JSON lists here is in use.
class OtherSkillsInUse : public engine::Component, public ISkillLimiter {
 public:
  bool Limit(const Skill& skill, const Character& owner) const override;

  static void Describe(engine::Description<OtherSkillsInUse>& d);

 private:
  std::vector<engine::Ref<Skill>> otherSkills;
};

ENGINE_CLASS(OtherSkillsInUse);

void OtherSkillsInUse::Describe(engine::Description<OtherSkillsInUse>& d) {
  d.Field("otherSkills", &OtherSkillsInUse::otherSkills);
}

bool OtherSkillsInUse::Limit(const Skill& skill, const Character&) const {
  return std::ranges::any_of(otherSkills, [&skill](const auto& other) {
    return other && other.Get() != &skill && other->InUse();
  });
}

}  // namespace
}  // namespace game
