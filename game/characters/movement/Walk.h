#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Animator;
class Body;
class PhysicsMaterial;
}  // namespace engine

namespace game {

class Character;
class Gravitable;
class MoveInput;
class Waterable;

// The objects that currently request something, such as blocked movement. An object that requests
// it twice counts once. A destroyed object no longer counts.
class RequestSet {
 public:
  void Add(const engine::Tracked& caller);
  void Remove(const engine::Tracked& caller);
  bool Any() const;

 private:
  std::vector<engine::Identity> callers;
};

// Moves a character. Every physics step turns the input into a velocity, a facing direction and the
// friction of the body, which is slippery while moving and sticky while standing. Skills, effects
// and other objects can block the movement or override the velocity. Each of them also has to
// remove its own block or override.
class Walk : public engine::Component {
 public:
  // The vertical speed at the beginning of each jump and each swimming stroke upwards.
  static constexpr float JumpForce = 240;

  Walk();
  ~Walk() override;

  // Called by the owner's Awake. Components that the JSON doesn't name are looked up on the same
  // object.
  virtual void Initialize();

  float Speed() const;
  engine::Vector2 Velocity() const;
  bool IsMovingX() const;
  float GetVelocityY() const { return Velocity().y; }
  bool Casting() const;
  bool FacingRight() const { return facingRight; }
  bool InWater() const { return inWater; }
  virtual bool CanJump() const = 0;
  virtual bool CanMove() const;
  virtual bool CanFlip() const;

  // While anything blocks the movement, the character stands still. While anything overrides the
  // movement, the input doesn't change the velocity, but SetVelocityManually does.
  void BlockMovement(const engine::Tracked& blocker) { movementBlockers.Add(blocker); }
  void UnblockMovement(const engine::Tracked& blocker) { movementBlockers.Remove(blocker); }
  void SetOverrideMovement(const engine::Tracked& caller) { movementOverriders.Add(caller); }
  void ResetOverrideMovement(const engine::Tracked& caller) { movementOverriders.Remove(caller); }
  void SetBlockFlip(const engine::Tracked& blocker) { flipBlockers.Add(blocker); }
  void ResetBlockFlip(const engine::Tracked& blocker) { flipBlockers.Remove(blocker); }
  // Between BeginRow and EndRow, the character keeps facing the same way, also between two attacks
  // and after a dash. Used while the player holds the button for basic attacks. These functions
  // have no effect if DontFlipOnCast() is false.
  void BeginRow(const engine::Tracked& caller);
  void EndRow(const engine::Tracked& caller) { rows.Remove(caller); }

  void SetVelocityManually(engine::Vector2 velocity);
  // Sets the velocity even while something blocks or overrides the movement.
  void SetVelocity(engine::Vector2 velocity);
  void SetMoveInput(engine::Ref<MoveInput> input) { moveInput = input; }
  // Sets the friction of the body. Unless something overrides the movement, the next physics step
  // replaces this material by the usual one.
  void SetMaterial(engine::Ref<engine::PhysicsMaterial> material);
  // Gives the body its usual drag for air or water. Call this after something else has changed the
  // drag.
  void ResetDrag();
  // Slows the character down by this many percent, in place of an earlier slowdown. The stat
  // MovementSpeed doesn't change, because the player can read it in the bag.
  void SetSlowdown(float percent) { slowdown = percent; }

  void Flip();
  void LookRight();
  void LookLeft();
  // Turns the character in the direction of this velocity, if the character may turn now.
  void TryFlip(engine::Vector2 desiredVelocity);
  // Turns to the direction of the input now, without waiting for the next physics step. Call this
  // before a cast that has to go in that direction.
  void TurnToInput();
  // Does the same as TurnToInput, but ignores DontFlipOnCast. For a dodge, which interrupts the
  // current cast.
  void TurnToDodge();
  virtual void Jump();
  void RequestJump() { Jump(); }
  void AddSwimVelocity();
  void ShowFloatingImmune();

  // Whether the character can't turn around while it casts.
  virtual bool DontFlipOnCast() const { return dontFlipOnCast; }
  virtual void SetDontFlipOnCast(bool dontFlip) { dontFlipOnCast = dontFlip; }

  engine::Body& Body() const { return *body; }
  game::Gravitable& Gravitable() const { return *gravitable; }
  game::Character& Character() const { return *character; }

  // Set by the AI: a monster stands still while it has a chance to attack.
  bool Stopped = false;
  // Set for the hero. If a cast prevents a turn that the player wants, the hero turns right after
  // the cast, even if the player has released the control by then.
  bool TurnsAfterCasts = false;

  static void Describe(engine::Description<Walk>& d);

 protected:
  void FixedStep() override;
  virtual engine::Vector2 CalculateDesiredVelocity() = 0;

  // Whether this physics step will set the body's velocity to the desired one.
  bool WritesVelocity() const;
  MoveInput* Input() const { return moveInput.Get(); }
  engine::Animator* Animator() const { return animator.Get(); }

 private:
  void UpdateInWater(bool nowInWater);
  void ShowMovement();
  engine::Vector2 IdleVelocity() const;
  void RememberTurn(float directionX);

  engine::Ref<game::Character> character;
  engine::Ref<engine::Body> body;
  engine::Ref<MoveInput> moveInput;
  engine::Ref<engine::Animator> animator;
  engine::Ref<Waterable> waterable;
  bool sendVelocityY = false;

  RequestSet movementBlockers;
  RequestSet movementOverriders;
  RequestSet flipBlockers;
  RequestSet rows;
  float rowDirection = 0;
  std::unique_ptr<game::Gravitable> gravitable;
  bool facingRight = true;
  float waterSpeedCoef = 1;
  float slowdown = 0;  // in percent
  bool inWater = false;
  bool dontFlipOnCast = false;
  float laterTurn = 0;  // the direction of a turn after the cast; 0 for none
  double laterTurnAskedAt = 0;
};

// Moves a flying character straight in the direction of the input.
class FlyWalk : public Walk {
 public:
  bool CanJump() const override { return false; }

  static void Describe(engine::Description<FlyWalk>& d);

 protected:
  engine::Vector2 CalculateDesiredVelocity() override;
};

}  // namespace game
