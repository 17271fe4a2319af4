// How monsters and companions find their way to the target that their target seeker has chosen.
#pragma once

#include <array>

#include "game/characters/movement/MoveInput.h"

namespace engine {
class CapsuleCollider;
}

namespace game {

class Character;
class OverlapTrigger;
class TargetSeekerBase;
class Waterable;

// Decides in every physics step where to go. The owner stands still if it has no target, if the
// target is near enough, or if the owner is dead.
class MobInput : public MoveInput {
 public:
  engine::Vector2 GetInput() override { return input; }

  static void Describe(engine::Description<MobInput>& d);

 protected:
  void FixedStep() override;
  // Returns the direction towards the target. `before` is the result of the last physics step.
  virtual engine::Vector2 CalculateInput(engine::Vector2 before) = 0;

  // The position that the owner wants to reach.
  virtual engine::Vector2 Goal() const { return TargetPosition(); }

  Character& Owner() const { return *owner; }
  Character* Target() const;
  engine::Vector2 OwnPosition() const;
  engine::Vector2 TargetPosition() const;

 private:
  engine::Ref<Character> owner;
  engine::Ref<TargetSeekerBase> targetSeeker;
  engine::Vector2 input;
};

// Walks towards a target that is at about the same height. If the target is higher or lower,
// patrols: walks to and fro. Jumps over obstacles and at enemies. Jumps across a pit only if the
// target is higher up. A companion waits below its master if the master is higher up.
class GroundMobInput : public MobInput {
 public:
  static void Describe(engine::Description<GroundMobInput>& d);

 protected:
  engine::Vector2 CalculateInput(engine::Vector2 before) override;
  engine::Vector2 Goal() const override;

 private:
  bool InWater() const;
  float FacingToTarget() const;
  bool WantsToJump() const;
  bool WantsToSwimUp() const;
  bool SeesEnemyToJumpAt() const;
  bool SeesPitToCross() const;

  engine::Ref<Waterable> waterable;
  float flipHeightThreshold = 30;
  // These shapes find obstacles to jump over, enemies to jump at and pits to jump across. If a
  // shape is null, the monster doesn't jump for that reason.
  engine::Ref<OverlapTrigger> jumpTriggerObstacle;
  engine::Ref<OverlapTrigger> jumpTriggerPlayer;
  engine::Ref<OverlapTrigger> jumpTriggerPit;
  float flipTimer = 0;
};

// Flies straight to its target if there is room for its whole body. Otherwise it tries eight
// directions, and changes the direction from time to time. If `height` is set, the monster stays
// above the target, and can dive at it from there.
class FlyMobInput : public MobInput {
 public:
  static void Describe(engine::Description<FlyMobInput>& d);

 protected:
  void Start() override;
  engine::Vector2 CalculateInput(engine::Vector2 before) override;
  engine::Vector2 Goal() const override;

 private:
  bool CanFlyForward() const;
  // Whether nothing is in the way. Obstacles beyond the target don't count.
  bool IsClear(engine::Vector2 start, engine::Vector2 way) const;
  engine::Vector2 FlyingDestination();
  // Whether there is room for the whole body to move this distance.
  bool IsFree(engine::Vector2 direction, float distance) const;
  engine::Vector2 InWorld(engine::Vector2 colliderPoint) const;

  engine::Ref<engine::CapsuleCollider> collider;
  float checkCoef = 100;
  float height = 0;  // distance to keep above the target
  float checkDistTimer = 1;
  std::array<engine::Vector2, 4> colliderPoints;
  engine::Vector2 lastDestination;
};

}  // namespace game
