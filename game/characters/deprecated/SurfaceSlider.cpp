/*
 * Removes from a direction the part that points into or out of a surface. Both components remember
 * a contact normal and share Along for the projection, but only SurfaceSlider forgets its normal
 * when the contact ends.
 */
#include "game/characters/deprecated/SurfaceSlider.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(SurfaceSlider);
ENGINE_CLASS(NewMovement);

namespace {

// Expects a normal of length 1 or zero. Normal {0, 1} turns {1, -1} into {1, 0}, and a zero normal
// changes nothing.
engine::Vector2 Along(engine::Vector2 normal, engine::Vector2 direction) {
  return direction - normal * Dot(direction, normal);
}

}  // namespace

engine::Vector2 SurfaceSlider::Project(engine::Vector2 direction) const {
  return Along(normal, direction);
}

void SurfaceSlider::OnContactBegin(const engine::Contact& contact) {
  normal = contact.normal;
  surface = &contact.other;
}

void SurfaceSlider::OnContactEnd(const engine::Contact& contact) {
  // The end of an older contact must not clear the normal of a newer one.
  if (surface == &contact.other) normal = {};
}

void NewMovement::Describe(engine::Description<NewMovement>& d) {
  d.Needed("body", &NewMovement::body).Field("speed", &NewMovement::speed);
}

void NewMovement::Move(engine::Vector2 direction) {
  engine::Vector2 way = Along(normal, direction.Normalized());
  body->MoveTo(Object().Position() + way * speed * engine::Clock::StepDelta());
}

void NewMovement::OnContactBegin(const engine::Contact& contact) { normal = contact.normal; }

}  // namespace game
