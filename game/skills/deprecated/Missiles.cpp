/*
 * Runs two flying objects that end at the first enabled contact or when lifeTime has passed. The
 * missile turns to face its velocity in each physics step, and at its end creates an explosion,
 * calls a shake and destroys its object. The mine is only switched off, and Spawn switches it on
 * again for a throw.
 */
#include "game/skills/deprecated/Missiles.h"

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/characters/damage/Flight.h"
#include "game/core/GlobalEvents.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(ControlMissile);
ENGINE_CLASS(LandmineInFlight);

void ControlMissile::Describe(engine::Description<ControlMissile>& d) {
  d.Field("lifeTime", &ControlMissile::lifeTime)
      .Needed("explosion", &ControlMissile::explosion)
      .Needed("body", &ControlMissile::body);
}

void ControlMissile::Start() {
  WaitFor(*this, lifeTime, [this] { Explode(); });
}

void ControlMissile::FixedStep() { body->RotateTo(AngleOf(body->Velocity())); }

void ControlMissile::OnContactBegin(const engine::Contact& contact) {
  if (contact.enabled) Explode();
}

void ControlMissile::Explode() {
  constexpr float shakePower = 3;
  // The timer and a contact both lead here, so a call that comes after Destroy must not create a
  // second explosion.
  if (Object().IsBeingDestroyed()) return;
  explosion->CreateAt(Object().Position());
  GlobalEvents::CallShake(shakePower, Object().Position());
  Object().Destroy();
}

void LandmineInFlight::Describe(engine::Description<LandmineInFlight>& d) {
  d.Needed("body", &LandmineInFlight::body).Field("lifeTime", &LandmineInFlight::lifeTime);
}

void LandmineInFlight::Spawn(engine::Vector2 position, engine::Vector2 velocity) {
  // Move the mine before it becomes active, or it would appear for a moment at its old place.
  Object().SetPosition(position);
  Object().SetActive(true);
  body->SetVelocity(velocity);
  DisableAfter(*this, lifeTime);
}

void LandmineInFlight::OnContactBegin(const engine::Contact& contact) {
  if (contact.enabled) Object().SetActive(false);
}

}  // namespace game
