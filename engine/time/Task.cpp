#include "engine/time/Task.h"

#include "engine/object/Log.h"

namespace engine {

TaskState::~TaskState() {
  if (!failure || noticed) return;
  try {
    std::rethrow_exception(failure);
  } catch (...) {
    LogException("unhandled exception in a task");
  }
}

void TaskState::Finish() {
  done = true;
  // Take the waiters out first: a resumed coroutine may release the last reference to this object,
  // which destroys it.
  for (auto waiter : std::exchange(waiters, {})) waiter.resume();
}

void TaskState::RethrowFailure() {
  noticed = true;
  if (failure) std::rethrow_exception(failure);
}

void TaskState::Abandon() {
  for (auto waiter : std::exchange(waiters, {})) waiter.destroy();
}

}  // namespace engine
