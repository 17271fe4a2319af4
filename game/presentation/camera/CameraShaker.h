#pragma once

#include "engine/object/Geometry.h"
#include "engine/time/Routine.h"
#include "game/foundation/Singleton.h"

namespace game {

// Shakes the camera, on whose object it sits, when something heavy happens: whenever a shake is
// told in GlobalEvents, or by a call. Several shakes add up, and each ends where it began.
class CameraShaker : public engine::Component, public SceneSingleton<CameraShaker> {
 public:
  // Null without a camera.
  static CameraShaker* Current() { return Instance(); }

  void Shake(float power);
  // Less the farther away it is.
  void ShakeWithDistance(float power, engine::Vector2 objectPosition);

  static void Describe(engine::Description<CameraShaker>& d);

 protected:
  void Awake() override { BecomeInstance(); }
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Routine ShakeOnce(engine::Vector2 step);
  void Move(engine::Vector2 step);

  engine::Vector2 shift;  // of all shakes that run
};

// Shakes the camera from its own place, when content calls it.
class CameraShakeCallerManual : public engine::Component {
 public:
  float power = 0;
  void Invoke();

  static void Describe(engine::Description<CameraShakeCallerManual>& d);
};

}  // namespace game
