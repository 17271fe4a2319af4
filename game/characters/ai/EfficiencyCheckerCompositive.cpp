/*
 * Combines several conditions into one verdict on a skill. Awake initializes the elements, and
 * EfficientToUse then passes the owner to them and joins their answers according to checkMode. The
 * elements that watch an area read the colliders of their OverlapTrigger at the moment of the
 * question, so they need no enter and exit callbacks and keep no list between calls.
 */
#include "game/characters/ai/EfficiencyCheckerCompositive.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/actors/Damageable.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"

namespace game {

ENGINE_CLASS(EfficiencyCheckerCompositive);
ENGINE_CLASS(EnemyChecker);
ENGINE_CLASS(EnemyTargerChecker);
ENGINE_CLASS(SelfLowHealthChecker);
ENGINE_CLASS(AlliesHealthChecker);
ENGINE_CLASS(TargetChecker);

namespace {

// Returns the enemies inside the shape that the owner could hit now.
std::vector<IDamageable*> FindEnemies(const OverlapTrigger& shape, const Character& owner) {
  // An enemy with several colliders in the shape can appear more than once. That makes no
  // difference to the callers, which only ask whether the list is empty or contains a certain
  // enemy.
  std::vector<IDamageable*> enemies;
  for (engine::Collider* each : shape.GetColliders()) {
    auto* found = each->Object().Get<IDamageable>();
    if (found && found->Reachable() && CanBeAttackedBy(*found, owner.Side()) &&
        CanReach(owner, *each)) {
      enemies.push_back(found);
    }
  }
  return enemies;
}

bool IsLow(const Character& character, float thresholdPer) {
  // The comparison is strict, so with the default thresholdPer of 0 even a character at 0 is not
  // low. A useful threshold has to come from the JSON.
  return GetCurrentPer(character.Stats().health) < thresholdPer;
}

}  // namespace

void EfficiencyCheckerCompositive::Describe(engine::Description<EfficiencyCheckerCompositive>& d) {
  d.Base<EfficiencyChecker>()
      .Field("checkMode", &EfficiencyCheckerCompositive::checkMode)
      .Field("elements", &EfficiencyCheckerCompositive::elements);
}

void EfficiencyCheckerCompositive::Awake() {
  for (const auto& element : elements) element->Initialize();
}

bool EfficiencyCheckerCompositive::EfficientToUse() {
  auto isEfficient = [this](const auto& element) { return element->IsEfficient(Owner()); };
  // Both searches stop at the first element that settles the answer, so later elements may not be
  // asked. Without elements, All gives true and Any gives false.
  return checkMode == EfficiencyCheckMode::All ? std::ranges::all_of(elements, isEfficient)
                                               : std::ranges::any_of(elements, isEfficient);
}

void EnemyChecker::Describe(engine::Description<EnemyChecker>& d) {
  d.Needed("overlapTrigger", &EnemyChecker::overlapTrigger)
      .Field("checkType", &EnemyChecker::checkType);
}

bool EnemyChecker::IsEfficient(Character& owner) {
  // With one enemy inside, empty() is false: Inside compares false with false and gives true,
  // Outside compares false with true and gives false.
  return FindEnemies(*overlapTrigger, owner).empty() == (checkType == CheckType::Outside);
}

void EnemyTargerChecker::Describe(engine::Description<EnemyTargerChecker>& d) {
  d.Needed("targetSeeker", &EnemyTargerChecker::targetSeeker)
      .Needed("overlapTrigger", &EnemyTargerChecker::overlapTrigger);
}

bool EnemyTargerChecker::IsEfficient(Character& owner) {
  Character* target = targetSeeker->TargetEnemy();
  if (!target) return false;
  // FindEnemies returns IDamageable pointers, so the target is converted before the search. The
  // match relies on Damageable() being the same object that Get<IDamageable>() finds through the
  // collider.
  IDamageable* wanted = target->Damageable();
  return std::ranges::count(FindEnemies(*overlapTrigger, owner), wanted) > 0;
}

void SelfLowHealthChecker::Describe(engine::Description<SelfLowHealthChecker>& d) {
  d.Field("thresholdPer", &SelfLowHealthChecker::thresholdPer);
}

bool SelfLowHealthChecker::IsEfficient(Character& owner) { return IsLow(owner, thresholdPer); }

void AlliesHealthChecker::Describe(engine::Description<AlliesHealthChecker>& d) {
  d.Needed("overlapTrigger", &AlliesHealthChecker::overlapTrigger)
      .Field("thresholdPer", &AlliesHealthChecker::thresholdPer);
}

bool AlliesHealthChecker::IsEfficient(Character& owner) {
  // Unlike in OnLowHealthEfficiencyChecker, the owner counts only if one of its own colliders is
  // in the shape. Neither walls nor reachability matter here.
  return std::ranges::any_of(overlapTrigger->GetColliders(), [&](engine::Collider* each) {
    auto* found = each->Object().Get<Character>();
    return found && found->Side() == owner.Side() && IsLow(*found, thresholdPer);
  });
}

void TargetChecker::Describe(engine::Description<TargetChecker>& d) {
  d.Needed("targetSeeker", &TargetChecker::targetSeeker);
}

bool TargetChecker::IsEfficient(Character&) { return targetSeeker->HasTarget(); }

}  // namespace game
