/*
 * Lets passing bodies push a chain link, and breaks the link after enough hits. Awake fetches the
 * collider and the body, which the other methods use without a null check. TakeDamage counts
 * Health down and calls Break at 0.
 */
#include "game/world/hazards/ChainPart.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joints.h"
#include "game/characters/movement/PhysicalLayers.h"

namespace game {

ENGINE_CLASS(ChainPart);

void ChainPart::Describe(engine::Description<ChainPart>& d) {
  d.Field("Health", &ChainPart::Health)
      .Field("HingeJointsToDestroy", &ChainPart::HingeJointsToDestroy)
      .Field("DistanceJointToDestroy", &ChainPart::DistanceJointToDestroy);
}

void ChainPart::Awake() {
  Collider = &RequireComponent<engine::Collider>(*this);
  Rigidbody = &RequireComponent<engine::Body>(*this);
}

void ChainPart::OnTriggerEnter(engine::Collider& other) {
  constexpr float strongest = 200;
  if (!other.Body()) return;
  engine::Vector2 push = other.Body()->Velocity();
  // Each axis is limited on its own, so a body moving at (500, -50) adds (200, -50) to the link.
  push = {std::clamp(push.x, -strongest, strongest), std::clamp(push.y, -strongest, strongest)};
  Rigidbody->SetVelocity(Rigidbody->Velocity() + push);
}

void ChainPart::TakeDamage(float /*damage*/, bool /*critical*/) {
  // Keeps Break from running twice: with Health at 5, the fifth hit breaks the link and later hits
  // end here.
  if (Health <= 0) return;
  --Health;
  if (Health <= 0) Break();
}

void ChainPart::Break() {
  Object().SetLayer(static_cast<int>(PhysicalLayer::Corpse));
  Collider->SetTrigger(false);
  for (const auto& joint : HingeJointsToDestroy) {
    if (joint) joint->Destroy();
  }
  if (DistanceJointToDestroy) DistanceJointToDestroy->Destroy();
}

}  // namespace game
