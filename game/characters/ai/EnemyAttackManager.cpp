#include "game/characters/ai/EnemyAttackManager.h"

#include <ranges>

#include "engine/content/Describe.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/EfficiencyChecker.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"

namespace game {
namespace {

// Whether something other than a lack of mana or a cooldown prevents the skill, for example because
// its owner is off the screen.
bool IsForbiddenHere(const Skill& skill) {
  auto reason = SkillUnavailabilityReason::None;
  return !skill.CanBeUsed(reason) && reason == SkillUnavailabilityReason::Other;
}

}  // namespace

ENGINE_CLASS(EnemyAttackManager);

void EnemyAttackManager::Describe(engine::Description<EnemyAttackManager>& d) {
  d.Field("efficiencyCheckers", &EnemyAttackManager::efficiencyCheckers)
      .Field("finishesJumps", &EnemyAttackManager::finishesJumps);
}

void EnemyAttackManager::Initialize(Character& newOwner) {
  owner = &newOwner;
  for (Skill* skill : Skills()) skill->Initialize(newOwner);
}

std::vector<Skill*> EnemyAttackManager::Skills() const {
  std::vector<Skill*> skills;
  for (const auto& checker : efficiencyCheckers) skills.push_back(&checker->Skill());
  return skills;
}

void EnemyAttackManager::Update() {
  timer += Time().Delta();
  if (timer <= checkEvery) return;
  timer = 0;
  if (owner) Check();
}

void EnemyAttackManager::Check() {
  if (!owner->CanAttack() || owner->Casting()) return;
  const auto* walk = dynamic_cast<const GroundWalk*>(owner->Walk());
  if (finishesJumps && walk && walk->Rising()) return;
  for (const auto& checker : efficiencyCheckers | std::views::reverse) {
    bool efficient = checker->EfficientToUse();
    // A flying monster keeps moving if the skill is forbidden at its position. Otherwise it would
    // wait above the edge of the screen forever.
    const bool waits = efficient && (walk || !IsForbiddenHere(checker->Skill()));
    if (owner->Walk()) owner->Walk()->Stopped = waits;
    if (efficient && owner->SkillCaster().TryCast(checker->Skill())) return;
  }
}

}  // namespace game
