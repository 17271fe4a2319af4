// Components for objects that are pushed along slopes and don't walk. No content file (JSON) uses
// them at present.
#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Body;
}

namespace game {

// Turns a direction so that it leads along the surface that the object has touched last.
class SurfaceSlider : public engine::Component {
 public:
  // Returns the direction unchanged while the object is in the air.
  engine::Vector2 Project(engine::Vector2 direction) const;

  static void Describe(engine::Description<SurfaceSlider>&) {}

 protected:
  void OnContactBegin(const engine::Contact& contact) override;
  void OnContactEnd(const engine::Contact& contact) override;

 private:
  engine::Vector2 normal;
  engine::Ref<engine::Collider> surface;
};

// Moves a body along the surface that it has touched last, even after leaving it.
class NewMovement : public engine::Component {
 public:
  // Moves the body as far as it gets in one physics step at its speed.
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
