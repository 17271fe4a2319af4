#pragma once

#include "game/characters/movement/Walk.h"

namespace game {

class AutomaticGroundChecker;

class IGroundWalker {
 public:
  virtual ~IGroundWalker() = default;
  virtual bool Grounded() const = 0;
};

// Walks, jumps and swims. A jump is always as high, however short the press; who holds on jumps
// again on landing. It is possible until a moment after the feet have left the ground, and once for
// each landing.
class GroundWalk : public Walk, public IGroundWalker {
 public:
  void Initialize() override;
  bool CanJump() const override { return Grounded() && !rising && CanMove(); }
  void Jump() override;
  bool Grounded() const override;
  bool Rising() const { return rising; }  // from a jump

  static void Describe(engine::Description<GroundWalk>& d);

 protected:
  engine::Vector2 CalculateDesiredVelocity() override;
  void OnEnable() override;
  void OnDisable() override;
  void Update() override;

 private:
  static constexpr float coyoteTime = 0.2f;

  float GetJumpCooldownInWater() const;
  void LeaveGround();
  void ShowGrounded(bool grounded);

  engine::Ref<AutomaticGroundChecker> groundChecker;
  float jumpHoldCounter = 0;  // seconds since the last stroke upwards
  float coyoteCounter = 0;    // seconds in which a jump is still possible
  bool rising = false;
};

}  // namespace game
