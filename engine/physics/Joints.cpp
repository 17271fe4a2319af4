/*
 * Ties a body to another one, or to the world, through the physics library. Each step tries until
 * the bodies run, then the subclass's Make builds the joint. If the library destroys it along with
 * a body, SayGoodbye clears the pointer, and a later step builds it anew.
 */
#include "engine/physics/Joints.h"

#include <box2d/b2_distance_joint.h>
#include <box2d/b2_revolute_joint.h>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Simulation.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(HingeJoint);
ENGINE_CLASS(DistanceJoint);

Joint::~Joint() = default;

void Joint::Describe(Description<Joint>& description) {
  description.Field("connected", &Joint::connected).Field("anchor", &Joint::anchor);
}

void HingeJoint::Describe(Description<HingeJoint>& description) { description.Base<Joint>(); }
void DistanceJoint::Describe(Description<DistanceJoint>& description) {
  description.Base<Joint>().Field("connectedAnchor", &DistanceJoint::connectedAnchor);
}

// Creates the joint only in the first physics step: the other body may be enabled later than this
// component.
void Joint::FixedStep() {
  if (joint) return;
  // Make converts world anchors into points on the bodies, so bodies whose objects have moved must
  // catch up first.
  World().Get<Physics>().FollowObjects();
  auto* own = Object().GetInParents<Body>();
  // While a reference is set but its body isn't running, wait instead of attaching to the world.
  if (own && own->IsRunning() && (connected.IsNone() || (connected && connected->IsRunning()))) {
    joint = Make(*own, connected.Get(), Object().WorldTransform().Point(anchor));
    joint->GetUserData().pointer = reinterpret_cast<std::uintptr_t>(this);
  }
}

void Joint::OnDisable() {
  if (joint) World().Get<Physics>().simulation->world.DestroyJoint(joint);
  // The library doesn't call SayGoodbye after an explicit DestroyJoint. A pointer left here would
  // keep FixedStep from building again.
  joint = nullptr;
}

b2Joint* HingeJoint::Make(Body& own, Body* other, Vector2 worldAnchor) {
  auto& simulation = *World().Get<Physics>().simulation;
  b2RevoluteJointDef definition;
  definition.Initialize(other ? other->simulated : simulation.staticBody, own.simulated,
                        ToMetres(worldAnchor));
  return simulation.world.CreateJoint(&definition);
}

b2Joint* DistanceJoint::Make(Body& own, Body* other, Vector2 worldAnchor) {
  auto& simulation = *World().Get<Physics>().simulation;
  b2DistanceJointDef definition;
  Vector2 to = other ? other->Object().WorldTransform().Point(connectedAnchor) : connectedAnchor;
  // Initialize takes the present distance as the length: anchors at (0, 0) and (30, 40) stay 50
  // units apart.
  definition.Initialize(other ? other->simulated : simulation.staticBody, own.simulated,
                        ToMetres(to), ToMetres(worldAnchor));
  return simulation.world.CreateJoint(&definition);
}

}  // namespace engine
