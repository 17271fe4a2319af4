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

// Makes a chain of an object and its children: adds a physics body to each of them, and joins the
// bodies.
class JointCreator : public engine::Component {
 public:
  void CreateJoints();

  static void Describe(engine::Description<JointCreator>& d);
};

// Some pieces of debris. Each time the component is enabled, they fly upwards from their original
// positions. After a while, their object is deactivated.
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

// When an object on the physics layer 2 touches the tilemap, removes the tile at the position of
// that object.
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
