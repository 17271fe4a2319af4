#include "engine/physics/Body.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/physics/PhysicsMaterial.h"
#include "engine/physics/Simulation.h"
#include "engine/time/World.h"

namespace engine {

ENGINE_CLASS(Body);

namespace {

b2BodyType ToLibrary(BodyKind kind) {
  switch (kind) {
    case BodyKind::Static:
      return b2_staticBody;
    case BodyKind::Kinematic:
      return b2_kinematicBody;
    default:
      return b2_dynamicBody;
  }
}

}  // namespace

void Body::Describe(Description<Body>& description) {
  description.Property("kind", &Body::Kind, &Body::SetKind)
      .Property("gravityScale", &Body::GravityScale, &Body::SetGravityScale)
      .Property("drag", &Body::Drag, &Body::SetDrag)
      .Property("fixedRotation", &Body::FixedRotation, &Body::SetFixedRotation)
      .Property("material", &Body::Material, &Body::SetMaterial)
      .Field("walks", &Body::walks)
      .Field("canSleep", &Body::canSleep);
}

Body::~Body() = default;

std::vector<Collider*> Body::Colliders() const {
  std::vector<Collider*> own = Object().GetAllInChildren<Collider>();
  std::erase_if(own, [this](Collider* each) {
    return !each->home || each->Object().GetInParents<Body>() != this;
  });
  return own;
}

void Body::OnEnable() {
  auto& physics = World().Get<Physics>();
  position = positionBefore = Object().Position();
  rotation = Object().Rotation();
  placed = true;
  b2BodyDef definition;
  definition.type = ToLibrary(kind);
  definition.position = ToMetres(position);
  definition.angle = rotation * degreesToRadians;
  definition.linearVelocity = ToMetres(velocity);
  definition.angularVelocity = angularVelocity * degreesToRadians;
  definition.gravityScale = gravityScale;
  definition.linearDamping = drag;
  definition.fixedRotation = fixedRotation;
  definition.allowSleep = canSleep;
  simulated = physics.simulation->world.CreateBody(&definition);
  physics.bodies.push_back(this);
  for (Collider* collider : Colliders()) {
    collider->Detach();
    collider->Attach();
  }
}

void Body::OnDisable() {
  velocity = Velocity();
  angularVelocity = AngularVelocity();
  auto& physics = World().Get<Physics>();
  std::erase(physics.bodies, this);
  auto own = Colliders();
  for (Collider* collider : own) collider->Detach();
  physics.simulation->world.DestroyBody(std::exchange(simulated, nullptr));
  // Without the body, what is still on stands where it is.
  for (Collider* collider : own) {
    if (collider->IsRunning()) collider->Attach();
  }
  Object().SetDrawShift({});
  onGround = false;
  hasTarget = hasTargetRotation = false;
}

void Body::OnParentChanged() {
  if (simulated) ReadPlace();
}

void Body::Rouse() { simulated->SetAwake(true); }

void Body::SetKind(BodyKind newKind) {
  kind = newKind;
  if (simulated) simulated->SetType(ToLibrary(kind));
}

Vector2 Body::Velocity() const {
  if (!simulated) return velocity;
  Vector2 now = ToUnits(simulated->GetLinearVelocity());
  return onGround ? Vector2{now.x, 0} : now;
}

void Body::SetVelocity(Vector2 newVelocity) {
  velocity = newVelocity;
  if (!simulated) return;
  if (newVelocity.y > 0) onGround = false;
  simulated->SetLinearVelocity(ToMetres(newVelocity));
}

float Body::AngularVelocity() const {
  return simulated ? simulated->GetAngularVelocity() / degreesToRadians : angularVelocity;
}

void Body::SetAngularVelocity(float degrees) {
  angularVelocity = degrees;
  if (simulated) simulated->SetAngularVelocity(degrees * degreesToRadians);
}

void Body::AddImpulse(Vector2 change) { SetVelocity(Velocity() + change); }

void Body::SetGravityScale(float scale) {
  gravityScale = scale;
  if (!simulated) return;
  simulated->SetGravityScale(scale);
  Rouse();  // the library lets sleepers hang in the air
}

void Body::SetDrag(float newDrag) {
  drag = newDrag;
  if (simulated) simulated->SetLinearDamping(drag);
}

void Body::SetFixedRotation(bool fixed) {
  fixedRotation = fixed;
  if (simulated) simulated->SetFixedRotation(fixed);
}

void Body::SetMaterial(Ref<PhysicsMaterial> newMaterial) {
  if (material == newMaterial) return;
  material = newMaterial;
  if (simulated) ApplyMaterial();
}

void Body::ApplyMaterial() {
  for (Collider* collider : Colliders()) collider->SetMaterial(collider->Material());
}

void Body::MoveTo(Vector2 newPosition) {
  hasTarget = true;
  target = newPosition;
}

void Body::RotateTo(float degrees) {
  hasTargetRotation = true;
  targetRotation = degrees;
}

void Body::ReadPlace() {
  constexpr float tolerance = 1e-4f;
  Vector2 place = Object().Position();
  float turn = Object().Rotation();
  if ((place - position).LengthSquared() < tolerance && std::abs(turn - rotation) < tolerance)
    return;
  // Somebody else put the object there: nothing is swept on the way, and nothing is drawn between.
  position = positionBefore = place;
  rotation = turn;
  simulated->SetTransform(ToMetres(place), turn * degreesToRadians);
  Rouse();
  placed = true;
  onGround = false;
  for (Collider* collider : Colliders()) collider->hasLastPosition = false;
}

void Body::WritePlace() {
  positionBefore = position;
  Vector2 place = ToUnits(simulated->GetPosition());
  float turn = simulated->GetAngle() / degreesToRadians;
  moved = place != position || turn != rotation;
  if (!moved) return;
  if (place != position) Object().SetPosition(place);
  if (turn != rotation) Object().SetRotation(turn);
  // What the object made of it, so that rounding doesn't look like a teleport.
  position = Object().Position();
  rotation = Object().Rotation();
}

}  // namespace engine
