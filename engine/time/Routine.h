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
struct EndOfFrame {};  // after the frame has been drawn
struct Seconds {
  double seconds = 0;
};
struct RealSeconds {
  double seconds = 0;
};

// What a routine waits for: the value after its co_yield. Code that advances a routine by hand can
// pass this value on with a co_yield of its own.
class Wait {
 public:
  enum class Kind { NextFrame, Seconds, RealSeconds, NextStep, EndOfFrame, Routine, Operation };

  // Something outside of the routine that ends by itself, such as a task.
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

// A coroutine of the game: an action that takes several frames, written as one function:
//
//   Routine Door::Open() {
//     co_yield Seconds{0.5f};
//     co_yield Creak();  // runs another routine and waits until it ends
//   }
//
// A component runs a routine with StartRoutine. Until then nothing of it is executed.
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

  // Runs the routine up to its next wait. Returns false if it has reached its end. Exceptions that
  // the routine throws come out of this call.
  bool Advance();
  // Returns what the routine waits for now. Call it only once after each Advance.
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
