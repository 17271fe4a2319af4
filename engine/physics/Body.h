#pragma once

#include <optional>
#include <vector>

#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

class b2Body;

namespace engine {

class Collider;
class Physics;
class PhysicsMaterial;

// Static ones stand still. Kinematic ones move by their velocity, whatever is in the way. Dynamic
// ones fall, are pushed and stopped.
ENGINE_ENUM(BodyKind, int, Static, Kinematic, Dynamic);

// Moves its object by the laws of motion, with the colliders on it and below. Setting the object's
// position puts the body there at once. What is set while it is off holds when it is on again.
class Body : public Component {
 public:
  ~Body() override;

  BodyKind Kind() const { return kind; }
  void SetKind(BodyKind newKind);

  // In units a second. For a walking body on the ground it is the speed along that ground, which
  // may move itself: it reads 0 upwards on any slope and lift. An upward speed makes it jump.
  Vector2 Velocity() const;
  void SetVelocity(Vector2 velocity);
  // In degrees a second.
  float AngularVelocity() const;
  void SetAngularVelocity(float degrees);
  // These change the speed at once, whatever the body weighs.
  void AddImpulse(Vector2 change);
  void AddSpin(float degrees);

  // How many times the world's gravity pulls; 30 and more are usual.
  float GravityScale() const { return gravityScale; }
  void SetGravityScale(float scale);
  // Slows down: in one second to about 1 / e^drag.
  float Drag() const { return drag; }
  void SetDrag(float newDrag);
  bool FixedRotation() const { return fixedRotation; }
  void SetFixedRotation(bool fixed);
  // For all its colliders that have none of their own. Reaches what it touches now, too.
  Ref<PhysicsMaterial> Material() const { return material; }
  void SetMaterial(Ref<PhysicsMaterial> newMaterial);

  // With the next step, however far it is; only for kinematic and dynamic bodies.
  void MoveTo(Vector2 position);
  void RotateTo(float degrees);

  // Follows the ground down slopes and over crests instead of flying off.
  bool walks = false;
  // On the ground since the last step; for walking bodies.
  bool IsOnGround() const { return onGround; }
  // What nobody moves rests, at a speed of exactly 0, and costs nothing. Fighters never do.
  bool canSleep = true;

  static void Describe(Description<Body>& description);

 protected:
  void OnEnable() override;
  void OnDisable() override;

 private:
  friend class Collider;
  friend class Physics;
  friend class HingeJoint;
  friend class DistanceJoint;

  void Rouse();
  void ApplyMaterial();
  // Its way in the last step.
  Vector2 Way() const { return position - positionBefore; }
  // What the next step is to move it by, after gravity and drag.
  void SetNextVelocity(Vector2 next);
  void BeginStep();
  void EndStep();
  // From the object's place to the simulation and back.
  void ReadPlace();
  void WritePlace();

  BodyKind kind = BodyKind::Dynamic;
  Vector2 velocity;           // while it is off
  float angularVelocity = 0;  // while it is off
  float gravityScale = 1;
  float drag = 0;
  bool fixedRotation = true;
  Ref<PhysicsMaterial> material;

  b2Body* simulated = nullptr;
  std::vector<Collider*> colliders;  // in the order in which they were made
  // As last exchanged with the object.
  Vector2 position;
  float rotation = 0;
  Vector2 positionBefore;
  unsigned placeVersion = 0;
  bool placed = false;  // by somebody else, perhaps into the ground

  std::optional<Vector2> target;
  std::optional<float> targetRotation;
  Vector2 ownVelocity;  // while it moves to its target

  bool onGround = false;
  Vector2 carried;  // the speed of the ground under a walking body
};

}  // namespace engine
