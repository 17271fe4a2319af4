#include "game/skills/SkillCaster.h"

#include <algorithm>

#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"

namespace game {
namespace {

// How long a tap waits for its skill. In real seconds: after a pause one has other plans.
constexpr double patience = 0.4;
constexpr double patienceDuringCast = 1;

// What is being cast recharges only after that.
double ReadyIn(const Skill& skill) {
  if (skill.Recharging()) return skill.CurrentCooldownDuration();
  const bool takesLastCharge = skill.InUse() && skill.HasCooldown() && skill.CurrentCharges() <= 1;
  return takesLastCharge ? skill.CooldownDuration() : 0;
}

// A blow that is always ready.
bool IsPlain(const Skill& skill) { return !skill.HasCooldown() && skill.WaitsForOthers(); }

}  // namespace

bool SkillCaster::TryCast(Skill& skill) {
  skill.Settle();
  auto reason = SkillUnavailabilityReason::None;
  if (!skill.CanBeUsed(reason)) {
    SkillUnavailableEvent(reason);
    return false;
  }
  // The turn of what waits may have come in the very frame in which somebody taps a blow.
  const Skill* next = AskedFor();
  if (IsPlain(skill) && next && !IsPlain(*next) && next->CanBeUsed(reason)) return false;
  if (!IsPlain(skill)) askedFor = askedBefore = {};
  // Who dodges has other plans.
  if (IsPlain(skill) || !skill.WaitsForOthers()) blowAskedFor = {};
  CastBeganEvent(skill);
  owner.StartRoutine(ProcessSkill(&skill));
  return true;
}

void SkillCaster::AskFor(Skill& skill) {
  using enum SkillUnavailabilityReason;
  auto reason = None;
  const bool isReady = skill.CanBeUsed(reason);
  const bool waitsForCast = IsCasting() && skill.WaitsForOthers();
  const bool passes =
      isReady || reason == InUse || reason == InCooldown || (reason == Other && waitsForCast);
  const double longest = waitsForCast && !skill.InUse() ? patienceDuringCast : patience;
  if (!passes || ReadyIn(skill) > longest) return;
  if (!IsPlain(skill) && askedFor.skill != &skill) askedBefore = askedFor;
  (IsPlain(skill) ? blowAskedFor : askedFor) = {&skill, owner.Time().RealTime()};
}

Skill* SkillCaster::AskedFor() {
  for (Wish* wish : {&askedFor, &askedBefore, &blowAskedFor}) {
    if (wish->skill && StillWaits(*wish)) return wish->skill.Get();
    *wish = {};
  }
  return nullptr;
}

bool SkillCaster::StillWaits(const Wish& wish) const {
  const Skill& skill = *wish.skill;
  using enum SkillUnavailabilityReason;
  const engine::Clock& clock = owner.Time();
  if (owner.Dead() || clock.Scale() <= 0) return false;
  auto reason = None;
  const bool isReady = skill.CanBeUsed(reason);
  const bool lacksPower = reason == NoMana || reason == NoRage;
  const double waited = clock.RealTime() - wish.since;
  if (skill.WaitsForOthers()) {
    if (IsCasting()) return waited < patienceDuringCast;
    // That cast is over: now or never. Who lacks mana by now is told so.
    const bool isItsTurn = clock.Frames() <= lastFrameOfCast + 1;
    if (isItsTurn && (isReady || lacksPower)) return waited < patienceDuringCast;
  }
  return !lacksPower && (isReady || reason != None) && waited + ReadyIn(skill) < patience;
}

void SkillCaster::OnDisable() {
  skillsInUse.clear();
  askedFor = askedBefore = blowAskedFor = {};
}

engine::Routine SkillCaster::ProcessSkill(engine::Ref<Skill> skill) {
  skillsInUse.push_back(skill);
  engine::Routine cast = skill->Cast();
  co_yield std::move(cast);
  auto ended = std::ranges::find(skillsInUse, skill);
  if (ended != skillsInUse.end()) skillsInUse.erase(ended);
  lastFrameOfCast = owner.Time().Frames();
}

bool SkillCaster::IsCasting() const {
  return std::ranges::any_of(skillsInUse,
                             [](const auto& skill) { return skill && skill->BlockOtherSkills(); });
}

}  // namespace game
