/*
 * Runs the coroutines that components start, each kept as a stack of calls of which the last one
 * executes. Start runs a routine at once up to its first wait. Advance then puts it into one of
 * three waiting lists according to the kind of wait, and Continue takes it out again at the
 * matching part of a frame. Stopping only sets a flag while the routine's own code is running, and
 * Advance completes it afterwards.
 */
#include "engine/time/Routines.h"

#include "engine/object/Component.h"
#include "engine/object/Scene.h"
#include "engine/time/Clock.h"

namespace engine {

void RoutineHandle::Stop() {
  if (auto running = routine.lock()) Routines::Stop(running);
}

RoutineHandle Routines::Start(Component& owner, Routine routine) {
  auto running = std::make_shared<RunningRoutine>();
  running->owner = &owner;
  running->calls.push_back(std::move(routine));
  // Ended routines have no calls left, so drop them here; otherwise the owner's list would grow
  // with every start.
  std::erase_if(owner.routines, [](const auto& old) { return old->calls.empty(); });
  owner.routines.push_back(running);
  Advance(running);
  return RoutineHandle(running);
}

void Routines::Stop(const std::shared_ptr<RunningRoutine>& routine) {
  routine->stopped = true;
  // A routine that stops itself is still executing, and its coroutine must not be destroyed under
  // it. Advance sees the flag and calls Stop again.
  if (routine->advancing) return;
  while (!routine->calls.empty()) {
    // Take the call off the stack before it is destroyed, so that destructors of its local
    // variables find the stack already without it.
    Routine innermost = std::move(routine->calls.back());
    routine->calls.pop_back();
  }
}

void Routines::Continue(Waiting& waiting) {
  // Take the list out first: routines that begin to wait during this loop must wait for the next
  // call.
  for (const auto& routine : std::exchange(waiting, {})) {
    // The owner can be null already if it started the routine in its OnDestroy.
    if (routine->stopped || !routine->owner) continue;
    if (IsOver(*routine)) {
      Advance(routine);
    } else {
      waiting.push_back(routine);
    }
  }
}

bool Routines::IsOver(const RunningRoutine& routine) const {
  switch (routine.wait.kind) {
    case Wait::Kind::Seconds:
      return clock.Time() >= routine.due;
    case Wait::Kind::RealSeconds:
      return clock.RealTime() >= routine.due;
    case Wait::Kind::Operation:
      return routine.wait.operation->IsDone();
    default:
      // The other kinds last just until their list is continued.
      return true;
  }
}

void Routines::Advance(const std::shared_ptr<RunningRoutine>& routine) {
  constexpr double tolerance = 1e-6;

  auto& calls = routine->calls;
  routine->advancing = true;
  while (!calls.empty() && !routine->stopped) {
    bool waits = false;
    Scene::Guard(*routine->owner, "a routine", [&] { waits = calls.back().Advance(); });
    if (!waits) {
      // The innermost routine is over, so continue the one that called it, in the same frame.
      calls.pop_back();
      continue;
    }
    routine->wait = calls.back().TakeWait();
    if (routine->wait.kind == Wait::Kind::Routine) {
      // The loop goes on with the nested routine at once, without waiting for a frame.
      calls.push_back(std::move(*routine->wait.routine));
    } else if (routine->wait.kind != Wait::Kind::Operation || !routine->wait.operation->IsDone()) {
      break;
    }
  }
  // Clear this before Stop, which would otherwise return without destroying the calls.
  routine->advancing = false;
  if (routine->stopped) return Stop(routine);
  if (calls.empty()) return;

  switch (routine->wait.kind) {
    case Wait::Kind::NextStep:
      return waitingForStep.push_back(routine);
    case Wait::Kind::EndOfFrame:
      return waitingForDrawing.push_back(routine);
    case Wait::Kind::Seconds:
      // The tolerance keeps rounding errors from costing a whole frame: a wait of 0.5 at time 2 is
      // due at 2.499999, so a clock that shows 2.4999999 ends it.
      routine->due = clock.Time() + routine->wait.seconds - tolerance;
      break;
    case Wait::Kind::RealSeconds:
      routine->due = clock.RealTime() + routine->wait.seconds - tolerance;
      break;
    default:
      break;
  }
  waitingForFrame.push_back(routine);
}

}  // namespace engine
