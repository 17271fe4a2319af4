// Small motions for things that need no code of their own.
#pragma once

#include <optional>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Event.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routine.h"
#include "game/foundation/GameTime.h"
#include "game/foundation/collections/LoopedList.h"

namespace game {

// Stands where another object stands.
class Follower : public engine::Component {
 public:
  void SetTarget(engine::Ref<engine::SceneObject> target) { targetTransform = target; }

  static void Describe(engine::Description<Follower>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::SceneObject> targetTransform;
};

// Turns; a mirrored object turns the other way.
class Rotator : public engine::Component {
 public:
  float speed = 5;  // degrees a second
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<Rotator>& d);

 protected:
  void Update() override;
};

// Turns always the same way.
class SpinAnimation : public engine::Component {
 public:
  float speed = 1;
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<SpinAnimation>& d);

 protected:
  void Update() override;
};

// Bobs up and down around its place.
class LevitationAnimation : public engine::Component {
 public:
  int AnimationSpeed = 10;  // units a second
  float OffsetY = 3;        // to each side
  bool randomStartPosition = false;
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<LevitationAnimation>& d);

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Routine Levitate();

  float centerHeight = 0;
};

// Drifts from one place nearby to the next, and home again when it has gone too far.
class WanderAnimation : public engine::Component {
 public:
  float speed = 20;
  float maxDistance = 500;

  static void Describe(engine::Description<WanderAnimation>& d);

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  engine::Routine Wander();

  engine::Vector2 startPos;
};

// A way that agents follow.
class BezierPath : public engine::Component {
 public:
  // An agent has left it.
  virtual void CallOnFinish() {}
  // Where it is at t, from 0 to 1.
  virtual engine::Vector2 Follow(float t) const = 0;
};

class QuadraticBezierPath : public BezierPath {
 public:
  engine::Ref<engine::SceneObject> start;
  engine::Ref<engine::SceneObject> offset;  // bends the way towards it
  engine::Ref<engine::SceneObject> end;
  // For code that leads something along it. Agents don't raise it.
  engine::Event<> FinishedEvent;

  engine::Vector2 Follow(float t) const override;

  static void Describe(engine::Description<QuadraticBezierPath>& d);
};

// Goes along its paths, one after the other, for ever.
class BezierAgent : public engine::Component {
 public:
  float speed = 1;        // paths a second
  float startOffset = 0;  // a share of the whole round
  std::vector<engine::Ref<BezierPath>> paths;

  static void Describe(engine::Description<BezierAgent>& d);

 protected:
  void Awake() override;
  void FixedStep() override;

 private:
  LoopedList<engine::Ref<BezierPath>> loopedList;
  engine::Ref<BezierPath> currentPath;
  float currentPosT = 0;
};

}  // namespace game
