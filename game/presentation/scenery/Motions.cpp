#include "game/presentation/scenery/Motions.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "engine/time/Routines.h"
#include "game/foundation/Chance.h"
#include "game/foundation/CustomMath.h"

namespace game {

ENGINE_CLASS(Follower);
ENGINE_CLASS(Rotator);
// Content knows classes without their namespaces.
using AlphaRecorderRotator = AlphaRecorder::Rotator;
ENGINE_CLASS(AlphaRecorderRotator);
ENGINE_CLASS(SpinAnimation);
ENGINE_CLASS(SynchronizedRotator);
ENGINE_CLASS(LevitationAnimation);
ENGINE_CLASS(WanderAnimation);
ENGINE_CLASS(QuadraticBezierPath);
ENGINE_CLASS(CubicBezierPath);
ENGINE_CLASS(BezierAgent);

namespace {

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
  float angle = speed * Object().LocalScale().x * GetDeltaTime(timeScale);
  Object().SetLocalRotation(Object().LocalRotation() + angle);
}

void SynchronizedRotator::Start() {
  engine::SeededRandom random(seed);
  initialAngle = Next(random, 0, 360);
}

void SynchronizedRotator::Update() {
  double turned = std::fmod(GetTime(timeScale) * speed, 360);
  Object().SetRotation(initialAngle + static_cast<float>(turned));
}

void AlphaRecorder::Rotator::Wake() { initialRotation = Object().Rotation(); }

void AlphaRecorder::Rotator::Update() {
  if (repeatTimer > 0) {
    repeatTimer -= Time().Delta();
    return;
  }
  timePassed += Time().Delta();
  Object().SetRotation(initialRotation + angle * timePassed / time);
  if (timePassed < time) return;
  timePassed = 0;
  repeatTimer = repeatIn;
}

void LevitationAnimation::Wake() {
  centerHeight = Object().LocalPosition().y;
  if (randomStartPosition) centerHeight += engine::SharedRandom().Range(-OffsetY, OffsetY);
}

void LevitationAnimation::OnEnable() {
  StopAllRoutines();
  StartRoutine(Levitate());
}

engine::Routine LevitationAnimation::Levitate() {
  float direction = 1;
  while (Enabled()) {
    engine::Vector2 place = Object().LocalPosition();
    if ((place.y - centerHeight) * direction >= OffsetY) direction = -direction;
    place.y += direction * GetDeltaTime(timeScale) * static_cast<float>(AnimationSpeed);
    Object().SetLocalPosition(place);
    co_yield engine::NextFrame{};
  }
}

void WanderAnimation::Wake() { startPos = Object().Position(); }

void WanderAnimation::OnEnable() {
  StopAllRoutines();
  StartRoutine(Wander());
}

engine::Routine WanderAnimation::Wander() {
  while (Enabled()) {
    engine::Vector2 next = startPos;
    if (Distance(startPos, Object().Position()) <= maxDistance) {
      auto step = [] {
        return static_cast<float>(engine::SharedRandom().Range(-wanderStep, wanderStep));
      };
      float x = step();
      next = Object().Position() + engine::Vector2{x, step()};
    }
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

engine::Vector2 CubicBezierPath::Follow(float t) const {
  return CustomMath::CalculateCubicCurve(point0->Position(), point1->Position(), point2->Position(),
                                         point3->Position(), t);
}

void BezierAgent::Wake() {
  loopedList = LoopedList(paths);
  currentPosT = startOffset * static_cast<float>(paths.size());
}

void BezierAgent::FixedStep() {
  if (!currentPath) currentPath = loopedList.GetNext();
  if (currentPosT < 1) {
    Object().SetPosition(currentPath->Follow(currentPosT));
    currentPosT += Time().StepDelta() * speed;
  } else {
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

void AlphaRecorder::Rotator::Describe(engine::Description<Rotator>& d) {
  d.Field("angle", &Rotator::angle)
      .Field("time", &Rotator::time)
      .Field("repeatIn", &Rotator::repeatIn);
}

void SynchronizedRotator::Describe(engine::Description<SynchronizedRotator>& d) {
  d.Field("speed", &SynchronizedRotator::speed)
      .Field("seed", &SynchronizedRotator::seed)
      .Field("timeScale", &SynchronizedRotator::timeScale);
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
  d.Needed("start", &QuadraticBezierPath::start)
      .Needed("offset", &QuadraticBezierPath::offset)
      .Needed("end", &QuadraticBezierPath::end);
}

void CubicBezierPath::Describe(engine::Description<CubicBezierPath>& d) {
  d.Needed("point0", &CubicBezierPath::point0)
      .Needed("point1", &CubicBezierPath::point1)
      .Needed("point2", &CubicBezierPath::point2)
      .Needed("point3", &CubicBezierPath::point3);
}

void BezierAgent::Describe(engine::Description<BezierAgent>& d) {
  d.Field("speed", &BezierAgent::speed)
      .Field("startOffset", &BezierAgent::startOffset)
      .Field("paths", &BezierAgent::paths);
}

}  // namespace game
