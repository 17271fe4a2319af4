/*
 * Calculates points on a cubic Bezier curve, and rotates an object in repeated turns with a pause
 * after each. The two parts don't depend on each other.
 */
#include "game/presentation/deprecated/Motions.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/foundation/CustomMath.h"

namespace game {

ENGINE_CLASS(CubicBezierPath);
// The JSON names classes without their namespace, and another class is called "Rotator" already. So
// the name of this class in the JSON is "AlphaRecorderRotator".
using AlphaRecorderRotator = AlphaRecorder::Rotator;
ENGINE_CLASS(AlphaRecorderRotator);

engine::Vector2 CubicBezierPath::Follow(float t) const {
  // The positions are read in each call, so the curve follows its points when they move.
  const engine::Vector2 p0 = point0->Position(), p1 = point1->Position(), p2 = point2->Position(),
                        p3 = point3->Position();
  // Blending the quadratic curves of the first three and the last three points gives the cubic
  // one, which runs from p0 at t = 0 to p3 at t = 1.
  return Lerp(CustomMath::CalculateQuadraticCurve(p0, p1, p2, t),
              CustomMath::CalculateQuadraticCurve(p1, p2, p3, t), t);
}

void CubicBezierPath::Describe(engine::Description<CubicBezierPath>& d) {
  d.Needed("point0", &CubicBezierPath::point0)
      .Needed("point1", &CubicBezierPath::point1)
      .Needed("point2", &CubicBezierPath::point2)
      .Needed("point3", &CubicBezierPath::point3);
}

void AlphaRecorder::Rotator::Awake() { initialRotation = Object().Rotation(); }

void AlphaRecorder::Rotator::Update() {
  if (repeatTimer > 0) {
    repeatTimer -= Time().Delta();
    return;
  }
  timePassed += Time().Delta();
  // With an angle of 90 and a time of 2, one second gives initialRotation + 45. Each turn starts
  // from initialRotation again, so one that isn't a full circle jumps back when the next begins.
  Object().SetRotation(initialRotation + angle * timePassed / time);
  if (timePassed < time) return;
  timePassed = 0;
  // If repeatIn is 0 or less, there is no pause, and the next turn begins in the next Update.
  repeatTimer = repeatIn;
}

void AlphaRecorder::Rotator::Describe(engine::Description<Rotator>& d) {
  d.Field("angle", &Rotator::angle)
      .Field("time", &Rotator::time)
      .Field("repeatIn", &Rotator::repeatIn);
}

}  // namespace game
