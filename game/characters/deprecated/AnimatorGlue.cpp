/*
 * Copies values of the game into parameters of an animator. Each of the three components works
 * alike: when it starts or wakes, it subscribes to a change event and then passes on the current
 * value once by hand. After that, only changes reach the animator; nothing is polled.
 */
#include "game/characters/deprecated/AnimatorGlue.h"

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/GroundChecker.h"

namespace game {

ENGINE_CLASS(AnimatorSetBool);
ENGINE_CLASS(AnimatorUpdateFloatOnStatChange);
ENGINE_CLASS(AnimatorUpdateGrounded);

void AnimatorSetBool::Describe(engine::Description<AnimatorSetBool>& d) {
  d.Needed("animator", &AnimatorSetBool::animator)
      .Field("boolName", &AnimatorSetBool::boolName)
      .Needed("boolGiverObject", &AnimatorSetBool::boolGiver);
}

void AnimatorSetBool::Start() {
  boolGiver->Changed.Add(this, &AnimatorSetBool::UpdateValue);
  // The event reports only later changes, so without this call the animator would keep its own
  // default until the first one.
  UpdateValue(boolGiver->Value());
}

void AnimatorSetBool::UpdateValue(bool value) { animator->SetBool(boolName, value); }

void AnimatorUpdateFloatOnStatChange::Describe(
    engine::Description<AnimatorUpdateFloatOnStatChange>& d) {
  d.Needed("animator", &AnimatorUpdateFloatOnStatChange::animator)
      .Field("statName", &AnimatorUpdateFloatOnStatChange::statName)
      .Field("floatName", &AnimatorUpdateFloatOnStatChange::floatName)
      .Needed("character", &AnimatorUpdateFloatOnStatChange::character);
}

void AnimatorUpdateFloatOnStatChange::Start() {
  // The name is looked up only here. The component stays with this stat even if statName changes
  // later.
  Stat& stat = *character->Stats().GetStat(statName);
  stat.ValueChanged.Add(this, &AnimatorUpdateFloatOnStatChange::UpdateValue);
  UpdateValue(stat);
}

void AnimatorUpdateFloatOnStatChange::UpdateValue(float value) {
  animator->SetFloat(floatName, value);
}

void AnimatorUpdateGrounded::Awake() {
  auto& checker = RequireComponent<AutomaticGroundChecker>(*this);
  checker.Changed.Add(this, &AnimatorUpdateGrounded::UpdateValue);
  UpdateValue(checker.Value());
}

// The animator is looked up on the same object at each change, so this component has no reference
// to configure.
void AnimatorUpdateGrounded::UpdateValue(bool grounded) {
  RequireComponent<engine::Animator>(*this).SetBool("Ground", grounded);
}

}  // namespace game
