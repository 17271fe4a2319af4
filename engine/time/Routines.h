#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {

class Clock;
class Component;

// A routine that a component has started, together with the nested routines that it waits for.
struct RunningRoutine {
  Ref<Component> owner;
  std::vector<Routine> calls;  // the started routine first, the innermost last
  Wait wait;
  double due = 0;
  bool advancing = false;
  bool stopped = false;
};

// Refers to a started routine: tells whether it is still running, and can stop it. Doesn't keep it
// alive.
class RoutineHandle {
 public:
  RoutineHandle() = default;
  explicit RoutineHandle(std::weak_ptr<RunningRoutine> started) : routine(std::move(started)) {}
  bool IsRunning() const {
    auto running = routine.lock();
    return running && !running->stopped && !running->calls.empty();
  }
  void Stop();

 private:
  std::weak_ptr<RunningRoutine> routine;
};

// Runs the routines of all components, and continues each when its wait is over.
class Routines {
 public:
  explicit Routines(const Clock& ownClock) : clock(ownClock) {}

  RoutineHandle Start(Component& owner, Routine routine);
  // Ends the routine and all that it has called, the innermost first. None of their code runs any
  // more, only the destructors of their local variables. A routine that stops itself runs on until
  // its next wait.
  static void Stop(const std::shared_ptr<RunningRoutine>& routine);

  // World calls these in each frame: after each physics step, after the updates, and after drawing.
  // Each of them continues the routines that wait for that part of the frame.
  void AfterStep() { Continue(waitingForStep); }
  void AfterUpdates() { Continue(waitingForFrame); }
  void AfterDrawing() { Continue(waitingForDrawing); }

 private:
  using Waiting = std::vector<std::shared_ptr<RunningRoutine>>;

  void Continue(Waiting& waiting);
  bool IsOver(const RunningRoutine& routine) const;
  void Advance(const std::shared_ptr<RunningRoutine>& routine);

  const Clock& clock;
  Waiting waitingForStep;
  Waiting waitingForFrame;
  Waiting waitingForDrawing;
};

}  // namespace engine
