// What shows where something falls into water or comes out of it.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

// Shows a splash where something gets into its trigger, one after the other of those that it has:
// they play their animation whenever they are switched on.
class WaterSplashZone : public engine::Component {
 public:
  static void Describe(engine::Description<WaterSplashZone>& d);

 protected:
  void Start() override;
  void OnTriggerEnter(engine::Collider& other) override;

 private:
  std::vector<engine::Ref<engine::SceneObject>> splashes;
  float offsetY = 8;
  std::size_t next = 0;
};

// A point of the surface that gives way: pushed down by what falls in, pulled up by what comes out.
// Then it swings back to its place.
class WaterBone : public engine::Component {
 public:
  static void Describe(engine::Description<WaterBone>& d);

 protected:
  void Start() override;
  void FixedStep() override;
  void OnTriggerEnter(engine::Collider& other) override { Push(other, -touchVelocity); }
  void OnTriggerExit(engine::Collider& other) override { Push(other, touchVelocity); }

 private:
  void Push(const engine::Collider& other, engine::Vector2 velocity);

  engine::Ref<engine::Collider> collider;
  engine::Ref<engine::Body> body;
  engine::Vector2 touchVelocity;
  float spring = 60;  // the pull back, for each unit; the body's drag calms it
  engine::Vector2 home;
};

}  // namespace game
