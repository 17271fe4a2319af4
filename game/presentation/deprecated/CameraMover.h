#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"

namespace engine {
class Camera;
}

namespace game {

// Lets a developer move and zoom the camera freely with the arrow keys, the mouse wheel, and one or
// two fingers.
class CameraMover : public engine::Component {
 public:
  static void Describe(engine::Description<CameraMover>& d);

 protected:
  void Update() override;

 private:
  void Zoom(float closer);
  void MoveByKeys();
  void MoveByPointer();

  engine::Ref<engine::Camera> Camera;
  engine::Vector2 touchStart;  // the point in the world that stays under the finger
  bool touched = false;
};

}  // namespace game
