/*
 * Turns shake requests into short routines that push the object away from its place and back. Both
 * events and CameraShakeCallerManual end in Shake, which picks a random step and starts ShakeOnce.
 * All movement goes through Move, which records it in shift so that OnDisable can undo what is
 * unfinished.
 */
#include "game/presentation/camera/CameraShaker.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"
#include "game/core/GlobalEvents.h"
#include "game/core/Settings.h"

namespace game {

ENGINE_CLASS(CameraShaker);
ENGINE_CLASS(CameraShakeCallerManual);

namespace {

constexpr float reach = 500;
constexpr float stepPerPower = 0.2f;
constexpr int steps = 3;  // a shake moves the camera by this many steps, then back by as many
constexpr double stepSeconds = 0.0167;

}  // namespace

void CameraShaker::OnEnable() {
  GlobalEvents::ShakeEvent.Add(this, &CameraShaker::Shake);
  GlobalEvents::ShakeDistanceEvent.Add(this, &CameraShaker::ShakeWithDistance);
}

void CameraShaker::OnDisable() {
  GlobalEvents::ShakeEvent.Remove(this, &CameraShaker::Shake);
  GlobalEvents::ShakeDistanceEvent.Remove(this, &CameraShaker::ShakeWithDistance);
  // Deactivating the object stops the running shakes halfway. So end them here, and move the camera
  // back to where it was before them.
  StopAllRoutines();
  // Move adds the same amount to shift, so shift is zero again when the component is next enabled.
  Move(-shift);
}

void CameraShaker::Shake(float power) {
  if (!Settings::ScreenShake) return;
  // With power 10, each axis gets a step between -2 and 2, so three steps move the camera at most
  // 6 units along an axis.
  auto roll = [power] { return power * engine::SharedRandom().Range(-stepPerPower, stepPerPower); };
  float x = roll();
  StartRoutine(ShakeOnce({x, roll()}));
}

void CameraShaker::ShakeWithDistance(float power, engine::Vector2 objectPosition) {
  float distance = Distance(objectPosition, Object().Position());
  // The power falls linearly: 10 becomes 5 at a distance of 250 and 0 at 500.
  if (distance <= reach) Shake(power * (1 - distance / reach));
}

engine::Routine CameraShaker::ShakeOnce(engine::Vector2 step) {
  for (int i = 0; i < 2 * steps; ++i) {
    // Steps 0 to 2 go out and steps 3 to 5 undo them, so a finished shake adds nothing to shift.
    // The whole takes about 0.1 seconds.
    Move(i < steps ? step : -step);
    co_yield engine::Seconds{stepSeconds};
  }
}

void CameraShaker::Move(engine::Vector2 step) {
  // Moves are relative to the current position, because a stored absolute position would overwrite
  // the movement of other running shakes.
  shift += step;
  Object().SetLocalPosition(Object().LocalPosition() + step);
}

void CameraShakeCallerManual::Invoke() {
  if (CameraShaker* shaker = CameraShaker::Current()) {
    shaker->ShakeWithDistance(power, Object().Position());
  }
}

void CameraShaker::Describe(engine::Description<CameraShaker>& d) {
  d.Method("Shake", &CameraShaker::Shake);
}

void CameraShakeCallerManual::Describe(engine::Description<CameraShakeCallerManual>& d) {
  d.Field("power", &CameraShakeCallerManual::power)
      .Method("Invoke", &CameraShakeCallerManual::Invoke);
}

}  // namespace game
