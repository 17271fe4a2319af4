// Move things, and steer animation controllers, without code of their own.
#pragma once

#include <string>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "game/foundation/EventReference.h"
#include "game/foundation/GameTime.h"

namespace engine {
class Animator;
}

namespace game {

// Glides from one place to another below its parent whenever it is enabled.
class PositionAnimator : public engine::Component {
 public:
  static void Describe(engine::Description<PositionAnimator>& d);

 protected:
  void OnEnable() override;
  void Update() override;

 private:
  engine::Vector2 startPosition;
  engine::Vector2 endPosition;
  float speed = 100;  // shares of the rest of the way, a second
  TimeScale timeScale = TimeScale::Normal;
};

// Plays a state from its beginning whenever the event happens that it names.
class PlayOrResetAnimation : public EventSubscriber {
 public:
  static void Describe(engine::Description<PlayOrResetAnimation>& d);

 protected:
  void OnInvoke() override;

 private:
  engine::Ref<engine::Animator> animator;
  std::string animationName;
};

class SetAnimatorFloat : public engine::Component {
 public:
  void SetValue(float value);

  static void Describe(engine::Description<SetAnimatorFloat>& d);

 private:
  engine::Ref<engine::Animator> animator;
  std::string valueName;
};

// Draws the number, both limits included.
class SetAnimatorInt : public engine::Component {
 public:
  void SetValue();

  static void Describe(engine::Description<SetAnimatorInt>& d);

 private:
  engine::Ref<engine::Animator> animator;
  std::string valueName;
  int valueMin = 0;
  int valueMax = 0;
};

// Now and then lets its animator do something of its own accord.
class RandomAnimatorTriggerActivator : public engine::Component {
 public:
  static void Describe(engine::Description<RandomAnimatorTriggerActivator>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::Animator> animator;
  std::string triggerName = "RandomAction";
  float tryEvery = 5;  // seconds; every second try acts, on average
  float counter = 0;
};

class RebindAnimatorOnEnable : public engine::Component {
 public:
  static void Describe(engine::Description<RebindAnimatorOnEnable>& d);

 protected:
  void OnEnable() override;

 private:
  engine::Ref<engine::Animator> animator;
};

}  // namespace game
