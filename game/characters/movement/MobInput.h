// How monsters and pets find their way to whom their target seeker has chosen.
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

// Thinks once in every physics step, and stands still while there is no target, it is near enough,
// or the owner is dead.
class MobInput : public MoveInput {
 public:
  engine::Vector2 GetInput() override { return input; }

  static void Describe(engine::Description<MobInput>& d);

 protected:
  void FixedStep() override;
  // Towards the target. Starts from the answer of the step before.
  virtual engine::Vector2 CalculateInput(engine::Vector2 before) = 0;

  // Where it wants to be.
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

// Walks towards a target on its own level. Below or above one it patrols, turning again and again.
// Jumps over obstacles, at enemies, and over pits on the way up. Whoever follows a friend waits
// below him.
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
  // Each may be missing, and then never asks for a jump.
  engine::Ref<OverlapTrigger> jumpTriggerObstacle;
  engine::Ref<OverlapTrigger> jumpTriggerPlayer;
  engine::Ref<OverlapTrigger> jumpTriggerPit;
  float flipTimer = 0;
};

// Flies straight at its target when the way is free for its whole body; else it tries the eight
// directions, now and then another one. May keep above its target, to swoop.
class FlyMobInput : public MobInput {
 public:
  static void Describe(engine::Description<FlyMobInput>& d);

 protected:
  void Start() override;
  engine::Vector2 CalculateInput(engine::Vector2 before) override;
  engine::Vector2 Goal() const override;

 private:
  bool CanFlyForward() const;
  // Whether nothing is in the way. What lies beyond the target isn't.
  bool IsClear(engine::Vector2 start, engine::Vector2 way) const;
  engine::Vector2 FlyingDestination();
  // Whether the whole body can go that way so far.
  bool IsFree(engine::Vector2 direction, float distance) const;
  engine::Vector2 InWorld(engine::Vector2 colliderPoint) const;

  engine::Ref<engine::CapsuleCollider> collider;
  float checkCoef = 100;
  float height = 0;  // above the target
  float checkDistTimer = 1;
  std::array<engine::Vector2, 4> colliderPoints;
  engine::Vector2 lastDestination;
};

}  // namespace game
