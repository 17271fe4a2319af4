#pragma once

#include "game/characters/movement/Walk.h"

namespace game {

class AutomaticGroundChecker;

class IGroundWalker {
 public:
  virtual ~IGroundWalker() = default;
  virtual bool Grounded() const = 0;
};

// Moves a character that walks, jumps and swims. All jumps are equally high, no matter how long the
// player holds the button. While the button is held, the character jumps again on each landing.
//
// Within a moment after walking off an edge, the character can still jump once (coyote time).
class GroundWalk : public Walk, public IGroundWalker {
 public:
  void Initialize() override;
  bool CanJump() const override { return Grounded() && !rising && CanMove(); }
  void Jump() override;
  bool Grounded() const override;
  bool Rising() const { return rising; }  // true on the way up in a jump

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
  float jumpHoldCounter = 0;  // seconds since the last swimming stroke upwards
  float coyoteCounter = 0;    // seconds during which a jump is still possible
  bool rising = false;
};

}  // namespace game
