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

// A loose piece that flies, falls and rolls until it lies still. Then it costs nothing.
class PhysicalParticle : public engine::Component {
 public:
  // Both wake one that rests.
  void SetVelocity(engine::Vector2 velocity);
  void AddTorque(float degrees);
  void EnablePhysics();
  void DisablePhysics();

  static void Describe(engine::Description<PhysicalParticle>& d);

 protected:
  void Awake() override;
  void FixedStep() override;

 private:
  void Rouse();

  engine::Ref<engine::Body> rigidbody;
  engine::Ref<engine::Collider> collider;  // that on its object, unless another is named
};

// Throws some of them up into the air: what is left of a box or a wall.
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
