/*
 * Builds delays from coroutines that run on the owner: each one suspends until its time is up, and
 * then calls onEnd if there is one.
 */
#include "game/foundation/Delays.h"

#include "engine/object/SceneObject.h"
#include "engine/time/Routines.h"

namespace game {
namespace {

// The parameters are values, not references, because the coroutine continues after its caller has
// returned.
engine::Routine CountDown(float duration, std::function<float()> timeDelta,
                          std::function<void()> onEnd) {
  while (duration > 0) {
    duration -= timeDelta();
    // The wait follows the subtraction, so onEnd runs one frame after the time is used up: a
    // duration of 1 with deltas of 0.5 waits for two frames.
    co_yield engine::NextFrame{};
  }
  if (onEnd) onEnd();
}

}  // namespace

engine::Routine WaitForRoutine(float time, std::function<void()> onEnd) {
  co_yield engine::Seconds{time};
  if (onEnd) onEnd();
}

engine::Routine WaitForUnscaledRoutine(float time, std::function<void()> onEnd) {
  co_yield engine::RealSeconds{time};
  if (onEnd) onEnd();
}

void WaitFor(engine::Component& owner, float time, std::function<void()> onEnd) {
  if (!onEnd) return;
  if (time <= 0) return onEnd();
  owner.StartRoutine(WaitForRoutine(time, std::move(onEnd)));
}

void WaitFor(engine::Component& owner, float duration, std::function<float()> timeDelta,
             std::function<void()> onEnd) {
  owner.StartRoutine(CountDown(duration, std::move(timeDelta), std::move(onEnd)));
}

void WaitForUnscaled(engine::Component& owner, float time, std::function<void()> onEnd) {
  owner.StartRoutine(WaitForUnscaledRoutine(time, std::move(onEnd)));
}

void DisableAfter(engine::Component& owner, float time) {
  WaitFor(owner, time, [&owner] { owner.Object().SetActive(false); });
}

}  // namespace game
