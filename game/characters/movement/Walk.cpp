/*
 * Each physics step asks the subclass for a desired velocity, then decides from the request sets
 * and the character's state whether the body gets it, an idle velocity or no new velocity at all.
 * Initialize has to run first, because the step uses the character and the body without checking
 * them. Changes of water arrive as an event and alter the speed factor and the drag. The facing is
 * kept twice, as a flag and as the sign of the object's x scale, so both have to change together
 * in Flip.
 */
#include "game/characters/movement/Walk.h"

#include <algorithm>
#include <cmath>

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/Log.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/time/Clock.h"
#include "game/characters/CharacterFiles.h"
#include "game/characters/actors/Character.h"
#include "game/characters/movement/Gravitable.h"
#include "game/characters/movement/MoveInput.h"
#include "game/characters/movement/Water.h"
#include "game/effects/status/Effectable.h"
#include "game/presentation/texts/FloatingText.h"

namespace game {

ENGINE_CLASS(Walk);
ENGINE_CLASS(FlyWalk);

namespace {

constexpr float speedInWater = 0.6f;
constexpr float dragInWater = 12;
constexpr float dragOnLand = 1;
constexpr engine::Color immuneColor{0.6f, 0, 0.6f, 1};

}  // namespace

void RequestSet::Add(const engine::Tracked& caller) {
  engine::Identity added(&caller);
  // Removing an earlier entry of the same caller keeps it in the list once, so a single Remove
  // ends its request. Entries of destroyed callers are dropped here too, which keeps the list
  // short.
  std::erase_if(callers, [&](const auto& each) { return each == added || !each.IsLive(); });
  callers.push_back(added);
}

void RequestSet::Remove(const engine::Tracked& caller) {
  std::erase(callers, engine::Identity(&caller));
}

bool RequestSet::Any() const {
  return std::ranges::any_of(callers, [](const auto& each) { return each.IsLive(); });
}

Walk::Walk() = default;
Walk::~Walk() = default;

void Walk::Describe(engine::Description<Walk>& d) {
  d.Field("character", &Walk::character)
      .Field("body", &Walk::body)
      .Field("moveInput", &Walk::moveInput)
      .Field("animator", &Walk::animator)
      .Field("waterable", &Walk::waterable)
      .Field("sendVelocityY", &Walk::sendVelocityY)
      .Method("Jump", &Walk::Jump)
      .Method("LookRight", &Walk::LookRight)
      .Method("LookLeft", &Walk::LookLeft);
}

void Walk::Initialize() {
  if (!character) character = Object().Get<game::Character>();
  if (!body) body = Object().Get<engine::Body>();
  if (!waterable) waterable = Object().Get<Waterable>();
  // Needs the body, so it comes after the lookups.
  gravitable = std::make_unique<game::Gravitable>(*body);
  if (waterable) waterable->Changed.Add(this, &Walk::UpdateInWater);
}

float Walk::Speed() const {
  // The factors multiply: a stat of 100 in water with a slowdown of 25 gives 100 * 0.6 * 0.75 =
  // 45.
  return character->Stats().movementSpeed.Value() * waterSpeedCoef * (1 - slowdown / 100);
}
engine::Vector2 Walk::Velocity() const { return body->Velocity(); }
bool Walk::IsMovingX() const { return std::abs(Velocity().x) > 1; }
bool Walk::Casting() const { return character->Casting(); }

bool Walk::CanMove() const {
  return !character->Dead() && !character->Effectable().Immobilized() && !Stopped &&
         !movementBlockers.Any();
}

bool Walk::CanFlip() const {
  if (character->Dead() || character->Effectable().Immobilized() || flipBlockers.Any()) {
    return false;
  }
  return !DontFlipOnCast() || !Casting();
}

// Has to agree with the conditions under which FixedStep sets the desired velocity.
bool Walk::WritesVelocity() const { return !movementOverriders.Any() && CanMove(); }

void Walk::UpdateInWater(bool nowInWater) {
  inWater = nowInWater;
  waterSpeedCoef = inWater ? speedInWater : 1;
  ResetDrag();
}

void Walk::ResetDrag() { body->SetDrag(inWater ? dragInWater : dragOnLand); }

void Walk::FixedStep() {
  ShowMovement();
  engine::Vector2 desired = CalculateDesiredVelocity();
  bool canMove = CanMove();
  bool overridden = movementOverriders.Any();
  if (!overridden) {
    // Only x counts, so a character that jumps straight up has the sticky material. During an
    // override the material is left alone, like the velocity.
    SetMaterial(desired.x != 0 && canMove ? CharacterFiles::Instance()->Zero
                                          : CharacterFiles::Instance()->Sticky);
  }
  // Runs during an override as well, since only CanFlip decides about turning.
  TryFlip(desired);
  if (!overridden) body->SetVelocity(canMove ? desired : IdleVelocity());
}

void Walk::ShowMovement() {
  if (!animator) return;
  animator->SetBool("IsWalking", IsMovingX());
  if (sendVelocityY) animator->SetFloat("VelocityY", GetVelocityY());
}

// The velocity of a character that can't move at the moment, for example because it is stunned. It
// can still fall. Only a living character without gravity, such as a flying monster, stays in the
// air.
engine::Vector2 Walk::IdleVelocity() const {
  if (!character->Dead() && body->GravityScale() <= 0) return {};
  return {0, GetVelocityY()};
}

void Walk::SetMaterial(engine::Ref<engine::PhysicsMaterial> material) {
  if (body->Material() != material) body->SetMaterial(material);
}

void Walk::SetVelocityManually(engine::Vector2 velocity) {
  // A block wins over an override: the call is then ignored without a warning.
  if (movementBlockers.Any()) return;
  if (movementOverriders.Any()) {
    body->SetVelocity(velocity);
  } else {
    engine::LogWarning("You cannot set velocity without overriding movement");
  }
}

void Walk::SetVelocity(engine::Vector2 velocity) { body->SetVelocity(velocity); }

void Walk::Flip() {
  engine::SceneObject& object = character->Object();
  object.SetLocalScale({-object.LocalScale().x, object.LocalScale().y});
  facingRight = !facingRight;
}

void Walk::LookRight() {
  if (!facingRight) Flip();
}

void Walk::LookLeft() {
  if (facingRight) Flip();
}

void Walk::BeginRow(const engine::Tracked& caller) {
  // The first caller fixes the direction. Callers that join a running row don't change it.
  if (!rows.Any()) rowDirection = facingRight ? 1.0f : -1.0f;
  rows.Add(caller);
}

void Walk::TryFlip(engine::Vector2 desiredVelocity) {
  constexpr double rememberedFor = 1;  // seconds of real time
  float x = DontFlipOnCast() && rows.Any() ? rowDirection : desiredVelocity.x;
  if (x == 0 && laterTurn == 0) return;
  // x can be 0 here while an earlier turn is still waiting. RememberTurn then keeps that turn or
  // drops it.
  if (!CanFlip()) return RememberTurn(x);
  // The remembered turn is cleared whether it is used or not. Current input wins over it, and it
  // expires after a second. For example, facing right, the player asks for left at 10.0 during a
  // cast: if turning is possible again at 10.6 without input, x becomes negative and the character
  // turns left; at 11.2 it would keep facing right.
  const float later = std::exchange(laterTurn, 0.0f);
  if (x == 0 && Time().RealTime() < laterTurnAskedAt + rememberedFor) x = later;
  if (x != 0) x > 0 ? LookRight() : LookLeft();
}

void Walk::RememberTurn(float directionX) {
  // Death and immobilization don't count as being held by a cast, so they discard a waiting turn.
  const bool isHeldByCast = Casting() && !DontFlipOnCast() && !character->Dead() &&
                            !character->Effectable().Immobilized();
  if (!TurnsAfterCasts || !isHeldByCast) {
    laterTurn = 0;
  } else if (directionX != 0) {
    // Input towards the current facing cancels a waiting turn: facing right, left and then right
    // leaves 0. Each further request renews the time, so the second counts from the last one.
    laterTurn = (directionX > 0) == facingRight ? 0 : directionX;
    laterTurnAskedAt = Time().RealTime();
  }
}

void Walk::TurnToInput() {
  if (Input()) TryFlip({Input()->DirectionX(), 0});
}

void Walk::TurnToDodge() {
  // With the flag off, TryFlip also ignores the direction of a row, so the dodge follows the
  // input. Flip blockers still apply.
  const bool keepsFacing = std::exchange(dontFlipOnCast, false);
  TurnToInput();
  dontFlipOnCast = keepsFacing;
}

void Walk::Jump() {
  if (CanJump()) AddSwimVelocity();
}

// Replaces the vertical speed instead of adding to it, so repeated strokes don't build up speed.
void Walk::AddSwimVelocity() { body->SetVelocity({Velocity().x, JumpForce}); }

void Walk::ShowFloatingImmune() {
  PopupTextPooler::SpawnFloatingSpriteText("Immune", immuneColor, character->Object().Position());
}

void FlyWalk::Describe(engine::Description<FlyWalk>& d) { d.Base<Walk>(); }

engine::Vector2 FlyWalk::CalculateDesiredVelocity() {
  return Input() ? Input()->GetInput() * Speed() : engine::Vector2{};
}

}  // namespace game
