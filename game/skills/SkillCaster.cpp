#include "game/skills/SkillCaster.h"

#include <algorithm>
#include <utility>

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
  const Skill* next = AskedFor();
  if (IsPlain(skill) && next && next->HasCooldown()) {
    // Its turn may have come in the very frame in which somebody taps a blow.
    if (next->CanBeUsed(reason)) return false;
  } else {
    // What was tapped before it has lost its place to it.
    const bool isFollowed = next == &skill && askedAfter.since >= askedFor.since;
    askedFor = isFollowed ? askedAfter : Wish{};
    askedAfter = {};
  }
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
  const Wish wish{&skill, owner.Time().RealTime()};
  // Who strikes without a pause would lose every spell that he taps in between.
  const Skill* next = AskedFor();
  if (IsPlain(skill) && next && next->HasCooldown()) {
    askedAfter = wish;
    return;
  }
  // In case this one isn't ready in time.
  if (next && IsPlain(*next)) askedAfter = askedFor;
  askedFor = wish;
}

Skill* SkillCaster::AskedFor() {
  while (askedFor.skill && !StillWaits(*askedFor.skill)) askedFor = std::exchange(askedAfter, {});
  return askedFor.skill.Get();
}

bool SkillCaster::StillWaits(const Skill& skill) const {
  using enum SkillUnavailabilityReason;
  const engine::Clock& clock = owner.Time();
  if (owner.Dead() || clock.Scale() <= 0) return false;
  auto reason = None;
  const bool isReady = skill.CanBeUsed(reason);
  const bool lacksPower = reason == NoMana || reason == NoRage;
  const double waited = clock.RealTime() - askedFor.since;
  if (skill.WaitsForOthers()) {
    if (IsCasting()) return waited < patienceDuringCast;
    // That cast is over: now or never. Who lacks mana by now is told so.
    const bool isItsTurn = clock.Frames() == lastFrameOfCast + 1;
    if (isItsTurn && (isReady || lacksPower)) return waited < patienceDuringCast;
  }
  return !lacksPower && (isReady || reason != None) && waited + ReadyIn(skill) < patience;
}

void SkillCaster::OnDisable() {
  skillsInUse.clear();
  askedFor = askedAfter = {};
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
