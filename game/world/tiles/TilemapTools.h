// Small components around tilemaps and loose bodies.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/picture/Painter.h"

namespace engine {
class Body;
class Sprite;
class Tilemap;
}  // namespace engine

namespace game {

// Writes a picture of tilemaps into a file, a pixel for each unit.
class TilemapToPng : public engine::Component {
 public:
  // Into the folder "POMYIKA" beside what is saved.
  void Export(const std::string& name);

  // What a sprite shows, its colours multiplied by opacity as a texture has them.
  using ReadSprite = std::function<engine::Pixels(const engine::Sprite&)>;
  static engine::Pixels GetCurrentSprite(const engine::Sprite& sprite);
  engine::Pixels WriteTilemapsToTexture(const ReadSprite& read) const;

  static void Describe(engine::Description<TilemapToPng>& d);

 private:
  std::vector<engine::Ref<engine::Tilemap>> tilemaps;
};

// Turns its object, with all below it, into a chain of bodies that hang on one another.
class JointCreator : public engine::Component {
 public:
  void CreateJoints();

  static void Describe(engine::Description<JointCreator>& d);
};

// Throws its pieces up each time it is shown, and is gone a while later.
class ProjectileParticles : public engine::Component {
 public:
  void Disable();

  static void Describe(engine::Description<ProjectileParticles>& d);

 protected:
  void Wake() override;
  void OnEnable() override;

 private:
  std::vector<engine::Ref<engine::Body>> Particles;
  bool DestroyOnDisable = false;
  std::vector<engine::Vector2> LocalPositions;
};

// Loses the tile that something of the layer 2 runs into.
class TilemapCollision : public engine::Component {
 public:
  static void Describe(engine::Description<TilemapCollision>&) {}

 protected:
  void Wake() override;
  void OnTriggerEnter(engine::Collider& other) override { Meet(other); }
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  void Meet(const engine::Collider& other);

  engine::Ref<engine::Tilemap> Tilemap;
};

}  // namespace game
