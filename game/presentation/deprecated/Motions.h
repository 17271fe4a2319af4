#pragma once

#include "game/presentation/scenery/Motions.h"

namespace game {

// A path for a BezierAgent, from point0 to point3. It bends towards point1 and point2.
class CubicBezierPath : public BezierPath {
 public:
  engine::Ref<engine::SceneObject> point0;
  engine::Ref<engine::SceneObject> point1;
  engine::Ref<engine::SceneObject> point2;
  engine::Ref<engine::SceneObject> point3;

  engine::Vector2 Follow(float t) const override;

  static void Describe(engine::Description<CubicBezierPath>& d);
};

namespace AlphaRecorder {

// Rotates its object by an angle, pauses, and begins again at the initial rotation.
class Rotator : public engine::Component {
 public:
  float angle = 90;    // degrees
  float time = 1;      // seconds for the rotation
  float repeatIn = 2;  // seconds of pause

  static void Describe(engine::Description<Rotator>& d);

 protected:
  void Awake() override;
  void Update() override;

 private:
  float initialRotation = 0;
  float timePassed = 0;
  float repeatTimer = 0;
};

}  // namespace AlphaRecorder

}  // namespace game
