/*
 * Moves and turns objects a little at a time. Follower, Rotator and SpinAnimation do so in Update.
 * LevitationAnimation and WanderAnimation note a reference place in Awake, which their routines
 * measure from, so it must be set before OnEnable starts them. BezierAgent goes through a list of
 * QuadraticBezierPath objects in FixedStep, asks the current one for a position and moves on to
 * the next when its progress reaches 1.
 */
#include "game/presentation/scenery/Motions.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/foundation/CustomMath.h"

namespace game {

ENGINE_CLASS(Follower);
ENGINE_CLASS(Rotator);
ENGINE_CLASS(SpinAnimation);
ENGINE_CLASS(LevitationAnimation);
ENGINE_CLASS(WanderAnimation);
ENGINE_CLASS(QuadraticBezierPath);
ENGINE_CLASS(BezierAgent);

namespace {

// The farthest a new target lies from the current place on each axis.
constexpr int wanderStep = 50;
constexpr float arrived = 0.1f;

}  // namespace

void Follower::Update() {
  if (targetTransform) Object().SetPosition(targetTransform->Position());
}

void SpinAnimation::Update() {
  float angle = speed * GetDeltaTime(timeScale);
  Object().SetLocalRotation(Object().LocalRotation() + angle);
}

void Rotator::Update() {
  // The scale counts with its sign: an object mirrored by -1 turns the other way, and one scaled
  // to 2 turns twice as fast.
  float angle = speed * Object().LocalScale().x * GetDeltaTime(timeScale);
  Object().SetLocalRotation(Object().LocalRotation() + angle);
}

void LevitationAnimation::Awake() {
  centerHeight = Object().LocalPosition().y;
  // Shifts the middle of the motion, not the object, so that several objects don't rise and sink
  // in step. The shift is at most OffsetY, so the object still starts within its range.
  if (randomStartPosition) centerHeight += engine::SharedRandom().Range(-OffsetY, OffsetY);
}

void LevitationAnimation::OnEnable() {
  // An earlier routine must end first, or two would move the object and double its speed.
  StopAllRoutines();
  StartRoutine(Levitate());
}

engine::Routine LevitationAnimation::Levitate() {
  float direction = 1;
  while (Enabled()) {
    engine::Vector2 place = Object().LocalPosition();
    // The product is the height above the middle on the way up and the depth below it on the way
    // down, so one test serves both. With OffsetY 2, a place 2.1 above turns the direction to -1.
    // The product is then about -2.1, so it doesn't turn straight back.
    if ((place.y - centerHeight) * direction >= OffsetY) direction = -direction;
    place.y += direction * GetDeltaTime(timeScale) * static_cast<float>(AnimationSpeed);
    Object().SetLocalPosition(place);
    co_yield engine::NextFrame{};
  }
}

void WanderAnimation::Awake() { startPos = Object().Position(); }

void WanderAnimation::OnEnable() {
  StopAllRoutines();
  StartRoutine(Wander());
}

engine::Routine WanderAnimation::Wander() {
  while (Enabled()) {
    // The way back is the default. A random step may lead beyond maxDistance, and then the next
    // target is the start.
    engine::Vector2 next = startPos;
    if (Distance(startPos, Object().Position()) <= maxDistance) {
      auto step = [] {
        return static_cast<float>(engine::SharedRandom().Range(-wanderStep, wanderStep));
      };
      float x = step();
      next = Object().Position() + engine::Vector2{x, step()};
    }
    // Moves and yields at least once, so the outer loop gives up a frame in each round even if the
    // target is where the object already stands.
    do {
      Object().SetPosition(MoveTowards(Object().Position(), next, speed * Time().Delta()));
      co_yield engine::NextFrame{};
    } while (Distance(next, Object().Position()) > arrived);
  }
}

engine::Vector2 QuadraticBezierPath::Follow(float t) const {
  return CustomMath::CalculateQuadraticCurve(start->Position(), offset->Position(), end->Position(),
                                             t);
}

void BezierAgent::Awake() {
  loopedList = LoopedList(paths);
  // The offset is a share of the whole tour: 0.5 with 4 paths gives 2. FixedStep then takes off 1
  // in each of two steps, passing over two paths, and starts at the beginning of the third.
  currentPosT = startOffset * static_cast<float>(paths.size());
}

void BezierAgent::FixedStep() {
  if (!currentPath) currentPath = loopedList.GetNext();
  if (currentPosT < 1) {
    Object().SetPosition(currentPath->Follow(currentPosT));
    // Progress is counted in paths, not in distance: each takes about 1 / speed seconds, so the
    // object moves faster on a longer one.
    currentPosT += Time().StepDelta() * speed;
  } else {
    // Taking off 1 instead of setting 0 keeps what was left over: 1.03 goes on at 0.03 on the next
    // path. The object itself doesn't move in this step.
    currentPosT -= 1;
    currentPath->CallOnFinish();
    currentPath = loopedList.GetNext();
  }
}

void Follower::Describe(engine::Description<Follower>& d) {
  d.Field("targetTransform", &Follower::targetTransform).Method("SetTarget", &Follower::SetTarget);
}

void SpinAnimation::Describe(engine::Description<SpinAnimation>& d) {
  d.Field("speed", &SpinAnimation::speed).Field("timeScale", &SpinAnimation::timeScale);
}

void Rotator::Describe(engine::Description<Rotator>& d) {
  d.Field("speed", &Rotator::speed).Field("timeScale", &Rotator::timeScale);
}

void LevitationAnimation::Describe(engine::Description<LevitationAnimation>& d) {
  d.Field("AnimationSpeed", &LevitationAnimation::AnimationSpeed)
      .Field("OffsetY", &LevitationAnimation::OffsetY)
      .Field("randomStartPosition", &LevitationAnimation::randomStartPosition)
      .Field("timeScale", &LevitationAnimation::timeScale);
}

void WanderAnimation::Describe(engine::Description<WanderAnimation>& d) {
  d.Field("speed", &WanderAnimation::speed).Field("maxDistance", &WanderAnimation::maxDistance);
}

void QuadraticBezierPath::Describe(engine::Description<QuadraticBezierPath>& d) {
  // All three are needed, because Follow reads their positions without a check.
  d.Needed("start", &QuadraticBezierPath::start)
      .Needed("offset", &QuadraticBezierPath::offset)
      .Needed("end", &QuadraticBezierPath::end);
}

void BezierAgent::Describe(engine::Description<BezierAgent>& d) {
  d.Field("speed", &BezierAgent::speed)
      .Field("startOffset", &BezierAgent::startOffset)
      .Field("paths", &BezierAgent::paths);
}

}  // namespace game
