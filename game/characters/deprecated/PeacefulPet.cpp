/*
 * Steers a body towards a point beside its owner in each physics step. FixedStep asks
 * WantedVelocity for the velocity, sets it on the body, reports the horizontal speed and then
 * turns the object if needed. Without an owner the velocity is zero.
 */
#include "game/characters/deprecated/PeacefulPet.h"

#include <cmath>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/characters/actors/Player.h"

namespace game {

ENGINE_CLASS(PeacefulPet);

void PeacefulPet::Describe(engine::Description<PeacefulPet>& d) {
  d.Field("movementSpeed", &PeacefulPet::movementSpeed)
      .Field("stopRadius", &PeacefulPet::stopRadius)
      .Field("targetOffset", &PeacefulPet::targetOffset)
      .Needed("body", &PeacefulPet::body)
      .Field("horizontalVelocityEvent", &PeacefulPet::horizontalVelocityEvent)
      .Method("Initialize", &PeacefulPet::Initialize);
}

void PeacefulPet::Initialize(Player& newOwner) { owner = &newOwner; }

engine::Vector2 PeacefulPet::WantedVelocity() const {
  if (!owner) return {};
  engine::Vector2 way = owner->Object().Position() + targetOffset - Object().Position();
  // With the defaults, a way of {30, 40} has length 50, so the velocity is {90, 120}.
  return way.Length() > stopRadius ? way.Normalized() * movementSpeed : engine::Vector2{};
}

void PeacefulPet::FixedStep() {
  engine::Vector2 velocity = WantedVelocity();
  body->SetVelocity(velocity);
  horizontalVelocityEvent(std::abs(velocity.x));
  // Purely vertical flight or standing still keeps the current facing.
  if (velocity.x == 0 || (velocity.x > 0) == facingRight) return;
  facingRight = !facingRight;
  Object().SetLocalScale({-Object().LocalScale().x, Object().LocalScale().y});
}

}  // namespace game
