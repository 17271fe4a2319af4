#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class Body;
}

namespace game {

// A door that opens and closes. Its physics body jumps to the new position, so that the way is free
// or blocked at once. Only the visible part slides there.
class Door : public engine::Component {
 public:
  void Open();
  void Close();
  // Slides the door to any position. Stops a movement that isn't finished.
  void Move(engine::Vector2 target);

  static void Describe(engine::Description<Door>& d);

 private:
  engine::Routine Slide(engine::Vector2 target);

  engine::Ref<engine::SceneObject> visualBody;
  engine::Ref<engine::Body> physicalBody;
  engine::Ref<engine::SceneObject> openedPoint;
  engine::Ref<engine::SceneObject> closedPoint;
  float speed = 200;  // of the visible part, in units per second
  engine::RoutineHandle running;
};

}  // namespace game
