/*
 * Throws debris and puts each piece to rest when it stops moving. Spawn creates the pieces and
 * gives them a random push through SetVelocity and AddTorque. FixedStep then watches the speed,
 * and switches off both the physics and the component itself once the piece is slow enough; a new
 * push wakes it. At the end, a separate component turns flying objects into their direction of
 * flight.
 */
#include "game/world/mechanisms/PhysicalParticle.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/foundation/Chance.h"
#include "game/foundation/collections/Lists.h"

namespace game {

ENGINE_CLASS(PhysicalParticle);
ENGINE_CLASS(PhysicalParticlesSpawner);

void PhysicalParticle::Describe(engine::Description<PhysicalParticle>& d) {
  d.Needed("rigidbody", &PhysicalParticle::rigidbody)
      .Field("collider", &PhysicalParticle::collider)
      .Method("EnablePhysics", &PhysicalParticle::EnablePhysics)
      .Method("DisablePhysics", &PhysicalParticle::DisablePhysics);
}

void PhysicalParticle::Awake() {
  // EnablePhysics and DisablePhysics use the collider without a test, so it has to be found before
  // either is called.
  if (!collider) collider = Object().Get<engine::Collider>();
}

void PhysicalParticle::SetVelocity(engine::Vector2 velocity) {
  // A resting piece has a static body, so it must become dynamic again before it gets a velocity.
  Reactivate();
  rigidbody->SetVelocity(velocity);
}

void PhysicalParticle::AddTorque(float degrees) {
  Reactivate();
  rigidbody->AddSpin(degrees);
}

void PhysicalParticle::Reactivate() {
  if (Enabled()) return;
  SetEnabled(true);
  EnablePhysics();
}

void PhysicalParticle::EnablePhysics() {
  rigidbody->SetKind(engine::BodyKind::Dynamic);
  collider->SetEnabled(true);
}

void PhysicalParticle::DisablePhysics() {
  rigidbody->SetKind(engine::BodyKind::Static);
  collider->SetEnabled(false);
}

void PhysicalParticle::FixedStep() {
  constexpr float still = 0.1f;
  if (rigidbody->Velocity().Length() >= still) return;
  SetEnabled(false);
  DisablePhysics();
}

void PhysicalParticlesSpawner::Describe(engine::Description<PhysicalParticlesSpawner>& d) {
  d.Field("amount", &PhysicalParticlesSpawner::amount)
      .Field("velocityRangeX", &PhysicalParticlesSpawner::velocityRangeX)
      .Field("velocityRangeY", &PhysicalParticlesSpawner::velocityRangeY)
      .Field("torqueRange", &PhysicalParticlesSpawner::torqueRange)
      .Needed("particleTemplates", &PhysicalParticlesSpawner::particleTemplates)
      .Method("Spawn", &PhysicalParticlesSpawner::Spawn)
      .Method("DespawnAll", &PhysicalParticlesSpawner::DespawnAll);
}

void PhysicalParticlesSpawner::Spawn() {
  // A range is stored as a vector: x is the lower end, y the upper.
  auto draw = [](engine::Vector2 range) { return engine::SharedRandom().Range(range.x, range.y); };
  for (int i = 0; i < amount; ++i) {
    PhysicalParticle& particle =
        GetRandomElement(particleTemplates).CreateAt(Object().Position(), &Object());
    const float aside = draw(velocityRangeX);
    particle.SetVelocity({aside, draw(velocityRangeY)});
    // The range gives the strength and PlusMinus the direction. With the default range of 100 to
    // 100, the strength is the same for all pieces, and they differ only in which way they spin.
    particle.AddTorque(draw(torqueRange) * static_cast<float>(PlusMinus()));
    spawnedParticles.emplace_back(&particle);
  }
}

void PhysicalParticlesSpawner::DespawnAll() {
  for (const auto& each : spawnedParticles) {
    // A piece may have been destroyed since it was thrown, so its Ref can be null.
    if (each) each->Object().Destroy();
  }
  spawnedParticles.clear();
}

namespace {

// Turns its object into the direction in which its body flies, like an arrow.
class VelocityRotator : public engine::Component {
 public:
  static void Describe(engine::Description<VelocityRotator>& d) {
    d.Needed("rigidbody", &VelocityRotator::rigidbody);
  }

 protected:
  void FixedStep() override {
    const engine::Vector2 velocity = rigidbody->Velocity();
    // atan2 gives radians, and the division turns them into degrees: a velocity of (100, 100)
    // gives 45. A body without velocity gives 0.
    Object().SetRotation(std::atan2(velocity.y, velocity.x) / engine::degreesToRadians);
  }

 private:
  engine::Ref<engine::Body> rigidbody;
};
ENGINE_CLASS(VelocityRotator);

}  // namespace
}  // namespace game
