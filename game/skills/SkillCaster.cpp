#include "game/skills/SkillCaster.h"

#include <algorithm>
#include <limits>

#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/characters/actors/Character.h"

namespace game {
namespace {

// How many seconds a tap on a skill's button may wait until the skill is cast: normally, and while
// another skill is being cast. Counted in real time, so that taps expire while the game is paused.
constexpr double longestWait = 0.4;
constexpr double longestWaitDuringCast = 1;

bool LacksPower(SkillUnavailabilityReason reason) {
  return reason == SkillUnavailabilityReason::NoMana || reason == SkillUnavailabilityReason::NoRage;
}

double ReadyIn(const Skill& skill) {
  if (skill.Recharging()) return skill.CurrentCooldownDuration();
  if (!skill.InUse()) return 0;
  // Never queue a tap on a running skill that doesn't block others, such as a rage: it may run for
  // long.
  if (!skill.BlockOtherSkills()) return std::numeric_limits<double>::infinity();
  // The current cast uses up its charge at the end. If that is the last charge, the whole cooldown
  // follows.
  return skill.HasCooldown() && skill.CurrentCharges() <= 1 ? skill.CooldownDuration() : 0;
}

}  // namespace

bool SkillCaster::TryCast(Skill& skill) {
  skill.FinishInterruptedCast();
  auto reason = SkillUnavailabilityReason::None;
  if (!skill.CanBeUsed(reason)) {
    SkillUnavailableEvent(reason);
    return false;
  }
  const bool isBasicAttack = skill.IsBasicAttack();
  // A basic attack must not get ahead of a waiting skill that has become ready in this very frame.
  const Skill* next = AskedFor();
  if (isBasicAttack && next && !next->IsBasicAttack() && next->CanBeUsed(reason)) return false;
  // Remove the taps on this skill. If this skill can't run beside others, also remove other taps: a
  // basic attack removes those on basic attacks, any other skill those on skills that aren't basic
  // attacks.
  std::erase_if(taps, [&](const Tap& tap) {
    return tap.skill == &skill || (skill.WaitsForOthers() && tap.isBasicAttack == isBasicAttack);
  });
  CastBeganEvent(skill);
  owner.StartRoutine(ProcessSkill(&skill));
  return true;
}

void SkillCaster::AskFor(Skill& skill) {
  const Tap tap{&skill, skill.IsBasicAttack(), owner.Time().RealTime()};
  auto reason = SkillUnavailabilityReason::None;
  skill.CanBeUsed(reason);
  if (LacksPower(reason) || !CanComeInTime(tap)) return;
  taps.insert(taps.begin(), tap);
  std::ranges::stable_partition(taps, [](const Tap& each) { return !each.isBasicAttack; });
}

Skill* SkillCaster::AskedFor() {
  std::erase_if(taps, [this](const Tap& tap) { return !CanComeInTime(tap); });
  return taps.empty() ? nullptr : taps.front().skill.Get();
}

bool SkillCaster::CanComeInTime(const Tap& tap) const {
  using enum SkillUnavailabilityReason;
  const engine::Clock& clock = owner.Time();
  if (!tap.skill || owner.Dead() || clock.Scale() <= 0) return false;
  auto reason = None;
  const bool isReady = tap.skill->CanBeUsed(reason);
  const double comesAfter = clock.RealTime() - tap.since + ReadyIn(*tap.skill);
  if (tap.skill->WaitsForOthers()) {
    if (IsCasting()) return comesAfter < longestWaitDuringCast;
    // The cast that this tap was waiting for has just ended. So the skill is cast now or never.
    // Keep the tap even if mana or rage is missing: the attempt to cast tells the player about
    // that.
    const bool isItsTurn = clock.Frames() <= lastFrameOfCast + 1;
    if (isItsTurn && (isReady || LacksPower(reason))) return comesAfter < longestWaitDuringCast;
  }
  const bool isAlmostReady = isReady || reason == InCooldown || reason == InUse;
  return isAlmostReady && comesAfter < longestWait;
}

void SkillCaster::OnDisable() {
  skillsInUse.clear();
  ForgetTaps();
}

engine::Routine SkillCaster::ProcessSkill(engine::Ref<Skill> skill) {
  skillsInUse.push_back(skill);
  co_yield skill->Cast();
  auto ended = std::ranges::find(skillsInUse, skill);
  if (ended != skillsInUse.end()) skillsInUse.erase(ended);
  lastFrameOfCast = owner.Time().Frames();
}

bool SkillCaster::IsCasting() const {
  // skillsInUse still contains an interrupted skill until its routine ends, so also check InUse().
  return std::ranges::any_of(skillsInUse, [](const auto& skill) {
    return skill && skill->InUse() && skill->BlockOtherSkills();
  });
}

}  // namespace game
