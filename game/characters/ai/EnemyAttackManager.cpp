#include "game/characters/ai/EnemyAttackManager.h"

#include <cmath>
#include <ranges>
#include <utility>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/Camera.h"
#include "engine/time/Clock.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/EfficiencyChecker.h"
#include "game/characters/movement/GroundWalk.h"
#include "game/skills/Skill.h"
#include "game/skills/SkillCaster.h"

namespace game {
namespace {

bool JumpsOrFalls(const Character& character) {
  const auto* walk = dynamic_cast<const GroundWalk*>(character.Walk());
  if (!walk || walk->InWater()) return false;
  // Just after the jump the ground still lies close below.
  return !walk->Grounded() || walk->GetVelocityY() > Walk::JumpForce / 2;
}

bool IsSeen(const Character& character) {
  const engine::Camera* camera = engine::Camera::Main();
  return !camera || camera->View().Contains(character.Object().Position());
}

}  // namespace

ENGINE_CLASS(EnemyAttackManager);

void EnemyAttackManager::Describe(engine::Description<EnemyAttackManager>& d) {
  d.Field("efficiencyCheckers", &EnemyAttackManager::efficiencyCheckers);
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

// Then nothing seems to be below its feet, but it doesn't fall either.
bool EnemyAttackManager::HangsOnEdge() const { return checksAtHeight > 1; }

void EnemyAttackManager::Check() {
  constexpr float same = 0.2f;
  const float before = std::exchange(height, owner->Object().Position().y);
  checksAtHeight = std::abs(height - before) < same ? checksAtHeight + 1 : 0;
  if (!owner->CanAttack() || owner->Casting()) return;
  if (JumpsOrFalls(*owner) && !HangsOnEdge()) return;
  if (!IsSeen(*owner)) {
    if (owner->Walk()) owner->Walk()->Stopped = false;
    return;
  }
  for (const auto& checker : efficiencyCheckers | std::views::reverse) {
    bool efficient = checker->EfficientToUse();
    if (owner->Walk()) owner->Walk()->Stopped = efficient;
    if (efficient && owner->SkillCaster().TryCast(checker->Skill())) return;
  }
}

}  // namespace game
