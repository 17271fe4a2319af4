/*
 * Tells real jumps and landings from small bumps by the vertical speed. FixedStep records the
 * fastest fall while in the air, and OnGroundChanged judges it on contact, then starts over.
 */
#include "game/characters/movement/JumpEvents.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "game/characters/movement/GroundChecker.h"

namespace game {

ENGINE_CLASS(JumpEvents);

void JumpEvents::Awake() {
  body = &RequireComponent<engine::Body>(*this);
  groundChecker = &RequireComponent<AutomaticGroundChecker>(*this);
  groundChecker->Changed.Add(this, &JumpEvents::OnGroundChanged);
}

void JumpEvents::FixedStep() {
  if (inAir) fallSpeed = std::max(fallSpeed, -body->Velocity().y);
}

void JumpEvents::OnGroundChanged(bool grounded) {
  constexpr float leastSpeed = 100;  // world units per second, up or down
  if (grounded) {
    // An object that is created in the air has not left the ground yet, so its first contact
    // raises no event.
    if (inAir && fallSpeed > leastSpeed) landed();
  } else if (body->Velocity().y > leastSpeed) {
    jumped();
  }
  inAir = !grounded;
  fallSpeed = 0;
}

void JumpEvents::Describe(engine::Description<JumpEvents>& d) {
  d.Field("jumped", &JumpEvents::jumped).Field("landed", &JumpEvents::landed);
}

}  // namespace game
