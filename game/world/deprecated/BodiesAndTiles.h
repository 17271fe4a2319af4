// Small components around tilemaps and loose bodies. No file in content/ uses them.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
class Tilemap;
}  // namespace engine

namespace game {

// Adds physics bodies to its object and to all objects below it, and joins these bodies to a chain.
class JointCreator : public engine::Component {
 public:
  void CreateJoints();

  static void Describe(engine::Description<JointCreator>& d);
};

// Throws up the physics bodies in its list each time the component is enabled. Deactivates its
// object after a while.
class ProjectileParticles : public engine::Component {
 public:
  void Disable();

  static void Describe(engine::Description<ProjectileParticles>& d);

 protected:
  void Awake() override;
  void OnEnable() override;

 private:
  std::vector<engine::Ref<engine::Body>> Particles;
  bool DestroyOnDisable = false;
  std::vector<engine::Vector2> LocalPositions;
};

// Removes each tile that an object of the physics layer 2 touches.
class TilemapCollision : public engine::Component {
 public:
  static void Describe(engine::Description<TilemapCollision>&) {}

 protected:
  void Awake() override;
  void OnTriggerEnter(engine::Collider& other) override { Meet(other); }
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  void Meet(const engine::Collider& other);

  engine::Ref<engine::Tilemap> Tilemap;
};

}  // namespace game
