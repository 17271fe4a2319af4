/*
 * Turns input into a velocity for walking, jumping and swimming. Update keeps the time left for a
 * jump, and CalculateDesiredVelocity spends it when the input points up. The ground checker
 * supplies the ground state and reports changes to the animator.
 */
#include "game/characters/movement/GroundWalk.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "engine/time/Clock.h"
#include "game/characters/movement/GroundChecker.h"
#include "game/characters/movement/MoveInput.h"

namespace game {

ENGINE_CLASS(GroundWalk);

void GroundWalk::Describe(engine::Description<GroundWalk>& d) {
  d.Base<Walk>().Field("groundChecker", &GroundWalk::groundChecker);
}

void GroundWalk::Initialize() {
  Walk::Initialize();
  if (!groundChecker) groundChecker = Object().Get<AutomaticGroundChecker>();
}

bool GroundWalk::Grounded() const { return groundChecker->Value(); }

void GroundWalk::OnEnable() {
  groundChecker->Changed.Add(this, &GroundWalk::ShowGrounded);
  // The event reports only changes, so the animator needs the current state once at the start.
  ShowGrounded(Grounded());
}

void GroundWalk::OnDisable() {
  if (groundChecker) groundChecker->Changed.Remove(this, &GroundWalk::ShowGrounded);
}

void GroundWalk::ShowGrounded(bool grounded) {
  if (Animator()) Animator()->SetBool("Ground", grounded);
}

void GroundWalk::Jump() {
  if (!CanJump()) return;
  LeaveGround();
  AddSwimVelocity();
}

void GroundWalk::LeaveGround() {
  // Ends the coyote time at once, so that one departure can't give two jumps.
  coyoteCounter = 0;
  rising = true;
}

void GroundWalk::Update() {
  if (GetVelocityY() <= 0) rising = false;
  // Right after a jump, the ground is still close enough to be detected. Don't refill the counter
  // in this case, or the character could jump again in the air.
  if (Grounded() && !rising) {
    coyoteCounter = coyoteTime;
  } else {
    coyoteCounter -= Time().Delta();
  }
}

engine::Vector2 GroundWalk::CalculateDesiredVelocity() {
  float velocityY = GetVelocityY();
  if (!Input()) return {0, velocityY};
  engine::Vector2 input = Input()->GetInput();
  if (InWater() && input.y > 0) {
    // The counter grows only while up is held in water. Holding it therefore gives a series of
    // strokes, separated by the cooldown.
    if (jumpHoldCounter > GetJumpCooldownInWater()) {
      velocityY = JumpForce;
      jumpHoldCounter = 0;
    }
    jumpHoldCounter += engine::Clock::StepDelta();
  } else if (coyoteCounter > 0 && input.y > 0 && WritesVelocity()) {
    LeaveGround();
    velocityY = JumpForce;
  }
  return {input.x * Speed(), velocityY};
}

float GroundWalk::GetJumpCooldownInWater() const {
  constexpr float longest = 0.15f;
  // Faster swimmers may stroke more often: a speed of 100 gives 0.12 seconds. At 80 or less, the
  // limit of 0.15 applies.
  return std::clamp(12 / Speed(), 0.0f, longest);
}

}  // namespace game
