// Visible effects of objects that fall into water or come out of it.
#pragma once

#include <vector>

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

// Shows a splash where an object enters the trigger of this component. Several splash objects take
// turns. Each plays its animation when it is activated.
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

// A movable point of the water surface. Objects that fall into the water push the point down, and
// objects that come out pull it up. Then it swings back to its original position.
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
  // Stiffness of the spring that pulls the point back to its original position. The swinging ends
  // because of the drag of the point's physics body.
  float spring = 60;
  engine::Vector2 home;
};

}  // namespace game
