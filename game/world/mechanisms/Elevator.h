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

// A platform that travels between two points and carries who stands on it. Sent back on its way, it
// turns round where it is.
class Elevator : public engine::Component {
 public:
  using State = ElevatorState;

  void SendUp() { Send(State::GoingUp); }
  void SendDown() { Send(State::GoingDown); }
  // To where it isn't.
  void Move();
  State CurrentState() const { return currentState; }
  // 0 at its start, 1 at its end.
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
  engine::Ref<engine::Animator> animator;  // may be none
  float speed = 50;                        // in units a second
  float delay = 0.5f;                      // before it moves, in seconds
  State currentState = State::None;
  State previousState = State::None;
  float relativePosition = 0;
  engine::RoutineHandle running;
};

}  // namespace game
