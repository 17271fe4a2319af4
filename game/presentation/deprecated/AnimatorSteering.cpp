// Components that control the Animator of an object. They are set up in the JSON.
#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/foundation/Chance.h"
#include "game/foundation/EventReference.h"

namespace game {
namespace {

// Plays a state of the animator from its beginning whenever a certain event is raised.
class PlayOrResetAnimation : public EventSubscriber {
 public:
  static void Describe(engine::Description<PlayOrResetAnimation>& d);

 protected:
  void OnInvoke() override;

 private:
  engine::Ref<engine::Animator> animator;
  std::string animationName;
};

// Sets a float parameter of the animator when an event in the JSON calls SetValue.
class SetAnimatorFloat : public engine::Component {
 public:
  void SetValue(float value);

  static void Describe(engine::Description<SetAnimatorFloat>& d);

 private:
  engine::Ref<engine::Animator> animator;
  std::string valueName;
};

// Sets an int parameter of the animator to a random value when an event in the JSON calls SetValue.
class SetAnimatorInt : public engine::Component {
 public:
  void SetValue();

  static void Describe(engine::Description<SetAnimatorInt>& d);

 private:
  engine::Ref<engine::Animator> animator;
  std::string valueName;
  int valueMin = 0;
  int valueMax = 0;  // included in the range
};

// Sets a trigger of the animator from time to time.
class RandomAnimatorTriggerActivator : public engine::Component {
 public:
  static void Describe(engine::Description<RandomAnimatorTriggerActivator>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Animator> animator;
  std::string triggerName = "RandomAction";
  // Every tryEvery seconds, the trigger is set with a chance of 50 percent.
  float tryEvery = 5;
  float counter = 0;
};

// Restarts the animator whenever the object is enabled.
class RebindAnimatorOnEnable : public engine::Component {
 public:
  static void Describe(engine::Description<RebindAnimatorOnEnable>& d);

 protected:
  void OnEnable() override;

 private:
  engine::Ref<engine::Animator> animator;
};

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
  counter = 0;
  if (Chance(50)) animator->SetTrigger(triggerName);
}

void RebindAnimatorOnEnable::Describe(engine::Description<RebindAnimatorOnEnable>& d) {
  d.Field("animator", &RebindAnimatorOnEnable::animator);
}

void RebindAnimatorOnEnable::OnEnable() {
  if (!animator) animator = Object().Get<engine::Animator>();
  animator->Rebind();
}

ENGINE_CLASS(PlayOrResetAnimation);
ENGINE_CLASS(SetAnimatorFloat);
ENGINE_CLASS(SetAnimatorInt);
ENGINE_CLASS(RandomAnimatorTriggerActivator);
ENGINE_CLASS(RebindAnimatorOnEnable);

}  // namespace
}  // namespace game
