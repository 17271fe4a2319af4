/*
 * Holds three components that don't depend on each other. One links the bodies of an object tree
 * with hinges when its method is called. One throws its pieces upwards on each enabling and
 * switches its object off by a timer. One clears tilemap cells in answer to physics contacts.
 */
#include "game/world/deprecated/BodiesAndTiles.h"

#include "engine/content/Describe.h"
#include "engine/device/Random.h"
#include "engine/graphics/tiles/Tilemap.h"
#include "engine/object/Log.h"
#include "engine/object/RequireComponent.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joints.h"
#include "engine/physics/Physics.h"
#include "game/foundation/Delays.h"

namespace game {

ENGINE_CLASS(JointCreator);
ENGINE_CLASS(ProjectileParticles);
ENGINE_CLASS(TilemapCollision);

void JointCreator::CreateJoints() {
  engine::Ref<engine::Body> before;
  // The lambda receives itself as a parameter, because it can't call itself by name.
  auto hang = [&before](auto& self, engine::SceneObject& object) -> void {
    auto& body = object.Add<engine::Body>();
    // The exchange returns the body visited before and stores this one for the next call. Joints
    // therefore follow the order of the visit, not the parents: for a root A with children B and
    // C, A is connected to null, B to A, and C to B.
    object.Add<engine::HingeJoint>().connected = std::exchange(before, &body);
    for (engine::SceneObject* child : object.Children()) self(self, *child);
  };
  hang(hang, Object());
}

void JointCreator::Describe(engine::Description<JointCreator>& d) {
  d.Method("CreateJoints", &JointCreator::CreateJoints);
}

void ProjectileParticles::Awake() {
  // Keeps the same order as Particles, since OnEnable uses one index for both lists. It has to run
  // before the first OnEnable.
  for (const auto& particle : Particles) {
    LocalPositions.push_back(particle->Object().LocalPosition());
  }
}

void ProjectileParticles::OnEnable() {
  constexpr float speed = 25, spin = 100, seconds = 15;
  engine::Random& random = engine::SharedRandom();
  for (std::size_t i = 0; i < Particles.size(); ++i) {
    engine::Body& body = *Particles[i];
    body.Object().SetLocalPosition(LocalPositions[i]);
    const auto across = static_cast<float>(random.Range(-5, 5));
    const auto up = static_cast<float>(random.Range(5, 10));
    // The upward part is at least 5, so each piece starts with an upward speed of at least 125.
    body.SetVelocity(engine::Vector2{across, up} * speed);
    body.SetAngularVelocity(random.Value() < 0.5f ? spin : -spin);
  }
  WaitFor(*this, seconds, [this] { Disable(); });
}

void ProjectileParticles::Disable() {
  Object().SetActive(false);
  if (DestroyOnDisable) Object().Destroy();
}

void ProjectileParticles::Describe(engine::Description<ProjectileParticles>& d) {
  d.Field("Particles", &ProjectileParticles::Particles)
      .Field("DestroyOnDisable", &ProjectileParticles::DestroyOnDisable)
      .Method("Disable", &ProjectileParticles::Disable);
}

void TilemapCollision::Awake() { Tilemap = &RequireComponent<engine::Tilemap>(*this); }

void TilemapCollision::OnContactBegin(const engine::Contact& contact) { Meet(contact.other); }

void TilemapCollision::Meet(const engine::Collider& other) {
  constexpr int digging = 2;
  const engine::SceneObject& object = other.Object();
  engine::LogInfo("CollisionEntered");
  // Triggers and solid contacts both end up here, so this one layer check covers both.
  if (object.Layer() != digging) return;
  engine::LogInfo("CollisionEnteredLayer2");
  Tilemap->SetTile(Tilemap->WorldToCell(object.Position()), nullptr);
}

}  // namespace game
