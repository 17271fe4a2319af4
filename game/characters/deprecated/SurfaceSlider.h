// For things that are pushed along slopes without walking.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

// Turns directions along the surface that its object ran into last.
class SurfaceSlider : public engine::Component {
 public:
  // Unchanged in the air.
  engine::Vector2 Project(engine::Vector2 direction) const;

  static void Describe(engine::Description<SurfaceSlider>&) {}

 protected:
  void OnContactBegin(const engine::Contact& contact) override;
  void OnContactEnd(const engine::Contact& contact) override;

 private:
  engine::Vector2 normal;
  engine::Ref<engine::Collider> surface;
};

// Moves a body along the surface that it ran into last, also after leaving it.
class NewMovement : public engine::Component {
 public:
  // For one physics step.
  void Move(engine::Vector2 direction);

  static void Describe(engine::Description<NewMovement>& d);

 protected:
  void OnContactBegin(const engine::Contact& contact) override;

 private:
  engine::Ref<engine::Body> body;
  float speed = 0;
  engine::Vector2 normal;
};

}  // namespace game
