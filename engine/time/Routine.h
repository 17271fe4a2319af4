#pragma once

#include <memory>
#include <utility>

#include "engine/time/Coroutine.h"

namespace engine {

class Routine;
template <class T>
class Task;

// What a routine can wait for, as in: co_yield Seconds{0.5f};
struct NextFrame {};
struct NextStep {};
struct EndOfFrame {};  // after drawing
struct Seconds {
  double seconds = 0;
};
struct RealSeconds {
  double seconds = 0;
};

// One wait, as the routine yielded it. Whoever steps a routine by hand can pass it on.
class Wait {
 public:
  enum class Kind { NextFrame, Seconds, RealSeconds, NextStep, EndOfFrame, Routine, Operation };

  // Something outside that ends by itself, such as a task.
  class Operation {
   public:
    virtual ~Operation() = default;
    virtual bool IsDone() const = 0;
  };

  Wait() = default;
  Wait(NextFrame) {}
  Wait(NextStep) : kind(Kind::NextStep) {}
  Wait(EndOfFrame) : kind(Kind::EndOfFrame) {}
  Wait(Seconds wait) : kind(Kind::Seconds), seconds(wait.seconds) {}
  Wait(RealSeconds wait) : kind(Kind::RealSeconds), seconds(wait.seconds) {}
  Wait(Routine&& nested);
  Wait(std::shared_ptr<const Operation> awaited)
      : kind(Kind::Operation), operation(std::move(awaited)) {}
  Wait(Wait&&) noexcept;
  Wait& operator=(Wait&&) noexcept;
  ~Wait();

  Kind kind = Kind::NextFrame;
  double seconds = 0;
  std::unique_ptr<Routine> routine;
  std::shared_ptr<const Operation> operation;
};

// Something that goes on over several frames, written as one function:
//
//   Routine Door::Open() {
//     co_yield Seconds{0.5f};
//     co_yield Creak();  // another routine, to its end
//   }
//
// A component runs it with StartRoutine. It does nothing until it is advanced.
class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine() = default;
  explicit Routine(Handle started) : handle(started) {}
  Routine(Routine&& other) noexcept : handle(std::exchange(other.handle, {})) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle, other.handle);
    return *this;
  }
  ~Routine() {
    if (handle) handle.destroy();
  }

  // Runs to the next wait; false when the routine is at its end. Passes on its exceptions.
  bool Advance();
  // What it waits for now. Can be taken once.
  Wait TakeWait();
  bool IsDone() const { return !handle || handle.done(); }

 private:
  Handle handle;
};

}  // namespace engine

template <class... Params>
struct std::coroutine_traits<engine::Routine, Params...> {
  ENGINE_COROUTINE(engine::Routine);
};

struct engine::Routine::promise_type {
  Wait wait;
  std::exception_ptr error;

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  std::suspend_always yield_value(Wait next) {
    wait = std::move(next);
    return {};
  }
  std::suspend_always yield_value(Routine nested) { return yield_value(Wait(std::move(nested))); }
  template <class T>
  std::suspend_always yield_value(const Task<T>& task) {
    return yield_value(Wait(task.Operation()));
  }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }
};
