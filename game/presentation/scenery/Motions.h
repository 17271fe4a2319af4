// Simple movements for objects that need no code of their own.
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

// Stays at the position of another object.
class Follower : public engine::Component {
 public:
  void SetTarget(engine::Ref<engine::SceneObject> target) { targetTransform = target; }

  static void Describe(engine::Description<Follower>& d);

 protected:
  void Update() override;

 private:
  engine::Ref<engine::SceneObject> targetTransform;
};

// Rotates its object. If the object is mirrored, it rotates in the other direction.
class Rotator : public engine::Component {
 public:
  float speed = 5;  // degrees per second
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<Rotator>& d);

 protected:
  void Update() override;
};

// Rotates its object, always in the same direction.
class SpinAnimation : public engine::Component {
 public:
  float speed = 1;
  TimeScale timeScale = TimeScale::Normal;

  static void Describe(engine::Description<SpinAnimation>& d);

 protected:
  void Update() override;
};

// Moves its object up and down around its initial position.
class LevitationAnimation : public engine::Component {
 public:
  int AnimationSpeed = 10;  // world units per second
  float OffsetY = 3;        // how far the object moves up, and how far down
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

// Moves its object to one random position after the other. When the object is farther than
// maxDistance from its initial position, it returns there.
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

// A path along which BezierAgents move.
class BezierPath : public engine::Component {
 public:
  // Called when an agent has reached the end of the path.
  virtual void CallOnFinish() {}
  // Returns the position on the path at t, which goes from 0 at the start of the path to 1 at its
  // end.
  virtual engine::Vector2 Follow(float t) const = 0;
};

class QuadraticBezierPath : public BezierPath {
 public:
  engine::Ref<engine::SceneObject> start;
  engine::Ref<engine::SceneObject> offset;  // the path bends towards this point
  engine::Ref<engine::SceneObject> end;
  // No code raises this event. At the end of the path, a BezierAgent calls CallOnFinish instead.
  engine::Event<> FinishedEvent;

  engine::Vector2 Follow(float t) const override;

  static void Describe(engine::Description<QuadraticBezierPath>& d);
};

// Moves its object along several paths, one after the other, and then begins again.
class BezierAgent : public engine::Component {
 public:
  float speed = 1;        // paths per second
  float startOffset = 0;  // 0 begins with the first path, 0.5 after half of the paths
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
