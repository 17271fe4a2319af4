#pragma once

#include <exception>
#include <memory>
#include <optional>
#include <utility>
#include <variant>
#include <vector>

#include "engine/time/Coroutine.h"
#include "engine/time/Routine.h"

namespace engine {

// The part of a task that doesn't depend on the type of its result.
class TaskState : public Wait::Operation {
 public:
  TaskState() = default;
  TaskState(const TaskState&) = delete;
  TaskState& operator=(const TaskState&) = delete;
  ~TaskState() override;

  bool IsDone() const override { return done; }
  void Finish();
  void SetFailure(std::exception_ptr why) { failure = std::move(why); }
  // Throws the exception with which the task failed, if it did. If this is never called, the
  // failure is logged instead.
  void RethrowFailure();
  void ResumeWhenDone(std::coroutine_handle<> waiter) { waiters.push_back(waiter); }
  // Destroys the coroutines that await this task. For tasks that can never finish any more.
  void Abandon();

 private:
  std::vector<std::coroutine_handle<>> waiters;
  std::exception_ptr failure;
  bool done = false;
  bool noticed = false;
};

// Something that finishes later on the main thread, such as loading or a network request. "co_await
// task" gives the result, at once if the task is already done. Several coroutines may await the
// same task. If a task fails and no code asks for its result, the failure is logged. The work goes
// on even if its Task object is destroyed.
//
//   Task<Texture> Load(std::string name) { Bytes bytes = co_await Fetch(name); ... }
template <class T = void>
class Task {
 public:
  using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;
  struct State : TaskState {
    std::optional<Value> value;
  };

  // Finishes a task from code that isn't a coroutine. If all copies of the source are destroyed
  // before that, the task never finishes: coroutines that await it are destroyed, and a Routine
  // that yielded it waits forever.
  class Source {
   public:
    Task GetTask() const { return Task(hold->state); }
    void Finish(Value value = {}) {
      hold->state->value = std::move(value);
      hold->state->Finish();
    }
    void Fail(std::exception_ptr why) {
      hold->state->SetFailure(std::move(why));
      hold->state->Finish();
    }

   private:
    struct Hold {
      std::shared_ptr<State> state = std::make_shared<State>();
      ~Hold() { state->Abandon(); }
    };
    std::shared_ptr<Hold> hold = std::make_shared<Hold>();
  };

  struct PromiseBase {
    std::shared_ptr<State> state = std::make_shared<State>();

    ~PromiseBase() { state->Abandon(); }
    Task get_return_object() { return Task(state); }
    std::suspend_never initial_suspend() noexcept { return {}; }
    // Finish the task only here, where all local variables of the coroutine are destroyed already.
    // The coroutine then frees its own memory, since it doesn't suspend.
    std::suspend_never final_suspend() noexcept {
      auto finished = state;
      finished->Finish();
      return {};
    }
    void unhandled_exception() { state->SetFailure(std::current_exception()); }
  };
  struct ValuePromise : PromiseBase {
    template <class From>
    void return_value(From&& from) {
      this->state->value.emplace(std::forward<From>(from));
    }
  };
  struct VoidPromise : PromiseBase {
    void return_void() { this->state->value.emplace(); }
  };
  struct promise_type : std::conditional_t<std::is_void_v<T>, VoidPromise, ValuePromise> {};

  Task() = default;
  explicit Task(std::shared_ptr<State> shared) : state(std::move(shared)) {}
  // Returns a task that is done already.
  static Task Done(Value value = {}) {
    Source source;
    source.Finish(std::move(value));
    return source.GetTask();
  }

  bool IsDone() const { return state && state->IsDone(); }
  // Returns the result. Throws an exception if the task failed. Call it only when the task is done.
  const Value& Result() const {
    state->RethrowFailure();
    return *state->value;
  }
  std::shared_ptr<const Wait::Operation> Operation() const { return state; }

  bool await_ready() const { return state->IsDone(); }
  void await_suspend(std::coroutine_handle<> waiter) const { state->ResumeWhenDone(waiter); }
  T await_resume() const {
    state->RethrowFailure();
    if constexpr (!std::is_void_v<T>) return *state->value;
  }

 private:
  std::shared_ptr<State> state;
};

}  // namespace engine

template <class T, class... Params>
struct std::coroutine_traits<engine::Task<T>, Params...> {
  ENGINE_COROUTINE(engine::Task<T>);
};
