#pragma once

#include "engine/object/Component.h"
#include "engine/object/Geometry.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class Body;
}

namespace game {

// Slides between an open and a closed place. The way is free or barred at once; what one sees of it
// follows.
class Door : public engine::Component {
 public:
  void Open();
  void Close();
  // Ends the move before.
  void Move(engine::Vector2 target);

  static void Describe(engine::Description<Door>& d);

 private:
  engine::Routine Slide(engine::Vector2 target);

  engine::Ref<engine::SceneObject> visualBody;
  engine::Ref<engine::Body> physicalBody;
  engine::Ref<engine::SceneObject> openedPoint;
  engine::Ref<engine::SceneObject> closedPoint;
  float speed = 200;  // of what one sees, in units a second
  engine::RoutineHandle running;
};

}  // namespace game
