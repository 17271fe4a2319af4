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

void Body::OnEnable() {
  auto& physics = World().Get<Physics>();
  Object().SetMovedFlag(&physics.objectsMoved);
  position = positionBefore = Object().Position();
  rotation = Object().Rotation();
  placeVersion = Object().TransformVersion();
  teleported = true;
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
  // Attach all enabled colliders on this object and its descendants to this body.
  for (Collider* collider : Object().GetAllInChildren<Collider>()) {
    if (!collider->present) continue;
    collider->Detach();
    collider->Attach();
  }
}

void Body::OnDisable() {
  velocity = Velocity();
  angularVelocity = AngularVelocity();
  auto& physics = World().Get<Physics>();
  std::erase(physics.bodies, this);
  b2Body* ending = std::exchange(simulated, nullptr);
  for (Collider* collider : std::vector(colliders)) {
    collider->Detach();
    // A collider that is still enabled attaches to the nearest other body among its parents. If
    // there is none, the collider stands still.
    if (collider->IsRunning()) collider->Attach();
  }
  physics.simulation->world.DestroyBody(ending);
  Object().SetDrawShift({});
  onGround = false;
  carried = {};
  target.reset();
  targetRotation.reset();
}

void Body::WakeUp() { simulated->SetAwake(true); }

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
  if (onGround && newVelocity.y > 0) {
    onGround = false;
    newVelocity += std::exchange(carried, {});
  }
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
void Body::AddSpin(float degrees) { SetAngularVelocity(AngularVelocity() + degrees); }

void Body::SetGravityScale(float scale) {
  gravityScale = scale;
  if (!simulated) return;
  simulated->SetGravityScale(scale);
  // A sleeping body ignores the new gravity and would go on hanging in the air.
  WakeUp();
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
  for (Collider* collider : colliders) collider->SetMaterial(collider->Material());
}

void Body::MoveTo(Vector2 newPosition) { target = newPosition; }
void Body::RotateTo(float degrees) { targetRotation = degrees; }

void Body::SetNextVelocity(Vector2 next) {
  constexpr float step = Clock::StepDelta();
  Vector2 pull{0, kind == BodyKind::Dynamic ? gravity * gravityScale * step : 0};
  float slowing = kind == BodyKind::Dynamic ? 1 + step * drag : 1;
  simulated->SetLinearVelocity(ToMetres(next * slowing - pull));
}

void Body::BeginStep() {
  if (simulated->IsSleepingAllowed() != canSleep) simulated->SetSleepingAllowed(canSleep);
  // Treat fast bodies as bullets. Otherwise they could pass through another moving body within one
  // step.
  constexpr float fast = 250;
  simulated->SetBullet(ToUnits(simulated->GetLinearVelocity()).LengthSquared() > fast * fast);
  if (kind == BodyKind::Static) return;
  if (kind == BodyKind::Dynamic && simulated->GetMass() <= 0) {
    // Without a solid collider the body has no mass, and the library wouldn't let it fall.
    b2MassData one{1, {0, 0}, 1};
    simulated->SetMassData(&one);
  }
  if (targetRotation) {
    simulated->SetTransform(simulated->GetPosition(), *targetRotation * degreesToRadians);
  }
  if (target) {
    onGround = false;
    ownVelocity = ToUnits(simulated->GetLinearVelocity());
    // The library limits the speed of bodies, so in one step a body can't move farther than about
    // this many units. For a longer way, teleport it.
    constexpr float farthest = 30;
    Vector2 way = *target - position;
    if (way.LengthSquared() > farthest * farthest) {
      simulated->SetTransform(ToMetres(*target), simulated->GetAngle());
      way = {};
    }
    SetNextVelocity(way / Clock::StepDelta());
  }
}

void Body::EndStep() {
  if (target) simulated->SetLinearVelocity(ToMetres(ownVelocity));
  target.reset();
  targetRotation.reset();
  positionBefore = position;
  WritePlace();
}

void Body::ReadPlace() {
  if (placeVersion == Object().TransformVersion()) return;
  placeVersion = Object().TransformVersion();
  constexpr float tolerance = 0.01f;
  Vector2 place = Object().Position();
  float turn = Object().Rotation();
  if (Distance(place, position) < tolerance && std::abs(turn - rotation) < tolerance) return;
  // Game code has moved the object. Treat this as a teleport: the body touches nothing on the way,
  // and isn't drawn between the two positions.
  position = positionBefore = place;
  rotation = turn;
  simulated->SetTransform(ToMetres(place), turn * degreesToRadians);
  WakeUp();
  teleported = true;
  onGround = false;
  carried = {};
}

void Body::WritePlace() {
  Vector2 place = ToUnits(simulated->GetPosition());
  float turn = simulated->GetAngle() / degreesToRadians;
  if (place != position) Object().SetPosition(place);
  if (turn != rotation) Object().SetRotation(turn);
  // Read the position back from the object, which may have rounded it. Otherwise ReadPlace would
  // take the difference for a teleport.
  position = Object().Position();
  rotation = Object().Rotation();
  placeVersion = Object().TransformVersion();
}

}  // namespace engine
