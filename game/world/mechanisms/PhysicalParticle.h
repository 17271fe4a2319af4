#pragma once

#include <vector>

#include "engine/content/Template.h"
#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
class Collider;
}  // namespace engine

namespace game {

// A piece of debris that flies, falls and rolls until it lies still. Then its physics is switched
// off, so that it costs no more time.
class PhysicalParticle : public engine::Component {
 public:
  // SetVelocity and AddTorque switch the physics on again.
  void SetVelocity(engine::Vector2 velocity);
  void AddTorque(float degrees);
  void EnablePhysics();
  void DisablePhysics();

  static void Describe(engine::Description<PhysicalParticle>& d);

 protected:
  void Awake() override;
  void FixedStep() override;

 private:
  void Reactivate();

  engine::Ref<engine::Body> rigidbody;
  engine::Ref<engine::Collider> collider;  // if null, the collider on the same object is used
};

// Throws pieces of debris into the air, for example when a box or a wall breaks.
class PhysicalParticlesSpawner : public engine::Component {
 public:
  void Spawn();
  void DespawnAll();

  static void Describe(engine::Description<PhysicalParticlesSpawner>& d);

 private:
  int amount = 0;
  engine::Vector2 velocityRangeX{-125, 125};
  engine::Vector2 velocityRangeY{125, 250};
  engine::Vector2 torqueRange{100, 100};
  std::vector<engine::TemplateOf<PhysicalParticle>> particleTemplates;
  std::vector<engine::Ref<PhysicalParticle>> spawnedParticles;
};

}  // namespace game
