// Actions that run later, as routines of a component: they are dropped, without running, when its
// object is deactivated or destroyed.
#pragma once

#include <functional>

#include "engine/object/Component.h"
#include "engine/time/Routine.h"

namespace game {

// After this many seconds of game time; at once, inside the call, for 0 or less.
void WaitFor(engine::Component& owner, float time, std::function<void()> onEnd);
// Counts down by a clock of the caller's own, once a frame.
void WaitFor(engine::Component& owner, float duration, std::function<float()> timeDelta,
             std::function<void()> onEnd);
// In real time, also while the game is paused.
void WaitForUnscaled(engine::Component& owner, float time, std::function<void()> onEnd);
// Deactivates the component's object after a while.
void DisableAfter(engine::Component& owner, float time);

// The same waits for those who start or chain them themselves.
engine::Routine WaitForRoutine(float time, std::function<void()> onEnd);
engine::Routine WaitForUnscaledRoutine(float time, std::function<void()> onEnd);

}  // namespace game
