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

// Who asks for something at the moment. Each stands there once, and no longer than it exists.
class RequestSet {
 public:
  void Add(const engine::Tracked& caller);
  void Remove(const engine::Tracked& caller);
  bool Any() const;

 private:
  std::vector<engine::Identity> callers;
};

// Moves a character: in every physics step it turns what the input wants into a velocity, a facing
// and the body's material, slippery on the move and sticky at rest. Skills, effects and things of
// the world can block that, or take the velocity over; whoever does says later that it is over.
class Walk : public engine::Component {
 public:
  // The vertical speed of every jump and every stroke upwards.
  static constexpr float JumpForce = 240;

  Walk();
  ~Walk() override;

  // By the owner, when it wakes. What content hasn't named is found on its object.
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

  // While anybody blocks it, the character stands. While anybody overrides it, the velocity is
  // only set by SetVelocityManually.
  void BlockMovement(const engine::Tracked& blocker) { movementBlockers.Add(blocker); }
  void UnblockMovement(const engine::Tracked& blocker) { movementBlockers.Remove(blocker); }
  void SetOverrideMovement(const engine::Tracked& caller) { movementOverriders.Add(caller); }
  void ResetOverrideMovement(const engine::Tracked& caller) { movementOverriders.Remove(caller); }
  void SetBlockFlip(const engine::Tracked& blocker) { flipBlockers.Add(blocker); }
  void ResetBlockFlip(const engine::Tracked& blocker) { flipBlockers.Remove(blocker); }
  // A row of blows is one cast for DontFlipOnCast: it goes on to the same side, also after a dash.
  void BeginRow(const engine::Tracked& caller);
  void EndRow(const engine::Tracked& caller) { rows.Remove(caller); }

  void SetVelocityManually(engine::Vector2 velocity);
  // Whatever anybody says.
  void SetVelocity(engine::Vector2 velocity);
  void SetMoveInput(engine::Ref<MoveInput> input) { moveInput = input; }
  // Slippery or sticky; each step decides anew unless somebody overrides the movement.
  void SetMaterial(engine::Ref<engine::PhysicsMaterial> material);
  // What air or water does to the body, after somebody has changed it.
  void ResetDrag();

  void Flip();
  void LookRight();
  void LookLeft();
  // Turns to where it wants to go, if it may.
  void TryFlip(engine::Vector2 desiredVelocity);
  // The same before the next physics step, for what is about to go that way.
  void TurnToInput();
  // Whatever DontFlipOnCast says: for who breaks off his cast.
  void TurnToDodge();
  virtual void Jump();
  void RequestJump() { Jump(); }
  void AddSwimVelocity();
  void ShowFloatingImmune();

  // Whether it keeps its facing while it casts.
  virtual bool DontFlipOnCast() const { return dontFlipOnCast; }
  virtual void SetDontFlipOnCast(bool dontFlip) { dontFlipOnCast = dontFlip; }

  engine::Body& Body() const { return *body; }
  game::Gravitable& Gravitable() const { return *gravitable; }
  game::Character& Character() const { return *character; }

  // A monster that sees a chance to strike stands.
  bool Stopped = false;
  // A player who is held by a cast turns after it, also when he has let go by then.
  bool TurnsAfterCasts = false;

  static void Describe(engine::Description<Walk>& d);

 protected:
  void FixedStep() override;
  virtual engine::Vector2 CalculateDesiredVelocity() = 0;

  // Whether this step's wish will become the body's velocity.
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
  bool inWater = false;
  bool dontFlipOnCast = false;
  float laterTurn = 0;  // to the left or right; 0 for none
  double laterTurnAskedAt = 0;
};

// Flies, straight to where the input points.
class FlyWalk : public Walk {
 public:
  bool CanJump() const override { return false; }

  static void Describe(engine::Description<FlyWalk>& d);

 protected:
  engine::Vector2 CalculateDesiredVelocity() override;
};

}  // namespace game
