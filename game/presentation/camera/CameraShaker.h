#pragma once

#include "engine/object/Geometry.h"
#include "engine/time/Routine.h"
#include "game/foundation/Singleton.h"

namespace game {

// Shakes the camera on its object, either when GlobalEvents raises a shake event or when Shake is
// called. Several shakes at the same time add up. In the end, each shake moves the camera back to
// where it was.
class CameraShaker : public engine::Component, public SceneSingleton<CameraShaker> {
 public:
  // Null if the scene has no CameraShaker.
  static CameraShaker* Current() { return Instance(); }

  void Shake(float power);
  // Shakes the camera less the farther objectPosition is away from it, and not at all beyond a
  // certain distance.
  void ShakeWithDistance(float power, engine::Vector2 objectPosition);

  static void Describe(engine::Description<CameraShaker>& d);

 protected:
  void Awake() override { BecomeInstance(); }
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Routine ShakeOnce(engine::Vector2 step);
  void Move(engine::Vector2 step);

  engine::Vector2 shift;  // how far the shakes that are running have moved the camera
};

// Shakes the camera when an event in the JSON calls Invoke. The shake is weaker the farther this
// object is away from the camera.
class CameraShakeCallerManual : public engine::Component {
 public:
  float power = 0;
  void Invoke();

  static void Describe(engine::Description<CameraShakeCallerManual>& d);
};

}  // namespace game
