#include "game/skills/SkillCaster.h"

#include <algorithm>

#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"

namespace game {

bool SkillCaster::TryCast(Skill& skill) {
  skill.Settle();
  auto reason = SkillUnavailabilityReason::None;
  if (!skill.CanBeUsed(reason)) {
    SkillUnavailableEvent(reason);
    return false;
  }
  askedFor = nullptr;
  CastBeganEvent(skill);
  owner.StartRoutine(ProcessSkill(&skill));
  return true;
}

void SkillCaster::AskFor(Skill& skill) {
  constexpr double patience = 0.4;
  if (skill.Recharging() && skill.CurrentCooldownDuration() > patience) return;
  askedFor = &skill;
  askedUntil = owner.Time().Time() + patience;
}

Skill* SkillCaster::AskedFor() {
  using enum SkillUnavailabilityReason;
  auto reason = None;
  bool waits =
      askedFor && owner.Time().Time() < askedUntil &&
      (askedFor->CanBeUsed(reason) || reason == InUse || reason == InCooldown || reason == Other);
  if (!waits) askedFor = nullptr;
  return askedFor.Get();
}

engine::Routine SkillCaster::ProcessSkill(engine::Ref<Skill> skill) {
  skillsInUse.push_back(skill);
  engine::Routine cast = skill->Cast();
  co_yield std::move(cast);
  auto ended = std::ranges::find(skillsInUse, skill);
  if (ended != skillsInUse.end()) skillsInUse.erase(ended);
}

bool SkillCaster::IsCasting() const {
  return std::ranges::any_of(skillsInUse,
                             [](const auto& skill) { return skill && skill->BlockOtherSkills(); });
}

}  // namespace game
