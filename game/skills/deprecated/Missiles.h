// Projectiles that no skill uses at present.
#pragma once

#include "engine/content/Template.h"
#include "engine/object/Component.h"

namespace engine {
class Body;
}  // namespace engine

namespace game {

// A missile whose sprite always points in the direction of its flight. It explodes at the first
// thing it touches, or after lifeTime seconds.
class ControlMissile : public engine::Component {
 public:
  static void Describe(engine::Description<ControlMissile>& d);

 protected:
  void Start() override;
  void FixedStep() override;
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  void Explode();

  float lifeTime = 5;
  engine::Ref<engine::Template> explosion;
  engine::Ref<engine::Body> body;
};

// A thrown mine on its way. Disappears at the first thing it touches.
class LandmineInFlight : public engine::Component {
 public:
  void Spawn(engine::Vector2 position, engine::Vector2 velocity);

  static void Describe(engine::Description<LandmineInFlight>& d);

 protected:
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  engine::Ref<engine::Body> body;
  float lifeTime = 120;
};

}  // namespace game
