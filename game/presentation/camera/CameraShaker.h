#pragma once

#include "engine/object/Geometry.h"
#include "engine/time/Routine.h"
#include "game/foundation/Singleton.h"

namespace game {

// Shakes the camera on its object, either for the shake events of GlobalEvents or when called
// directly. Several shakes at the same time add up. Each one ends where it began.
class CameraShaker : public engine::Component, public SceneSingleton<CameraShaker> {
 public:
  // Null if there is no camera.
  static CameraShaker* Current() { return Instance(); }

  void Shake(float power);
  // The shake is weaker the farther away the position is.
  void ShakeWithDistance(float power, engine::Vector2 objectPosition);

  static void Describe(engine::Description<CameraShaker>& d);

 protected:
  void Awake() override { BecomeInstance(); }
  void OnEnable() override;
  void OnDisable() override;

 private:
  engine::Routine ShakeOnce(engine::Vector2 step);
  void Move(engine::Vector2 step);

  engine::Vector2 shift;  // the sum of all shakes that are running
};

// Shakes the camera when content calls Invoke. The shake comes from the position of this object.
class CameraShakeCallerManual : public engine::Component {
 public:
  float power = 0;
  void Invoke();

  static void Describe(engine::Description<CameraShakeCallerManual>& d);
};

}  // namespace game
