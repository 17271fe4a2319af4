// Small components around tilemaps and loose bodies. No content uses them at present.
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

// Gives its object and all objects below it bodies, and joins them to a chain.
class JointCreator : public engine::Component {
 public:
  void CreateJoints();

  static void Describe(engine::Description<JointCreator>& d);
};

// Throws its bodies up each time it is enabled, and disappears after a while.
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
