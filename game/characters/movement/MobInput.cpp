/*
 * Turns the position of a target into a movement direction, once in each physics step. FixedStep
 * decides whether to move at all, then passes the last direction to CalculateInput, so that a
 * patrol or a detour can continue over many steps. Walkers keep or flip a horizontal direction and
 * add jumps. Flyers test the straight way first, and otherwise hold a detour direction until a
 * timer runs out. Goal and TargetPosition need a target, so check for one before calling them.
 */
#include "game/characters/movement/MobInput.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/time/Clock.h"
#include "game/characters/LineOfSight.h"
#include "game/characters/actors/Character.h"
#include "game/characters/ai/TargetSeeker.h"
#include "game/characters/damage/IDamageable.h"
#include "game/characters/movement/OverlapTrigger.h"
#include "game/characters/movement/Water.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(MobInput);
ENGINE_CLASS(GroundMobInput);
ENGINE_CLASS(FlyMobInput);

namespace {

constexpr std::array<engine::Vector2, 8> destinations{
    {{1, 0}, {-1, 0}, {0, 1}, {0, -1}, {1, 1}, {-1, 1}, {1, -1}, {-1, -1}}};
constexpr float detour = 50;

bool IsReverse(engine::Vector2 a, engine::Vector2 b) { return (a + b).LengthSquared() < 1e-10f; }

}  // namespace

void MobInput::Describe(engine::Description<MobInput>& d) {
  d.Field("owner", &MobInput::owner).Needed("targetSeeker", &MobInput::targetSeeker);
}

Character* MobInput::Target() const { return targetSeeker->TargetEnemy(); }
engine::Vector2 MobInput::OwnPosition() const { return owner->Object().Position(); }
engine::Vector2 MobInput::TargetPosition() const { return Target()->Object().Position(); }

void MobInput::FixedStep() {
  // The target has to be checked first, because Goal dereferences it.
  bool approaches = Target() && !owner->Dead() &&
                    Distance(Goal(), OwnPosition()) >= targetSeeker->DistanceToTarget();
  input = approaches ? CalculateInput(input) : engine::Vector2{};
}

void GroundMobInput::Describe(engine::Description<GroundMobInput>& d) {
  d.Base<MobInput>()
      .Field("waterable", &GroundMobInput::waterable)
      .Field("flipHeightThreshold", &GroundMobInput::flipHeightThreshold)
      .Field("jumpTriggerObstacle", &GroundMobInput::jumpTriggerObstacle)
      .Field("jumpTriggerPlayer", &GroundMobInput::jumpTriggerPlayer)
      .Field("jumpTriggerPit", &GroundMobInput::jumpTriggerPit);
}

bool GroundMobInput::InWater() const { return waterable && waterable->InWater(); }

engine::Vector2 GroundMobInput::Goal() const {
  const engine::Vector2 target = TargetPosition();
  const bool isBelowFriend = Target()->Side() == Owner().Side() && target.y > OwnPosition().y;
  // With the height replaced, only the horizontal distance counts. For an owner at (0, 0) and a
  // friend at (300, 200), the goal is (300, 0), so the owner walks there instead of patrolling.
  return isBelowFriend && !InWater() ? engine::Vector2{target.x, OwnPosition().y} : target;
}

float GroundMobInput::FacingToTarget() const {
  return TargetPosition().x > OwnPosition().x ? 1.0f : -1.0f;
}

engine::Vector2 GroundMobInput::CalculateInput(engine::Vector2 before) {
  constexpr float patrolLength = 300;  // at a speed of 100, the character turns every 3 seconds
  // Standing still clears the direction, so the next walk starts towards the target.
  float x = before.x == 0 ? FacingToTarget() : before.x;
  if (std::abs(OwnPosition().y - Goal().y) < flipHeightThreshold) {
    x = FacingToTarget();
    flipTimer = 0;
  } else {
    flipTimer += engine::Clock::StepDelta();
    // Dividing by the speed keeps the length of a patrol leg the same: at a speed of 50, the
    // character turns after 6 seconds.
    if (flipTimer > patrolLength / Owner().Stats().movementSpeed.Value()) {
      x = -x;
      flipTimer = 0;
    }
  }
  bool up = InWater() ? WantsToSwimUp() : WantsToJump();
  return {x, up ? 1.0f : 0.0f};
}

bool GroundMobInput::WantsToSwimUp() const {
  constexpr float enoughHigher = 5;
  return TargetPosition().y - OwnPosition().y > enoughHigher;
}

bool GroundMobInput::WantsToJump() const {
  return (jumpTriggerObstacle && !jumpTriggerObstacle->GetColliders().empty()) ||
         SeesEnemyToJumpAt() || SeesPitToCross();
}

bool GroundMobInput::SeesEnemyToJumpAt() const {
  if (!jumpTriggerPlayer) return false;
  return std::ranges::any_of(jumpTriggerPlayer->GetColliders(), [this](engine::Collider* each) {
    auto* damageable = each->Object().Get<IDamageable>();
    return damageable && CanBeAttackedBy(*damageable, Owner().Side());
  });
}

// Here an empty shape is the reason to jump, unlike with the other two shapes. A target 150 away
// and 20 higher qualifies, but one that is only 5 higher doesn't.
bool GroundMobInput::SeesPitToCross() const {
  constexpr float farthest = 200;
  constexpr float enoughHigher = 10;
  engine::Vector2 way = TargetPosition() - OwnPosition();
  return jumpTriggerPit && std::abs(way.x) <= farthest && way.y >= enoughHigher &&
         jumpTriggerPit->GetColliders().empty();
}

void FlyMobInput::Describe(engine::Description<FlyMobInput>& d) {
  d.Base<MobInput>()
      .Needed("collider", &FlyMobInput::collider)
      .Field("checkCoef", &FlyMobInput::checkCoef)
      .Field("height", &FlyMobInput::height);
}

engine::Vector2 FlyMobInput::Goal() const { return TargetPosition() + engine::Vector2{0, height}; }

// Takes the four outermost points of the collider, relative to the object. They are computed once,
// so later changes to the collider have no effect on them.
void FlyMobInput::Start() {
  engine::Vector2 offset = collider->Offset();
  engine::Vector2 half = collider->Size() / 2;
  colliderPoints = {{{offset.x + half.x, offset.y},
                     {offset.x - half.x, offset.y},
                     {offset.x, offset.y + half.y},
                     {offset.x, offset.y - half.y}}};
}

engine::Vector2 FlyMobInput::InWorld(engine::Vector2 colliderPoint) const {
  // The scale is applied on each call, so the points follow the object when it is mirrored or
  // resized.
  return OwnPosition() + colliderPoint * Owner().Object().LocalScale();
}

engine::Vector2 FlyMobInput::CalculateInput(engine::Vector2 before) {
  constexpr engine::Vector2 up{0, 1};
  constexpr float room = 10;
  // After a diving attack, the monster is close to the ground. There, no direction towards the
  // target has enough room for its whole body. So climb first.
  const bool isLow = height > 0 && OwnPosition().y < TargetPosition().y + height / 2;
  if (isLow && IsFree(up, room)) return up;
  float speed = Owner().Stats().movementSpeed.Value();
  // The speed cancels out against the limit below: with a checkCoef of 100 and a steady speed, a
  // detour lasts 50 / 100 = 0.5 seconds. The timer also runs during straight flight, so after a
  // long one a new obstacle gets an answer at once.
  checkDistTimer += engine::Clock::StepDelta() * checkCoef / speed;
  if (CanFlyForward()) return (Goal() - OwnPosition()).Normalized();
  if (checkDistTimer <= detour / speed) return before;
  checkDistTimer = 0;
  return FlyingDestination();
}

bool FlyMobInput::CanFlyForward() const {
  engine::Vector2 way = Goal() - OwnPosition();
  engine::Vector2 direction = way.Normalized();
  return std::ranges::all_of(colliderPoints, [&](engine::Vector2 point) {
    // Each point tests a line parallel to the way, about as long as its own distance to the goal.
    // For a way of (100, 0), the point (10, 0) tests 90 units and (-10, 0) tests 110.
    return IsClear(InWorld(point), direction * (way - point).Length());
  });
}

bool FlyMobInput::IsFree(engine::Vector2 direction, float distance) const {
  // Normalizing makes diagonals test the same distance as straight directions: (1, 1) with 50
  // becomes about (35, 35).
  engine::Vector2 way = direction.Normalized() * distance;
  return IsClear(OwnPosition(), way) &&
         std::ranges::all_of(colliderPoints,
                             [&](engine::Vector2 point) { return IsClear(InWorld(point), way); });
}

bool FlyMobInput::IsClear(engine::Vector2 start, engine::Vector2 way) const {
  return CanGo(start, start + way, OwnPosition(), Distance(OwnPosition(), Goal()));
}

engine::Vector2 FlyMobInput::FlyingDestination() {
  auto candidates = destinations;
  // Puts directions that lead closer to the goal first. For a goal 100 units to the right, (1, 0)
  // leaves 99 and comes before (1, 1), which leaves slightly more.
  std::ranges::stable_sort(candidates, {}, [this](engine::Vector2 direction) {
    return Distance(OwnPosition() + direction, Goal());
  });
  // Used if no direction passes. It isn't tested for room and may even lead straight back.
  engine::Vector2 fallback = GetRandomElement(destinations);
  auto free = std::ranges::find_if(candidates, [this](engine::Vector2 direction) {
    // Without the test for the reverse direction, the monster could swing to and fro in front of
    // an obstacle.
    return !IsReverse(direction, lastDestination) && IsFree(direction, detour);
  });
  lastDestination = free == candidates.end() ? fallback : *free;
  return lastDestination;
}

}  // namespace game
