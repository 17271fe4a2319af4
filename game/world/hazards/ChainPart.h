#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
class DistanceJoint;
class HingeJoint;
}  // namespace engine

namespace game {

// A link of a hanging chain. Bodies that pass through push the link along. After some hits the link
// breaks, and the chain below it falls.
class ChainPart : public engine::Component {
 public:
  // Counts as one hit, no matter how high the damage is.
  void TakeDamage(float damage, bool critical);

  static void Describe(engine::Description<ChainPart>& d);

 protected:
  void Awake() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  void Break();

  float Health = 5;  // number of hits until the link breaks
  engine::Ref<engine::Collider> Collider;
  engine::Ref<engine::Body> Rigidbody;
  std::vector<engine::Ref<engine::HingeJoint>> HingeJointsToDestroy;
  engine::Ref<engine::DistanceJoint> DistanceJointToDestroy;
};

}  // namespace game
