#pragma once

#include "engine/content/AuthoredEvent.h"
#include "engine/content/Enum.h"
#include "engine/object/Component.h"
#include "engine/object/Ref.h"
#include "engine/time/Routines.h"

namespace engine {
class Animator;
class Body;
}  // namespace engine

namespace game {

ENGINE_ENUM(ElevatorState, int, None, GoingUp, GoingDown);

// A platform that moves between two points and carries the characters on it. When it is sent the
// other way during a ride, it turns around at once.
class Elevator : public engine::Component {
 public:
  using State = ElevatorState;

  void SendUp() { Send(State::GoingUp); }
  void SendDown() { Send(State::GoingDown); }
  // Moves the platform to the other end. If it is already moving, it turns around.
  void Move();
  State CurrentState() const { return currentState; }
  // 0 while the platform is at startPoint, 1 at endPoint.
  float RelativePosition() const { return relativePosition; }

  engine::AuthoredEvent<> StartEvent;
  engine::AuthoredEvent<> FinishEvent;

  static void Describe(engine::Description<Elevator>& d);

 private:
  void Send(State direction);
  engine::Routine Travel(float end);
  void Play(const char* state);

  engine::Ref<engine::SceneObject> startPoint;
  engine::Ref<engine::SceneObject> endPoint;
  engine::Ref<engine::Body> platform;
  engine::Ref<engine::Animator> animator;  // may be null
  float speed = 50;                        // in units per second
  float delay = 0.5f;                      // seconds before the platform moves
  State currentState = State::None;
  State previousState = State::None;
  float relativePosition = 0;
  engine::RoutineHandle running;
};

}  // namespace game
