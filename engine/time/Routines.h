#pragma once

#include <array>
#include <memory>
#include <vector>

#include "engine/object/Ref.h"
#include "engine/time/Routine.h"

namespace engine {

class Clock;
class Component;

// A routine that a component runs, with those that it has called and waits for.
struct RunningRoutine {
  Ref<Component> owner;
  std::vector<Routine> calls;  // the innermost last
  Wait wait;
  double due = 0;
  bool advancing = false;
  bool stopped = false;
};

// Tells whether a started routine still runs, and stops it.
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

// Runs the routines of all components, each when its wait is over.
class Routines {
 public:
  explicit Routines(const Clock& ownClock) : clock(ownClock) {}

  RoutineHandle Start(Component& owner, Routine routine);
  // Ends it without running any more of it, the innermost call first. One that stops itself runs
  // on to its next wait.
  static void Stop(const std::shared_ptr<RunningRoutine>& routine);

  // After a physics step, after the updates, and after drawing.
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
