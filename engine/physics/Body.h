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

// Static bodies never move. Kinematic bodies move with their velocity, whatever is in the way.
// Dynamic bodies fall, are pushed, and stop at obstacles.
ENGINE_ENUM(BodyKind, int, Static, Kinematic, Dynamic);

// Moves its object in the physics simulation (a rigid body), together with the colliders on the
// object and its descendants. Setting the object's position teleports the body. Values that are set
// while the body is disabled take effect when it is enabled.
class Body : public Component {
 public:
  ~Body() override;

  BodyKind Kind() const { return kind; }
  void SetKind(BodyKind newKind);

  // In units per second. For a walking body on the ground, this is its speed relative to that
  // ground. The vertical part is then 0, even on a slope or a lift. Setting an upward speed makes
  // the body jump.
  Vector2 Velocity() const;
  void SetVelocity(Vector2 velocity);
  // In degrees per second.
  float AngularVelocity() const;
  void SetAngularVelocity(float degrees);
  // Change the speed at once, by the same amount for heavy and light bodies.
  void AddImpulse(Vector2 change);
  void AddSpin(float degrees);

  // A factor for the world's gravity. That gravity is very weak (see Gravity.h), so factors of 30
  // and more are usual.
  float GravityScale() const { return gravityScale; }
  void SetGravityScale(float scale);
  // Slows the body down: after one second, about 1 / e^drag of its speed is left.
  float Drag() const { return drag; }
  void SetDrag(float newDrag);
  bool FixedRotation() const { return fixedRotation; }
  void SetFixedRotation(bool fixed);
  // The material of all colliders of this body that have none of their own. A change also affects
  // things that the body touches already.
  Ref<PhysicsMaterial> Material() const { return material; }
  void SetMaterial(Ref<PhysicsMaterial> newMaterial);

  // Move a kinematic or dynamic body to this position or rotation in the next physics step, however
  // far away it is.
  void MoveTo(Vector2 position);
  void RotateTo(float degrees);

  // Ground snapping, for characters: the body follows the ground down slopes and over crests
  // instead of flying off.
  bool walks = false;
  // Whether a walking body stood on the ground at the end of the last physics step.
  bool IsOnGround() const { return onGround; }
  // Lets the body sleep while nothing moves it: its speed is then exactly 0, and it costs no time.
  // The JSON of characters sets this to false.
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

  void WakeUp();
  void ApplyMaterial();
  // How far the body moved in the last physics step.
  Vector2 Way() const { return position - positionBefore; }
  // Makes the body move with this velocity in the next physics step, in spite of gravity and drag.
  void SetNextVelocity(Vector2 next);
  void BeginStep();
  void EndStep();
  // Copy position and rotation from the object to the simulation, and back.
  void ReadPlace();
  void WritePlace();

  BodyKind kind = BodyKind::Dynamic;
  Vector2 velocity;           // the velocity that the body gets when it is enabled
  float angularVelocity = 0;  // the angular velocity that the body gets when it is enabled
  float gravityScale = 1;
  float drag = 0;
  bool fixedRotation = true;
  Ref<PhysicsMaterial> material;

  b2Body* simulated = nullptr;
  std::vector<Collider*> colliders;  // in the order in which they were created
  // The position and rotation on which the object and the simulation agreed last. positionBefore is
  // the position one physics step earlier.
  Vector2 position;
  float rotation = 0;
  Vector2 positionBefore;
  unsigned placeVersion = 0;
  // Whether game code has moved the body since the last physics step, perhaps into the ground.
  bool teleported = false;

  std::optional<Vector2> target;
  std::optional<float> targetRotation;
  Vector2 ownVelocity;  // the velocity that the body gets back after MoveTo

  bool onGround = false;
  Vector2 carried;         // the velocity of the ground under a walking body
  Vector2 velocityBefore;  // of a walking body, at the beginning of the last physics step
};

}  // namespace engine
