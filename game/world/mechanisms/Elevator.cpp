#include "game/world/mechanisms/Elevator.h"

#include <algorithm>

#include "engine/content/Describe.h"
#include "engine/graphics/animation/Animator.h"
#include "engine/object/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/time/Clock.h"

namespace game {

ENGINE_CLASS(Elevator);

namespace {

// Returns the position of a smooth movement, from 0 (start) to 1 (end). "share" is the share of the
// travel time that has passed. "ramp" is the share of the travel time in which the movement speeds
// up, and also the share in which it slows down at the end.
float EaseInOut(float share, float ramp) {
  if (share > 0.5f) return 1 - EaseInOut(1 - share, ramp);
  return (share < ramp ? share * share / (2 * ramp) : share - ramp / 2) / (1 - ramp);
}

}  // namespace

void Elevator::Describe(engine::Description<Elevator>& d) {
  d.Needed("startPoint", &Elevator::startPoint)
      .Needed("endPoint", &Elevator::endPoint)
      .Needed("platform", &Elevator::platform)
      .Field("animator", &Elevator::animator)
      .Field("speed", &Elevator::speed)
      .Field("delay", &Elevator::delay)
      .Field("StartEvent", &Elevator::StartEvent)
      .Field("FinishEvent", &Elevator::FinishEvent)
      .Method("SendUp", &Elevator::SendUp)
      .Method("SendDown", &Elevator::SendDown)
      .Method("Move", &Elevator::Move);
}

void Elevator::Move() {
  const State last = currentState == State::None ? previousState : currentState;
  const bool neverMoved = last == State::None;
  const bool down = neverMoved ? relativePosition >= 1 : last == State::GoingUp;
  Send(down ? State::GoingDown : State::GoingUp);
}

void Elevator::Send(State direction) {
  const bool up = direction == State::GoingUp;
  const float end = up ? 1.0f : 0.0f;
  if (relativePosition == end) return;
  Play(up ? "Up" : "Down");
  if (animator) animator->SetFloat("Speed", speed / 100);
  previousState = std::exchange(currentState, direction);
  running.Stop();
  running = StartRoutine(Travel(end));
}

engine::Routine Elevator::Travel(float end) {
  StartEvent();
  co_yield engine::Seconds{delay};
  const engine::Vector2 from = startPoint->Position();
  const engine::Vector2 way = endPoint->Position() - from;
  const float step = speed / way.Length() * engine::Clock::StepDelta();
  constexpr float rampLength = 16;
  const float ramp = std::min(rampLength / way.Length(), 0.5f);
  while (relativePosition != end) {
    co_yield engine::NextStep{};
    relativePosition = std::clamp(relativePosition + (end > 0 ? step : -step), 0.0f, 1.0f);
    platform->MoveTo(from + way * EaseInOut(relativePosition, ramp));
  }
  previousState = std::exchange(currentState, State::None);
  Play("Idle");
  FinishEvent();
}

void Elevator::Play(const char* state) {
  if (animator) animator->Play(state);
}

}  // namespace game
