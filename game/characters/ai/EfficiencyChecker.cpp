/*
 * Judges for one skill at a time whether its use makes sense now. Trigger callbacks collect
 * candidates as colliders enter and leave, and the side of a candidate is checked only on entry.
 * Reachability is tested later, since it can change while a target stays in the trigger. The melee
 * and low-health checkers evaluate their lists when EfficientToUse is called, while the range
 * checker searches in a routine and only reports its last result.
 */
#include "game/characters/ai/EfficiencyChecker.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/PetCharacter.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/ai/Targeter.h"
#include "game/skills/Skill.h"

namespace game {

ENGINE_CLASS(EfficiencyChecker);
ENGINE_CLASS(MeleeEfficiencyChecker);
ENGINE_CLASS(OnLowHealthEfficiencyChecker);
ENGINE_CLASS(RangeEfficiencyChecker);

void EfficiencyChecker::Describe(engine::Description<EfficiencyChecker>& d) {
  d.Needed("skill", &EfficiencyChecker::skill);
}

Character& EfficiencyChecker::Owner() const { return skill->Owner(); }

// Looks the seeker up on each call. An owner without one counts as having no target.
bool EfficiencyChecker::OwnerHasTarget() const {
  auto* seeker = Owner().Object().GetInChildren<TargetSeekerBase>();
  return seeker && seeker->TargetEnemy();
}

bool EfficiencyChecker::CanAttack(const IDamageable& target) const {
  // Companions leave crates and barrels alone. A companion that attacks a crate would fall behind
  // its master. A barrel that it blows up could hurt the master.
  if (target.IsDestructible() && dynamic_cast<const PetCharacter*>(&Owner())) return false;
  return CanBeAttackedBy(target, Owner().Side());
}

void MeleeEfficiencyChecker::Describe(engine::Description<MeleeEfficiencyChecker>& d) {
  d.Base<EfficiencyChecker>().Method("Debug", &MeleeEfficiencyChecker::Debug);
}

void MeleeEfficiencyChecker::OnTriggerEnter(engine::Collider& other) {
  auto* found = other.Object().Get<IDamageable>();
  // Stores the collider rather than the IDamageable, because CanReach needs the collider later.
  if (found && CanAttack(*found)) targets.Add(other);
}

// Doesn't ask CanAttack again, so a target whose answer has changed inside the trigger still
// leaves the list.
void MeleeEfficiencyChecker::OnTriggerExit(engine::Collider& other) { targets.Remove(other); }

bool MeleeEfficiencyChecker::EfficientToUse() {
  return std::ranges::any_of(targets.Get(), [this](const engine::Ref<engine::Collider>& each) {
    // An entry may have become null since it was added, so it is tested before use.
    const auto* enemy = each ? each->Object().Get<IDamageable>() : nullptr;
    return enemy && enemy->Reachable() && CanReach(Owner(), *each);
  });
}

void MeleeEfficiencyChecker::Debug() {
  for (const auto& each : targets.Get()) {
    if (each) engine::LogInfo(each->Object().name);
  }
}

void OnLowHealthEfficiencyChecker::Describe(engine::Description<OnLowHealthEfficiencyChecker>& d) {
  d.Base<EfficiencyChecker>().Field("healthPer", &OnLowHealthEfficiencyChecker::healthPer);
}

void OnLowHealthEfficiencyChecker::OnTriggerEnter(engine::Collider& other) {
  auto* found = other.Object().Get<Character>();
  if (found && found->Side() == Owner().Side()) targets.Add(*found);
}

void OnLowHealthEfficiencyChecker::OnTriggerExit(engine::Collider& other) {
  if (auto* found = other.Object().Get<Character>()) targets.Remove(*found);
}

bool OnLowHealthEfficiencyChecker::EfficientToUse() {
  auto isLow = [this](const Character& each) {
    // The comparison is strict: with the default healthPer of 40, a value of 39 is low and exactly
    // 40 is not.
    return GetCurrentPer(each.Stats().health) < healthPer;
  };
  // The owner is tested directly, so it doesn't have to be in its own trigger.
  return isLow(Owner()) ||
         std::ranges::any_of(targets.Get(), [&](const auto& each) { return each && isLow(*each); });
}

void RangeEfficiencyChecker::Describe(engine::Description<RangeEfficiencyChecker>& d) {
  d.Base<EfficiencyChecker>().Field("checkBoxSize", &RangeEfficiencyChecker::checkBoxSize);
}

void RangeEfficiencyChecker::OnEnable() {
  // The routine that an earlier OnEnable started may still be waiting. With two routines, this
  // checker would search twice as often.
  StopRoutine(looking);
  looking = StartRoutine(KeepLooking());
}

void RangeEfficiencyChecker::OnTriggerEnter(engine::Collider& other) {
  auto* found = other.Object().Get<IDamageable>();
  if (found && CanAttack(*found) && found->IsAlive()) possibleTargets.Add(*found);
}

void RangeEfficiencyChecker::OnTriggerExit(engine::Collider& other) {
  if (auto* found = other.Object().Get<IDamageable>()) possibleTargets.Remove(*found);
}

engine::Routine RangeEfficiencyChecker::KeepLooking() {
  constexpr double every = 0.5;
  // The loop ends once the component is found disabled, which is why OnEnable has to start a new
  // routine.
  while (Enabled()) {
    FindAccessibleTarget();
    co_yield engine::Seconds{every};
  }
}

void RangeEfficiencyChecker::FindAccessibleTarget() {
  // Cleared first, so that an early return or a fruitless search withdraws the previous
  // recommendation.
  accessibleTarget = nullptr;
  if (!Skill().Initialized() || !OwnerHasTarget()) return;
  for (const auto& each : possibleTargets.Get()) {
    if (!each || !each->Reachable() || !each->IsAlive()) continue;
    auto* enemy = FindEnemyTowards(each->Position());
    // The enemy hit may be another one than the candidate aimed at, and it counts as well. The
    // loop goes on after a match, so the last one is kept.
    if (enemy && enemy->Reachable()) accessibleTarget = enemy;
  }
}

IDamageable* RangeEfficiencyChecker::FindEnemyTowards(engine::Vector2 position) const {
  // With this object at x = 100, a target at 80 gives -1 and a target at 120 gives 1. The same x
  // gives 1.
  const float side = position.x < Object().Position().x ? -1.0f : 1.0f;
  const engine::Vector2 start =
      Targeter(Owner()).GetShotStart(Object().Position(), side, checkBoxSize);
  // The direction runs from the start of the shot, not from this object: from (110, 50) to a
  // target at (300, 80) it is (190, 30).
  return FindFoeInLine(start, checkBoxSize, position - start, Owner().Side());
}

}  // namespace game
