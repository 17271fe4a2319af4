/*
 * Resumes game coroutines, passes on what they throw and hands out their waits.
 */
#include "engine/time/Routine.h"

namespace engine {

Wait::Wait(Routine&& nested)
    : kind(Kind::Routine), routine(std::make_unique<Routine>(std::move(nested))) {}
// Defined here because unique_ptr needs the complete Routine, which the header defines only after
// Wait.
Wait::Wait(Wait&&) noexcept = default;
Wait& Wait::operator=(Wait&&) noexcept = default;
Wait::~Wait() = default;

bool Routine::Advance() {
  if (IsDone()) return false;
  handle.resume();
  if (handle.promise().error) std::rethrow_exception(std::exchange(handle.promise().error, {}));
  return !handle.done();
}

Wait Routine::TakeWait() { return std::exchange(handle.promise().wait, Wait()); }

}  // namespace engine
