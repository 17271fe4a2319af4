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

// The part of a task that doesn't depend on its result.
class TaskState : public Wait::Operation {
 public:
  TaskState() = default;
  TaskState(const TaskState&) = delete;
  TaskState& operator=(const TaskState&) = delete;
  ~TaskState() override;

  bool IsDone() const override { return done; }
  void Finish();
  void SetFailure(std::exception_ptr why) { failure = std::move(why); }
  // Passes on the failure, which then counts as noticed.
  void RethrowFailure();
  void ResumeWhenDone(std::coroutine_handle<> waiter) { waiters.push_back(waiter); }
  // Nobody will ever finish this: takes down the coroutines that wait for it.
  void Abandon();

 private:
  std::vector<std::coroutine_handle<>> waiters;
  std::exception_ptr failure;
  bool done = false;
  bool noticed = false;
};

// Something that finishes later, on the main thread: loading, the network. Awaiting it gives its
// result, at once when it is already there. Many may await one task. A failure that nobody
// awaits is logged. The work goes on when the task object is dropped.
//
//   Task<Texture> Load(std::string name) { Bytes bytes = co_await Fetch(name); ... }
template <class T = void>
class Task {
 public:
  using Value = std::conditional_t<std::is_void_v<T>, std::monostate, T>;
  struct State : TaskState {
    std::optional<Value> value;
  };

  // Finishes a task from outside a coroutine. When the last source is dropped before that, so
  // are all who wait.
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
    // The result is told from here, when all locals are gone and the frame ends by itself.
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
  // A task that is done already.
  static Task Done(Value value = {}) {
    Source source;
    source.Finish(std::move(value));
    return source.GetTask();
  }

  bool IsDone() const { return state && state->IsDone(); }
  // The result of a task that is done, or its failure as an exception.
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
