// Calls actions after a delay. The delay runs as a routine of a component: if the component's
// object is deactivated or destroyed before the delay is over, the action is never called.
#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace game {

// Waits for this many seconds of game time. If the time is 0 or less, calls the action at once.
void WaitFor(engine::Component& owner, float time, std::function<void()> onEnd);
// Like the function above, but measures the time with another clock. In each frame, timeDelta
// returns the seconds that have passed on that clock.
void WaitFor(engine::Component& owner, float duration, std::function<float()> timeDelta,
             std::function<void()> onEnd);
// Waits in real time, which also passes while the game is paused.
void WaitForUnscaled(engine::Component& owner, float time, std::function<void()> onEnd);
// Deactivates the component's object after this many seconds of game time.
void DisableAfter(engine::Component& owner, float time);

// WaitFor and WaitForUnscaled as routines, for callers that start the routine themselves or wait
// for it in a routine of their own.
engine::Routine WaitForRoutine(float time, std::function<void()> onEnd);
engine::Routine WaitForUnscaledRoutine(float time, std::function<void()> onEnd);

}  // namespace game
