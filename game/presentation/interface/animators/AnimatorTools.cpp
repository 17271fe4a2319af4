/*
 * Drives positions and animator parameters from settings in the JSON. Some components act by
 * themselves, in OnEnable or Update; others wait for an event or for a call to SetValue. Apart
 * from RebindAnimatorOnEnable, which can find its animator itself, those that use an animator need
 * it to be set.
 */
#include "game/presentation/interface/animators/AnimatorTools.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/picture/animation/Animator.h"
#include "engine/time/Clock.h"
#include "game/foundation/Chance.h"

namespace game {

ENGINE_CLASS(PositionAnimator);
ENGINE_CLASS(PlayOrResetAnimation);
ENGINE_CLASS(SetAnimatorFloat);
ENGINE_CLASS(SetAnimatorInt);
ENGINE_CLASS(RandomAnimatorTriggerActivator);
ENGINE_CLASS(RebindAnimatorOnEnable);

void PositionAnimator::Describe(engine::Description<PositionAnimator>& d) {
  d.Field("startPosition", &PositionAnimator::startPosition)
      .Field("endPosition", &PositionAnimator::endPosition)
      .Field("speed", &PositionAnimator::speed)
      .Field("timeScale", &PositionAnimator::timeScale);
}

void PositionAnimator::OnEnable() { Object().SetLocalPosition(startPosition); }

void PositionAnimator::Update() {
  // Each update covers a share of the remaining way, so the movement slows down near the end. With
  // speed 5 and a delta of 0.02 the share is 0.1: from 0 towards 10 the object reaches 1, then
  // 1.9. The clamp stops a long frame from overshooting; at the default speed of 100, a delta of
  // 0.01 or more arrives at once.
  float share = std::clamp(speed * GetDeltaTime(timeScale), 0.0f, 1.0f);
  Object().SetLocalPosition(Lerp(Object().LocalPosition(), endPosition, share));
}

void PlayOrResetAnimation::Describe(engine::Description<PlayOrResetAnimation>& d) {
  d.Base<EventSubscriber>()
      .Field("animator", &PlayOrResetAnimation::animator)
      .Field("animationName", &PlayOrResetAnimation::animationName);
}

void PlayOrResetAnimation::OnInvoke() { animator->Play(animationName); }

void SetAnimatorFloat::Describe(engine::Description<SetAnimatorFloat>& d) {
  d.Field("animator", &SetAnimatorFloat::animator)
      .Field("valueName", &SetAnimatorFloat::valueName)
      .Method("SetValue", &SetAnimatorFloat::SetValue);
}

void SetAnimatorFloat::SetValue(float value) { animator->SetFloat(valueName, value); }

void SetAnimatorInt::Describe(engine::Description<SetAnimatorInt>& d) {
  d.Field("animator", &SetAnimatorInt::animator)
      .Field("valueName", &SetAnimatorInt::valueName)
      .Field("valueMin", &SetAnimatorInt::valueMin)
      .Field("valueMax", &SetAnimatorInt::valueMax)
      .Method("SetValue", &SetAnimatorInt::SetValue);
}

void SetAnimatorInt::SetValue() {
  // Range leaves out its upper limit, hence the + 1: limits of 1 and 3 draw 1, 2 or 3. valueMax
  // must stay below the largest int, or the sum overflows.
  animator->SetInt(valueName, engine::SharedRandom().Range(valueMin, valueMax + 1));
}

void RandomAnimatorTriggerActivator::Describe(
    engine::Description<RandomAnimatorTriggerActivator>& d) {
  d.Field("animator", &RandomAnimatorTriggerActivator::animator)
      .Field("triggerName", &RandomAnimatorTriggerActivator::triggerName)
      .Field("tryEvery", &RandomAnimatorTriggerActivator::tryEvery);
}

void RandomAnimatorTriggerActivator::Update() {
  counter += Time().Delta();
  if (counter <= tryEvery) return;
  // Reset whether or not the try succeeds, so a failed one waits a full interval again.
  counter = 0;
  if (Chance(50)) animator->SetTrigger(triggerName);
}

void RebindAnimatorOnEnable::Describe(engine::Description<RebindAnimatorOnEnable>& d) {
  d.Field("animator", &RebindAnimatorOnEnable::animator);
}

void RebindAnimatorOnEnable::OnEnable() {
  // The animator found is kept for later calls. If none is set, the object must have one.
  if (!animator) animator = Object().Get<engine::Animator>();
  animator->Rebind();
}

}  // namespace game
